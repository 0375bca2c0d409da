#pragma once

#include "io/MResourceTable.h"

// The resources of this library: the built-in package. A library that was built with an empty one reads the file that
// has its name and the ending ".mrf" in its place, and has none without that.
MResourceTable LoadLibraryResources();
MResourceTable LoadLibraryResources(const MData& builtIn, const MString& libraryPath);

// Both raise for a package that can't be read.
MResourceTable LoadResourcePackage(const MData& package);
MResourceTable LoadResourcePackage(MStream& stream);
