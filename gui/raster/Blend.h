#pragma once

#include "gui/raster/MColorOp.h"
#include "values/geometry/MColor.h"

#include <algorithm>

// The effect of each draw mode on one pixel. Everything that is drawn follows these rules, rounding included.

// A byte scaled by a weight from 0 to 255; exact where either of them is 0 or 255.
constexpr std::uint8_t Weigh(int value, int weight)
{
    return static_cast<std::uint8_t>((value + 1) * weight >> 8);
}

// Blends two bytes. The weights add up to 255 and the sum is divided by 256: even at the weights 0 and 255 the result
// is one level darker.
constexpr std::uint8_t Mix(int old, int value, int weight)
{
    return static_cast<std::uint8_t>((old * (255 - weight) + value * weight) >> 8);
}

constexpr std::uint8_t ClampToByte(int value)
{
    return static_cast<std::uint8_t>(std::clamp(value, 0, 255));
}

// Multiplies a value's distance from middle grey by factor / 255.
constexpr int ScaleContrast(int value, int factor)
{
    return static_cast<int>(std::int64_t(value - 127) * factor / 255) + 127;
}

// Blends two colours and keeps the old alpha.
constexpr MColor Mix(MColor old, MColor value, int weight)
{
    return { Mix(old.blue, value.blue, weight), Mix(old.green, value.green, weight), Mix(old.red, value.red, weight),
        old.alpha };
}

// A faster Mix for single pixels: blue and red share one multiplication.
constexpr MColor MixQuickly(MColor old, MColor value, std::uint32_t weight)
{
    const std::uint32_t a = old.ToARGB(), b = value.ToARGB(), kept = 255 - weight;
    return MColor::FromARGB((a & 0xFF000000) | (((a & 0xFF00FF) * kept + (b & 0xFF00FF) * weight) >> 8 & 0xFF00FF)
        | (((a & 0xFF00) * kept + (b & 0xFF00) * weight) >> 8 & 0xFF00));
}

// The colour with its opacity scaled by `alpha`; 255 leaves it unchanged.
constexpr MColor Faded(MColor color, int alpha)
{
    return color.WithAlpha(Weigh(color.alpha, alpha));
}

constexpr MColor Inverted(MColor color)
{
    return MColor::FromARGB(color.ToARGB() ^ 0xFFFFFF);
}

constexpr std::uint8_t GetBrightness(MColor color)
{
    return std::max({ color.blue, color.green, color.red });
}

// The perceived lightness of a colour.
constexpr std::uint8_t GetLuminance(MColor color)
{
    return static_cast<std::uint8_t>((19595 * color.red + 38469 * color.green + 7471 * color.blue) >> 16);
}

// Adds to a colour's brightness, keeping hue and saturation; black becomes grey.
constexpr MColor ChangeBrightness(MColor color, int by)
{
    const int old = GetBrightness(color);
    const std::uint8_t wanted = ClampToByte(old + by);
    const auto scale = [&](int channel) { return static_cast<std::uint8_t>(old ? channel * wanted / old : wanted); };
    return { scale(color.blue), scale(color.green), scale(color.red), color.alpha };
}

// Blends one channel, for the modes that treat blue, green and red independently.
template <MColorOp mode>
constexpr std::uint8_t BlendChannel(int old, int value, int weight)
{
    using enum MColorOp;
    if constexpr (mode == Alphablend)
        return Mix(old, value, weight);
    else if constexpr (mode == Modulate)
        return Mix(old, Weigh(old, value), weight);
    else if constexpr (mode == Invert)
        return Mix(old, 255 - old, weight);
    else if constexpr (mode == Add)
        return ClampToByte(old + Weigh(value, weight));
    else if constexpr (mode == Subtract)
        return ClampToByte(old - Weigh(value, weight));
    else if constexpr (mode == Difference)
        return Mix(old, std::max(0, value - old), weight);
    else if constexpr (mode == IncContrast) // the contrast grows 17-fold for black, and not at all for white
        return Mix(old, ClampToByte(ScaleContrast(old, 17 * 255 - 16 * value)), weight);
    else if constexpr (mode == DecContrast)
        return Mix(old, ClampToByte(ScaleContrast(old, value)), weight);
    else if constexpr (mode == LightenByContrast) {
        const int range = 255 - Weigh(value, weight);
        return range ? ClampToByte(old * 255 / range) : 255;
    } else if constexpr (mode == DarkenByContrast) {
        const int range = 255 - Weigh(255 - value, weight);
        return range ? ClampToByte((old - (255 - range)) * 255 / range) : 0;
    } else {
        static_assert(mode == AddAndOverflow);
        return static_cast<std::uint8_t>(old + value);
    }
}

// `coverage` is how much of the pixel a shape covers, or the alpha with which a picture is drawn.
template <MColorOp mode>
MColor Blend(MColor old, MColor value, int coverage)
{
    using enum MColorOp;
    const std::uint8_t weight = Weigh(value.alpha, coverage);
    if constexpr (mode == Copy)
        return value.WithAlpha(weight);
    else if constexpr (mode == Overlay)
        return (old.alpha ? Mix(old, value, weight) : value).WithAlpha(ClampToByte(old.alpha + weight));
    else if constexpr (mode == Color) {
        MColor::HSV tinted = old.ToHSV();
        tinted.hue = value.ToHSV().hue;
        return Mix(old, MColor::FromHSV(tinted), weight);
    } else if constexpr (mode == Lighten)
        return ChangeBrightness(old, Weigh(GetBrightness(value), weight));
    else if constexpr (mode == Darken)
        return ChangeBrightness(old, -Weigh(255 - GetBrightness(value), weight));
    else
        return { BlendChannel<mode>(old.blue, value.blue, weight), BlendChannel<mode>(old.green, value.green, weight),
            BlendChannel<mode>(old.red, value.red, weight), old.alpha };
}
