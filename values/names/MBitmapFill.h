/*
 * Ties the ways of filling an area to their texts by position, so both lists must keep the same
 * order.
 */
#pragma once

#include "values/MNameTable.h"

// How a picture fills a larger area.
enum class MBitmapFill : std::uint8_t { Stretch, HorizontalPattern, VerticalPattern, Pattern };

inline constexpr const char* bitmapFillNames[] = { "Stretch", "HPattern", "VPattern", "Pattern" };
template <>
inline constexpr MNameTable nameTable<MBitmapFill>{ .names = bitmapFillNames, .strictName = "MBitmapFill" };
