#pragma once

#include "core/text/MString.h"

// Formats a duration as "1 min, 5 sec", "2 hours, 0 min" or "3 days, 4 hours".
MString FormatDuration(std::int64_t seconds);
