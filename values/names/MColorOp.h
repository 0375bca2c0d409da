/*
 * Lists the painting operations and ties them to their names by position, so a new one goes into
 * both lists at the same place.
 */
#pragma once

#include "values/MNameTable.h"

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

inline constexpr const char* colorOpNames[]
    = { "None", "Alphablend", "Modulate", "Copy", "Overlay", "Color", "Invert", "Add", "Subtract", "Lighten", "Darken",
          "Difference", "IncContrast", "DecContrast", "LightenByContrast", "DarkenByContrast", "AddAndOverflow" };
// The fallback is a number too: 1 is Alphablend, so an enumerator inserted before it would shift
// the fallback.
template <>
inline constexpr MNameTable nameTable<MColorOp>{ .names = colorOpNames, .fallback = 1, .strictName = "MColorOp" };
