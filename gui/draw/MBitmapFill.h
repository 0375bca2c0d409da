#pragma once

#include "values/descriptions/MEnumNames.h"

// How a picture fills a larger area. Styles may name None, but drawing with it raises.
enum class MBitmapFill : std::uint8_t { Stretch, HorizontalPattern, VerticalPattern, Pattern, None };

template <>
inline const MEnumNames& GetEnumNames<MBitmapFill>()
{
    static constexpr const char* items[] = { "Stretch", "HPattern", "VPattern", "Pattern", "None" };
    static constexpr MEnumNames names{ .names = items, .strictName = "MBitmapFill" };
    return names;
}
