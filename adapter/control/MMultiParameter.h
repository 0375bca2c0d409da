#pragma once

#include "adapter/control/MMultiParameterLink.h"
#include "adapter/control/MSwitchRamp.h"

#include <vector>

class MXMLElement;

enum class MMultiParameterMode {
    Normal, // a knob
    Switch, // a button with two states, between which the targets glide
    Trigger, // a button that makes the targets glide to the other end and back
    Banks, // a knob that moves through stored values
};

// How the value of a multiparameter is displayed.
enum class MMultiParameterValueMode { Percents, ByFirstParameter };

template <>
const MEnumNames& GetEnumNames<MMultiParameterMode>();
template <>
const MEnumNames& GetEnumNames<MMultiParameterValueMode>();

// One value that moves several parameters of the plugin. This is its data; MMultiParameterControl moves them.
struct MMultiParameter {
    static constexpr int automatedLinks = 4;
    // The most links that a document may hold: several times the number of the plugin's parameters.
    static constexpr int maximalLinks = 1000;

    using Setting = MSettingOf<MMultiParameter>;
    static const Setting enabledSetting, modeSetting, valueModeSetting, valueSetting, defaultValueSetting,
        switchTimeSetting, bankCountSetting;

    MMultiParameter();
    // After loading, the targets have only their identifiers; MControlSettings looks up their indices.
    void Store(const MXMLDocument& document);
    // Whether it differs from a new one in anything that a document would hold.
    bool IsWorthStoring() const;

    // The mapping that hosts automate for one of the first links; a spare one while that link doesn't exist.
    MValueMapping& GetAutomatedMapping(int link);
    // Adds a link ("item" in the names of these operations) and returns its index: `place` clamped to the list, or 0
    // when it replaces the one without a target that a new multiparameter has. Raises when there are too many.
    int InsertItem(int place, const MParameterTarget& target, double position);
    // Removes a link. The last remaining one is only disabled and loses its target.
    void RemoveLink(int link);

    // Learning (MMultiParameterLearning.cpp): every parameter that is moved between StartRecording and CleanUpItems
    // gets a link that spans the range it was moved through.
    enum class OldLinks { Keep, Clear };
    void StartRecording(OldLinks oldLinks);
    void RecordParameterChange(const MParameterTarget& target, double position);
    void CleanUpItems();

    // The targets stay where they are until the knob is moved or the button pressed.
    void SetMode(MMultiParameterMode newMode);
    bool IsButton() const { return mode == MMultiParameterMode::Switch || mode == MMultiParameterMode::Trigger; }
    // The position that the targets follow: the value, or the ramp of a button.
    double GetPosition() const { return IsButton() ? ramp.position : value; }
    double ComputeLinkValue(const MMultiParameterLink& link, double position) const;
    // The position at which the first link gives its target this value, if there is one.
    std::optional<double> FindValueForTarget(double target) const;

    // Presses the button. Hosts do that by changing the value: FollowValue notices it.
    void StartSwitch();
    void FollowValue();
    bool IsSwitching() const { return IsButton() && ramp.IsRunning() && !isLearning; }
    void AdvanceSwitch(double seconds);

    MString name;
    MString group;
    MString info;
    bool isEnabled{}; // kept for documents; it changes nothing
    MMultiParameterMode mode{};
    MMultiParameterValueMode valueMode{};
    double value{};
    double defaultValue{};
    double switchTime{}; // seconds from one end to the other
    int bankCount{};
    std::vector<MMultiParameterLink> links; // never empty

    MSwitchRamp ramp;
    bool isLearning = false; // while it learns its links from the user, it moves nothing

private:
    void SaveLinks(MXMLElement& element);
    void LoadLinks(MXMLElement& element);
    void StoreLink(const MXMLDocument& document, MMultiParameterLink& link) const;
    void StoreSpareMappings(const MXMLDocument& document);
    void StoreRamp(const MXMLDocument& document);

    // Ranges that hosts have set for links 2 and up while those don't exist.
    std::array<MValueMapping, automatedLinks - 1> spareMappings;
};
