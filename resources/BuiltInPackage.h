#pragma once

#include "core/MData.h"

// The resource package that is part of the library, for MResourceTable. Its bytes are there as long as the library is.
MData GetBuiltInPackage();
