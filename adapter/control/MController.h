#pragma once

#include "adapter/control/MParameterTarget.h"
#include "adapter/control/MValueMapping.h"
#include "values/descriptions/MSettingOf.h"

// Moves a parameter of the plugin as a MIDI controller moves.
struct MController {
    // Sources that are numbered after MIDI's 128 controllers.
    enum Source { Aftertouch = 128, PitchBend, VelocityOnAndOff, VelocityOn };

    using Setting = MSettingOf<MController>;
    static const Setting enabledSetting, valueSetting, maxValueSetting, rangeSetting, rangeModeSetting, invertSetting,
        channelSetting, sourceSetting;
    // The settings that hosts automate, in the order that their saved projects rely on.
    static constexpr const Setting* automated[]
        = { &enabledSetting, &valueSetting, &maxValueSetting, &rangeSetting, &invertSetting };

    MController();
    void Store(const MXMLDocument& document);
    bool operator==(const MController&) const = default;

    bool isEnabled{};
    MParameterTarget target;
    MValueMapping mapping;
    int channel{}; // 1 to 16; 0 for all
    int source{};
};
