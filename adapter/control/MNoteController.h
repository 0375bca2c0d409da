#pragma once

#include "adapter/control/MParameterTarget.h"
#include "values/descriptions/MSettingOf.h"

// How notes move the target: it follows their frequency, one key holds it at the maximal value, or one key switches it
// between the two values.
enum class MNoteControllerMode { Linear, Logarithmic, OnOff, OnOffAllOctaves, Switch, SwitchAllOctaves };

template <>
const MEnumNames& GetEnumNames<MNoteControllerMode>();

// Moves a parameter of the plugin with the notes that are played.
struct MNoteController {
    using Setting = MSettingOf<MNoteController>;
    static const Setting enabledSetting, valueSetting, maxValueSetting, modeSetting, channelSetting, noteSetting;
    // The settings that hosts automate, in the order that their saved projects rely on.
    static constexpr const Setting* automated[] = { &enabledSetting, &valueSetting, &maxValueSetting };

    MNoteController();
    void Store(const MXMLDocument& document);
    bool operator==(const MNoteController&) const = default;

    bool FollowsPitch() const { return mode <= MNoteControllerMode::Logarithmic; }
    bool Toggles() const { return mode >= MNoteControllerMode::Switch; }
    bool IsKey(int played) const;
    // The target's position for a pitch in semitones: 20 Hz gives `value`, 20 kHz `maxValue`.
    double MapPitch(double pitch) const;

    bool isEnabled{};
    MParameterTarget target;
    double value{};
    double maxValue{};
    MNoteControllerMode mode{};
    int channel{}; // 1 to 16; 0 for all
    int note{};
};
