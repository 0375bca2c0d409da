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
    enum class Kind { None, Real, Integer, Enumeration, Switch, Group, Action, Text };

    struct RealValue : MRange {
        double defaultValue = 0;
        MShared<double> value;
    };

    struct IntegerValue {
        int minimum = 0;
        int maximum = 1;
        int defaultValue = 0;
        MShared<int> value;
    };

    struct EnumerationValue {
        std::span<const char* const> items;
        int defaultValue = 0;
        MShared<int> value;
        // False when the last load had only an item's number, which is wrong if the items have changed their order.
        MShared<bool> isLoadedByName = false;
    };

    struct SwitchValue {
        bool defaultValue = false;
        MShared<bool> value;
    };

    // A group starts a section of the table that ends before the next group. It may have a switch, which lives
    // elsewhere.
    struct GroupValue {
        bool defaultValue = false;
        MShared<bool>* value = nullptr;
        // Icon and presets for the group's panel in the editor. The effect owns both.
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
        // Alternatives to the usual control for the parameter's kind.
        bool switcher = false; // for an integer
        bool selector = false; // for an enumeration
        bool switchButton = false; // for a switch
        bool captionButton = false; // for a switch, in the caption of the last framed group
    };

    MPluginParameter() = default;
    // Makes the parameter for a setting that is a real number or a switch. It starts at the default.
    explicit MPluginParameter(const MSetting& setting);

    // Each sets the kind, the range, the default, and the value to the default.
    void SetReal(double minimum, double maximum, double defaultValue, MScale scale = MScale::Linear);
    void SetInteger(int minimum, int maximum, int defaultValue);
    void SetEnumeration(std::span<const char* const> items, int defaultItem);
    void SetSwitch(bool on);

    // Positions from 0 to 1, as hosts know values. Parameters without a number stay at 0.
    double GetPosition() const;
    double GetDefaultPosition() const;
    void SetPosition(double position);

    // The value of a real or integer parameter for the sound: during a ramp it isn't yet the one that was set.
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
    // Takes over kind, names, texts and the present value, not the range.
    void CopyValue(const MPluginParameter& source);

    // Save and load the value as one attribute, named "parameter" plus the identifier. The compact name leaves out a
    // number at its end, so that the same parameter of another band can load it. Loading without the attribute gives
    // the default.
    void Save(MXMLElement& element, bool compactName = false) const;
    void Load(const MXMLElement& element, bool compactName = false);

    Kind kind = Kind::None;
    MString name;
    MString identifier;
    MString help; // styled text
    MString category; // where hosts and parameter selectors list it
    MString subcategory;

    // Formats and parses the value. Without a handler, displayFormat shows it: "{+0.2} dB".
    const MValueTextHandler* textHandler = nullptr;
    MString displayFormat;

    bool automatable = true; // hosts know the parameter
    bool updateAfterChange = true; // a change makes the effect apply its parameters before the next block
    bool randomizable = true;
    bool interpolated = false; // a real or integer parameter is led to a new value in a ramp
    bool wholeNumbers = false; // a real parameter is randomised to whole numbers
    bool endsGroup = false; // this and the following parameters belong to no group
    bool isGain = false; // the parameter that gain meters and gain matching move
    Appearance appearance;

    // `kind` says which of these is in use.
    RealValue real;
    IntegerValue integer;
    EnumerationValue enumeration;
    SwitchValue toggle;
    GroupValue group;
    MString text; // under the effect lock
    std::function<void(int index)> action; // called on the GUI thread

private:
    MString TextOf(double number) const;

    MShared<bool> isInterpolating;
    MShared<double> rampValue;
};
