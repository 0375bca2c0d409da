#include "values/geometry/MColor.h"

#include "core/text/MFormat.h"

#include <algorithm>

MColor MColor::FromHexString(const MString& text)
{
    const auto number = static_cast<std::uint32_t>(text.ToInteger(16));
    return text.Length() == 8 ? FromRGB(number >> 8).WithAlpha(number & 0xFF) : FromRGB(number);
}

MString MColor::ToHexString() const
{
    return Format("{0x;02}{1x;02}{2x;02}{3x;02}", red, green, blue, alpha);
}

MColor MColor::FromHSV(HSV hsv, std::uint8_t alpha)
{
    const auto [hue, saturation, value] = hsv;
    if (saturation == 0)
        return { value, value, value, alpha };

    const auto dimmed = [&](int by) { return static_cast<std::uint8_t>((255 - by) * (hsv.value + 1) >> 8); };
    const int withinSector = 6 * hue % 256;
    const std::uint8_t minimum = dimmed(saturation);
    const std::uint8_t falling = dimmed((saturation + 1) * withinSector >> 8);
    const std::uint8_t rising = dimmed((saturation + 1) * (255 - withinSector) >> 8);
    const MColor sectors[] = {
        { minimum, rising, value, alpha },
        { minimum, value, falling, alpha },
        { rising, value, minimum, alpha },
        { value, falling, minimum, alpha },
        { value, minimum, rising, alpha },
        { falling, minimum, value, alpha },
    };
    return sectors[6 * hue / 256];
}

MColor::HSV MColor::ToHSV() const
{
    const std::uint8_t value = std::max({ blue, green, red });
    const int spread = value - std::min({ blue, green, red });
    if (spread == 0)
        return { 0, 0, value };

    const auto turn = [&](int difference) { return difference * 255 / (6 * spread); };
    const int hue = red == value ? turn(green - blue)
        : green == value         ? turn(blue - red) + 85
                                 : turn(red - green) + 170;
    return { static_cast<std::uint8_t>(hue), static_cast<std::uint8_t>(spread * 255 / value), value };
}
