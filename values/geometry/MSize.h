/*
 * Pairs a width with a height and returns new values from arithmetic and clamping, each side on
 * its own.
 */
#pragma once

#include <algorithm>

// An extent in pixels.
struct MSize {
    int width = 0;
    int height = 0;

    // One side at zero or below is enough: { 3, 8 } minus { 5, 2 } gives { -2, 6 }, which counts
    // as empty.
    constexpr bool IsEmpty() const { return width <= 0 || height <= 0; }

    // These clamp width and height independently.
    constexpr MSize AtLeast(MSize minimum) const
    {
        return { std::max(width, minimum.width), std::max(height, minimum.height) };
    }
    constexpr MSize AtMost(MSize maximum) const
    {
        return { std::min(width, maximum.width), std::min(height, maximum.height) };
    }

    constexpr MSize operator+(MSize other) const { return { width + other.width, height + other.height }; }
    constexpr MSize operator-(MSize other) const { return { width - other.width, height - other.height }; }
    bool operator==(const MSize&) const = default;
};
