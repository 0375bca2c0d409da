#pragma once

#include "core/text/MString.h"

// "Band 1" and "Gain" give "Band 1 - Gain"; an empty part leaves the other one alone.
inline MString JoinWithDash(const MString& first, const MString& second)
{
    if (first.IsEmpty() || second.IsEmpty())
        return first + second;
    return first + " - " + second;
}
