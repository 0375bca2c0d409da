#pragma once

#include "values/MEnumNames.h"

// What a note does to the parameter that it controls.
enum class MNoteControllerMode { Linear, Logarithmic, OnOff, OnOffAllOctaves, Switch, SwitchAllOctaves };

template <>
inline const MEnumNames& GetEnumNames<MNoteControllerMode>()
{
    static constexpr const char* items[]
        = { "Linear", "Logarithmic", "On/Off", "On/Off (all octaves)", "Switch", "Switch (all octaves)" };
    static constexpr MEnumNames names(items);
    return names;
}
