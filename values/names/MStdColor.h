#pragma once

#include "values/MNameTable.h"

// The colours that every style has. The last four depend on the control that is painted, and can't be chosen.
enum class MStdColor { Text, Shape, Highlight, Light, Dark, Red, Green, Blue, Control, ControlItem, Info, Shortcut };

inline constexpr const char* stdColorNames[] = { "text", "shape", "highlight", "light", "dark", "red", "green", "blue",
    "control", "controlitem", "info", "shortcut" };
template <>
inline constexpr MNameTable nameTable<MStdColor>{ .names = stdColorNames, .unchoosable = 4 };
