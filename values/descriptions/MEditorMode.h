#pragma once

#include "values/descriptions/MEnumNames.h"

// What the user wants editors to show values as.
enum class MEditorMode { Sliders, Knobs, Buttons };

template <>
inline const MEnumNames& GetEnumNames<MEditorMode>()
{
    static constexpr const char* items[] = { "Sliders", "Knobs", "Buttons" };
    static constexpr MEnumNames names{ items };
    return names;
}
