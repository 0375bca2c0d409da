#pragma once

#include <bit>
#include <cstdint>

class MString;

// A colour, and a pixel of a bitmap: the bytes stand in the order that the screen wants.
struct MColor {
    // The circle of hues is 256 steps long: 0 is red, 85 green, 170 blue.
    struct HSV {
        std::uint8_t hue = 0;
        std::uint8_t saturation = 0;
        std::uint8_t value = 0;

        bool operator==(const HSV&) const = default;
    };

    std::uint8_t blue = 0;
    std::uint8_t green = 0;
    std::uint8_t red = 0;
    std::uint8_t alpha = 0; // 255 is opaque

    // From 0xRRGGBB; the colour is opaque.
    static constexpr MColor FromRGB(std::uint32_t rgb) { return FromARGB(rgb).WithAlpha(255); }
    // From 0xAARRGGBB.
    static constexpr MColor FromARGB(std::uint32_t argb) { return std::bit_cast<MColor>(argb); }
    constexpr std::uint32_t ToARGB() const { return std::bit_cast<std::uint32_t>(*this); }
    constexpr MColor WithAlpha(std::uint8_t other) const { return { blue, green, red, other }; }

    // Parses "RRGGBBAA". A text of any other length is "RRGGBB" and opaque; the number ends at the first non-digit.
    static MColor FromHexString(const MString& text);
    MString ToHexString() const;

    static MColor FromHSV(HSV hsv, std::uint8_t alpha = 255);
    HSV ToHSV() const;

    bool operator==(const MColor&) const = default;
};
