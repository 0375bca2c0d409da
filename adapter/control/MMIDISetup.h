#pragma once

#include "values/descriptions/MSettingOf.h"

// Which kinds of MIDI control are switched on. Documents of the whole plugin hold it, presets don't. No lock guards it.
struct MMIDISetup {
    using Setting = MSettingOf<MMIDISetup>;
    static const Setting controllersSetting, noteControllersSetting, presetSwitchSetting, presetChannelSetting,
        presetSourceSetting;

    void Store(const MXMLDocument& document);

    MShared<bool> controllersEnabled;
    MShared<bool> noteControllersEnabled;

    // The controller that steps through the presets. Channel and source count as in MController.
    struct PresetSwitch {
        MShared<bool> isEnabled;
        MShared<int> channel;
        MShared<int> source;
    } presetSwitch;
};
