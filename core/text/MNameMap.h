#pragma once

#include "core/text/MString.h"

#include <map>

// Orders the keys of MNameMap without regard to ASCII case and accents.
struct MNameOrder {
    bool operator()(const MString& a, const MString& b) const { return MString::CompareNoCase(a, b) < 0; }
};

template <typename Value>
using MNameMap = std::map<MString, Value, MNameOrder>;
