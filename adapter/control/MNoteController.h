#pragma once

#include "adapter/control/MParameterTarget.h"
#include "values/descriptions/MSettingOf.h"

// What notes do to the target: it follows their frequency, one key holds it at the maximal value, or one key switches
// it between the two values.
enum class MNoteControllerMode { Linear, Logarithmic, OnOff, OnOffAllOctaves, Switch, SwitchAllOctaves };

template <>
const MEnumNames& GetEnumNames<MNoteControllerMode>();

// Moves a parameter of the plugin with the notes that are played.
struct MNoteController {
    using Setting = MSettingOf<MNoteController>;
    static const Setting enabledSetting, valueSetting, maxValueSetting, modeSetting, channelSetting, noteSetting;
    // In the order that the projects of hosts know.
    static constexpr const Setting* automated[] = { &enabledSetting, &valueSetting, &maxValueSetting };

    MNoteController();
    void Store(const MXMLDocument& document);
    bool operator==(const MNoteController&) const = default;

    bool FollowsPitch() const { return mode <= MNoteControllerMode::Logarithmic; }
    bool Toggles() const { return mode >= MNoteControllerMode::Switch; }
    bool IsKey(int played) const;
    // Where the target stands for a note, which may be bent: 20 Hz gives the value, 20 kHz the maximal value.
    double MapPitch(double pitch) const;

    bool isEnabled{};
    MParameterTarget target;
    double value{};
    double maxValue{};
    MNoteControllerMode mode{};
    int channel{}; // 1 to 16; 0 for all
    int note{};
};
