#pragma once

#include "core/text/MString.h"

struct MAttribute {
    MString name;
    MString value;

    bool operator==(const MAttribute&) const = default;
};
