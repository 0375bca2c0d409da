#pragma once

#include "gui/raster/Blend.h"

#include <array>

// A colour map: its colours stand for values from the lowest to the highest.
using MValueToColor = std::array<MColor, 5>;

// The colour for a value from 0 to 1. The gradient spans 0 to 0.8; above that it stays at the last colour.
inline MColor MapToColor(const MValueToColor& colors, double value)
{
    const double place = std::max(0.0, std::min(value * 5, 4.0));
    const int below = std::min(static_cast<int>(place), 3);
    const int weight = static_cast<int>(static_cast<float>(place - below) * 255);
    const MColor low = colors[below], high = colors[below + 1];
    return Mix(low, high, weight).WithAlpha(Mix(low.alpha, high.alpha, weight));
}

// The colours used for those that a preset lacks: from purple through blue and green to red.
inline constexpr MValueToColor defaultColorMap = { MColor::FromRGB(0x660080), MColor::FromRGB(0x003380),
    MColor::FromRGB(0x008033), MColor::FromRGB(0x668000), MColor::FromRGB(0x800000) };
