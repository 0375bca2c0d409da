#include "core/DecimalRounding.h"

#include <charconv>
#include <cmath>
#include <cstdint>
#include <iterator>
#include <optional>

namespace {

// All powers of ten that a double holds exactly.
constexpr double powersOfTen[] = { 1e0, 1e1, 1e2, 1e3, 1e4, 1e5, 1e6, 1e7, 1e8, 1e9, 1e10, 1e11, 1e12, 1e13, 1e14, 1e15,
    1e16, 1e17, 1e18, 1e19, 1e20, 1e21, 1e22 };

// The product is rounded itself, so when it lands on a half, it doesn't tell on which side the value lies.
std::optional<double> RoundByScaling(double value, int decimals)
{
    const double scaled = std::abs(value) * powersOfTen[decimals];
    if (!(scaled < 1e15))
        return std::nullopt;
    const auto whole = static_cast<double>(static_cast<std::int64_t>(scaled));
    if (scaled - whole == 0.5)
        return std::nullopt;
    return std::copysign((scaled - whole < 0.5 ? whole : whole + 1) / powersOfTen[decimals], value);
}

double RoundThroughText(double value, std::chars_format format, int precision)
{
    char text[340]; // the largest double has 309 digits before the point
    std::from_chars(text, std::to_chars(text, std::end(text), value, format, precision).ptr, value);
    return value;
}

} // namespace

double RoundToDecimals(double value, int decimals)
{
    const std::optional<double> rounded = RoundByScaling(value, decimals);
    return rounded ? *rounded : RoundThroughText(value, std::chars_format::fixed, decimals);
}

double RoundToDigits(double value, int digits)
{
    if (value == 0)
        return value;
    // Look for the number of decimals that leaves `digits` digits before the point.
    const double size = std::abs(value);
    int decimals = digits - 1;
    while (decimals > 0 && size * powersOfTen[decimals] >= powersOfTen[digits])
        --decimals;
    while (decimals < std::ssize(powersOfTen) - 1 && size * powersOfTen[decimals] < powersOfTen[digits - 1])
        ++decimals;
    const double scaled = size * powersOfTen[decimals];
    if (scaled >= powersOfTen[digits - 1] && scaled < powersOfTen[digits])
        if (const std::optional<double> rounded = RoundByScaling(value, decimals))
            return *rounded;
    return RoundThroughText(value, std::chars_format::general, digits);
}
