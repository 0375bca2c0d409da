#pragma once

#include "core/text/MString.h"

// How alike two names are by their words. The sum of the squares of the lengths of matching runs of words; INT32_MAX
// when all words of one name occur in the other.
int WordMatchScore(const MString& a, const MString& b);
