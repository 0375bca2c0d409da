#pragma once

#include "values/descriptions/MEnumNames.h"

// How a picture fills a larger area.
enum class MBitmapFill : std::uint8_t { Stretch, HorizontalPattern, VerticalPattern, Pattern };

template <>
inline const MEnumNames& GetEnumNames<MBitmapFill>()
{
    static constexpr const char* items[] = { "Stretch", "HPattern", "VPattern", "Pattern" };
    static constexpr MEnumNames names{ .names = items, .strictName = "MBitmapFill" };
    return names;
}
