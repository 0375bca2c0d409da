#pragma once

#include "core/MData.h"
#include "core/text/MString.h"

// All bytes of a file. It is tried for a while before the error is raised: virus scanners and backup programs know
// nothing of MFileLock, and keep files to themselves for a moment.
MData ReadPatiently(const MString& path);
