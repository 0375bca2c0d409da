#pragma once

#include "core/text/MString.h"

// The parameter of the plugin that something moves. Documents hold its identifier, which outlasts its number.
struct MParameterTarget {
    bool operator==(const MParameterTarget&) const = default;

    MString id; // empty for the first parameter
    int index = 0;
};
