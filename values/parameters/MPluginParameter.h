#pragma once

#include "core/MShared.h"
#include "core/text/MString.h"
#include "values/descriptions/MSetting.h"

#include <functional>
#include <span>

class MBitmap;
class MPresetManager;
class MXMLElement;

// One parameter of an effect: what it is called, what it may be, and what it is now. An effect keeps its records in one
// table; documents, hosts, editors and randomisation work on that table and need to know nothing of the effect.
//
// The values may be read and written by several threads at once. Everything else is fixed once the table is published.
struct MPluginParameter {
    // A group starts a section of the table that ends before the next group. It may have a switch, which is its value.
    enum class Kind { None, Value, Group, Action, Text };

    // Icon and presets for a group's panel in the editor. The effect owns both.
    struct GroupPanel {
        const MBitmap* icon = nullptr;
        MPresetManager* presets = nullptr;
    };

    // The parameter's look in the automatic editor. The arrays are indexed by MEditorMode.
    struct Appearance {
        bool boldLabel = false;
        bool hidden = false;
        bool enabled = true;
        bool framedGroup = true;
        bool collapsableGroup = false;
        bool mainGroup[3] = {};
        bool standardEditor = true;
        bool advancedEditor = false;
        int columns[3] = {};
        int moves[3] = {};
        // Alternatives to the usual control for the kind of value.
        bool switcher = false; // for an integer
        bool selector = false; // for an enumeration
        bool switchButton = false; // for a switch
        bool captionButton = false; // for a switch, in the caption of the last framed group
    };

    MPluginParameter() = default;
    // Names the parameter as its description says, which has to outlive it. The value starts at the default.
    explicit MPluginParameter(const MSetting& setting, Kind kind = Kind::Value);

    bool IsSwitch() const { return setting && setting->kind == MSetting::Kind::Switch; }

    // Positions from 0 to 1, as hosts know values. Parameters without a number stay at 0.
    double GetPosition() const;
    double GetDefaultPosition() const;
    void SetPosition(double position);

    // The value for the sound: during a ramp it isn't yet the one that was set.
    double GetProcessingValue() const;
    void SetInterpolating(bool on);
    void SetRampPosition(double position);

    // The text of the current value, the text at a given position, and the position that a typed text stands for, if
    // any.
    MString GetValueText() const;
    MString GetValueTextAt(double position) const;
    std::optional<double> ParseText(const MString& text) const;

    // Moves the value at random by up to `amount` of its range; from 1 on, the old value is ignored. Parameters that
    // are not randomizable only move when forced.
    void Randomize(double amount, bool force = false);
    void ClampValue();
    // Takes over the description, the names and the present value.
    void CopyValue(const MPluginParameter& source);

    // Save and load the value as one attribute, named "parameter" plus the identifier. The compact name leaves out a
    // number at its end, so that the same parameter of another band can load it. Loading without the attribute gives
    // the default.
    void Save(MXMLElement& element, bool compactName = false) const;
    void Load(const MXMLElement& element, bool compactName = false);

    Kind kind = Kind::None;
    const MSetting* setting = nullptr; // describes the value; null for a parameter without one
    MShared<double> value; // a switch is 0 or 1, a choice the number of its item
    MString text; // of the kind Text; under the effect lock

    MString name;
    MString identifier;
    MString help; // styled text
    MString category; // where hosts and parameter selectors list it
    MString subcategory;

    bool automatable = true; // hosts know the parameter
    bool updateAfterChange = true; // a change makes the effect apply its parameters before the next block
    bool randomizable = true;
    bool interpolated = false; // a real or integer parameter is led to a new value in a ramp
    bool wholeNumbers = false; // a real parameter is randomised to whole numbers
    bool endsGroup = false; // this and the following parameters belong to no group
    bool isGain = false; // the parameter that gain meters and gain matching move
    Appearance appearance;

    GroupPanel group;
    std::function<void(int index)> action; // called on the GUI thread

private:
    double ValueAt(double position) const;
    MString TextOf(double number) const;

    MShared<bool> isInterpolating;
    MShared<double> rampValue;
};
