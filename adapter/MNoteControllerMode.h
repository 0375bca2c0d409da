#pragma once

#include "values/MNameTable.h"

// What a note does to the parameter that it controls.
enum class MNoteControllerMode { Linear, Logarithmic, OnOff, OnOffAllOctaves, Switch, SwitchAllOctaves };

inline constexpr const char* noteControllerModeNames[]
    = { "Linear", "Logarithmic", "On/Off", "On/Off (all octaves)", "Switch", "Switch (all octaves)" };
template <>
inline constexpr MNameTable nameTable<MNoteControllerMode>{ .names = noteControllerModeNames };
