#pragma once

#include <cstdint>
#include <cstdlib>

// a * b / divisor, rounded towards zero, for distances between any two coordinates: their product needs all 64 bits.
inline std::int64_t MultiplyDivide(std::int64_t a, std::int64_t b, std::int64_t divisor)
{
    const auto magnitude = [](std::int64_t value) { return static_cast<std::uint64_t>(std::abs(value)); };
    const auto quotient = static_cast<std::int64_t>(magnitude(a) * magnitude(b) / magnitude(divisor));
    return (a ^ b ^ divisor) < 0 ? -quotient : quotient;
}
