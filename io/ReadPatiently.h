#pragma once

#include "core/MData.h"
#include "core/text/MString.h"

// Reads a whole file, retrying for `patience` milliseconds before it raises: virus scanners and backup programs know
// nothing of MFileLock, and lock files for a moment.
MData ReadPatiently(const MString& path, int patience = 200);
