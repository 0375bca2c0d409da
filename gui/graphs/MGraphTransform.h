#pragma once

#include "values/AudibleRange.h"
#include "values/geometry/MRect.h"

// A stretch of an axis: of values, or of fractions of its whole length.
struct MGraphRange {
    double min = 0;
    double max = 1;

    constexpr double Length() const { return max - min; }
    constexpr double At(double fraction) const { return min + Length() * fraction; }
    constexpr double FractionOf(double value) const { return (value - min) / Length(); }
    constexpr MGraphRange Part(MGraphRange fractions) const { return { At(fractions.min), At(fractions.max) }; }
    // NaN becomes min.
    constexpr double Clamp(double value) const { return value > max ? max : value >= min ? value : min; }

    bool operator==(const MGraphRange&) const = default;
};

struct MGraphRanges {
    MGraphRange x = {};
    MGraphRange y = {}; // grows upwards

    bool operator==(const MGraphRanges&) const = default;
};

// The decimal logarithms of 20 Hz and 20 kHz.
constexpr MGraphRange audibleLogFrequencies{ lowestAudibleLogFrequency, highestAudibleLogFrequency };

// Converts between values and pixels. The first and last pixel of the area show the ends of the visible ranges.
struct MGraphTransform {
    MGraphRanges visible;
    MRect area;

    double ToPixelX(double x) const { return area.left + visible.x.FractionOf(x) * Columns(); }
    double ToPixelY(double y) const { return area.Bottom() - visible.y.FractionOf(y) * Rows(); }
    MPointD ToPixel(MPointD value) const { return { ToPixelX(value.x), ToPixelY(value.y) }; }
    // The nearest pixel. Points far outside a zoomed view are clamped, so that integer sums can't overflow.
    MPoint ToWholePixel(MPointD value) const { return { Round(ToPixelX(value.x)), Round(ToPixelY(value.y)) }; }
    static int Round(double pixel);
    // Zooming by whole factors puts marks exactly where rounding tips over. Adding this to a position before rounding
    // keeps the last digits of the view, which a state file doesn't store, from moving them by a pixel.
    static constexpr double roundingSlack = 1e-6;

    double ToValueX(double column) const { return visible.x.At((column - area.left) / Columns()); }
    double ToValueY(double row) const { return visible.y.At((area.Bottom() - row) / Rows()); }
    MPointD ToValue(MPoint pixel) const { return { ToValueX(pixel.x), ToValueY(pixel.y) }; }

    // How much the value grows from one pixel to the next, to the right and upwards.
    double StepX() const { return visible.x.Length() / Columns(); }
    double StepY() const { return visible.y.Length() / Rows(); }

    bool operator==(const MGraphTransform&) const = default;

private:
    int Columns() const { return std::max(1, area.width - 1); }
    int Rows() const { return std::max(1, area.height - 1); }
};
