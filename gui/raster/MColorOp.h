#pragma once

#include "values/descriptions/MEnumNames.h"

// How painted colours meet those that are there already.
enum class MColorOp {
    None,
    Alphablend,
    Modulate,
    Copy,
    Overlay,
    Color,
    Invert,
    Add,
    Subtract,
    Lighten,
    Darken,
    Difference,
    IncContrast,
    DecContrast,
    LightenByContrast,
    DarkenByContrast,
    AddAndOverflow
};

template <>
inline const MEnumNames& GetEnumNames<MColorOp>()
{
    static constexpr const char* items[] = { "None", "Alphablend", "Modulate", "Copy", "Overlay", "Color", "Invert",
        "Add", "Subtract", "Lighten", "Darken", "Difference", "IncContrast", "DecContrast", "LightenByContrast",
        "DarkenByContrast", "AddAndOverflow" };
    static constexpr MEnumNames names{ .names = items, .fallback = 1, .strictName = "MColorOp" };
    return names;
}
