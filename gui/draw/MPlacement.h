#pragma once

#include <cstdint>

// Where a picture stands in its area. In a direction without a flag it is centred.
enum class MPlacement : std::uint8_t {
    Center = 0,
    Left = 1,
    Right = 2,
    FullWidth = 4,
    Top = 8,
    Bottom = 16,
    FullHeight = 32,
};

constexpr MPlacement operator|(MPlacement a, MPlacement b)
{
    return MPlacement(int(a) | int(b));
}

constexpr bool Has(MPlacement placement, MPlacement flag)
{
    return (int(placement) & int(flag)) != 0;
}
