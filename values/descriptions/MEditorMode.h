#pragma once

#include "values/descriptions/MEnumNames.h"

// The kind of control that the user prefers for values in editors.
enum class MEditorMode { Sliders, Knobs, Buttons };

template <>
inline const MEnumNames& GetEnumNames<MEditorMode>()
{
    static constexpr const char* items[] = { "Sliders", "Knobs", "Buttons" };
    static constexpr MEnumNames names{ items };
    return names;
}
