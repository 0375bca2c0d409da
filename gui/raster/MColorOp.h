/*
 * Numbers the draw modes from 0 without gaps and lists their names in the same order. A mode
 * inserted in one list needs the same place in the other.
 */
#pragma once

#include "values/descriptions/MEnumNames.h"

// The draw modes: how a painted colour is combined with the pixel under it.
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
    // PixelRuns.cpp takes the length of its function table from this mode, so it has to stay last.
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
