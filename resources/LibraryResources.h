#pragma once

#include "io/MResourceTable.h"

// Loads this library's resources from the built-in package. If that is empty, they come from the ".mrf" file that is
// named like the library; without that file there are none.
MResourceTable LoadLibraryResources();
MResourceTable LoadLibraryResources(const MData& builtIn, const MString& libraryPath);

// Reads a resource package, and raises when it is damaged.
MResourceTable LoadResourcePackage(const MData& package);
MResourceTable LoadResourcePackage(MStream& stream);
