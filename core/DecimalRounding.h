#pragma once

// Rounding that returns exactly the number that comes back when the value is written as decimal text and read again. It
// takes no memory, and as a rule only a few nanoseconds.

double RoundToDecimals(double value, int decimals); // places after the point, 0 to 22
double RoundToDigits(double value, int digits); // significant digits, 1 to 15
