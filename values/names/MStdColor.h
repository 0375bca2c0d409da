#pragma once

#include "values/MEnumNames.h"

// The colours that every style has. The last four depend on the control that is painted, and can't be chosen.
enum class MStdColor { Text, Shape, Highlight, Light, Dark, Red, Green, Blue, Control, ControlItem, Info, Shortcut };

template <>
inline const MEnumNames& GetEnumNames<MStdColor>()
{
    static constexpr const char* items[] = { "text", "shape", "highlight", "light", "dark", "red", "green", "blue",
        "control", "controlitem", "info", "shortcut" };
    static constexpr MEnumNames names{ .names = items, .unchoosable = 4 };
    return names;
}
