#pragma once

#include "core/text/MString.h"

// Joins two names: "Band 1" and "Gain" give "Band 1 - Gain". If one is empty, the result is the other.
inline MString JoinWithDash(const MString& first, const MString& second)
{
    if (first.IsEmpty() || second.IsEmpty())
        return first + second;
    return first + " - " + second;
}
