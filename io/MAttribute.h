#pragma once

#include "core/MString.h"

struct MAttribute {
    MString name;
    MString value;
};
