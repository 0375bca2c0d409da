#pragma once

#include <span>

inline constexpr int maximalButterworthSections = 10;

// The Q of each second-order section of a Butterworth filter of order 2 * sectionCount (1 to 10), highest first.
std::span<const double> GetButterworthRow(int sectionCount);
