#pragma once

#include "core/text/MString.h"

// Scores how alike two names are: the sum of the squared lengths of the runs of words that they share, or INT32_MAX
// when all words of one name occur in the other.
int WordMatchScore(const MString& a, const MString& b);
