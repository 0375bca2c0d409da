#pragma once

#include "core/MObject.h"
#include "core/text/MString.h"
#include "values/descriptions/TextCallbacks.h"
#include "values/parameters/MAutomationHost.h"

// A run of parameters that hosts can automate: one setting, an envelope, all fields of the equalizer's bands. Hosts,
// editors and multiparameters reach every setting through it. Values are positions from 0 to 1; an index counts from 0
// within the adapter.
//
// Values are read and written on the audio thread and on others at once. An adapter whose parameters only make sense
// together takes the lock of its effect itself.
class MAutomationAdapter : public MObject {
public:
    enum Type { Real = 1, Integer = 2, Enumeration = 3, Switch = 4 };

    explicit MAutomationAdapter(int count = 1)
        : count(count)
    {
    }

    // Every new value comes in through here: it is clamped to 0 to 1, and NaN is ignored. A silent change notifies
    // nobody.
    void SetValue(int index, double value, bool silent = false);
    void SetValueIfChanged(int index, double value, bool silent = false);
    virtual double GetValue(int /*index*/) const { return 0; }
    virtual double GetDefaultValue(int /*index*/) const { return 0.5; }
    virtual Type GetType(int /*index*/) const { return Real; }

    virtual MString GetName(int /*index*/) const { return {}; }
    virtual MString GetDisplayName(int index) const { return GetName(index); }
    virtual MString GetGroupName(int /*index*/) const { return groupName; }
    virtual MString GetUnits(int /*index*/) const { return {}; }
    // The identifier by which documents refer to the parameter: prefix, group and name.
    MString GetID(int index) const;

    // The text of the current value, the text of a given value, and the value that a typed text stands for, if any.
    virtual MString GetValueText(int /*index*/) const { return {}; }
    virtual MString GetValueTextFrom01(int /*index*/, double /*value*/) const { return {}; }
    virtual std::optional<double> ParseText(int /*index*/, const MString& text) const { return ParseNumber(text); }

    // Interpolated parameters are ramped through a block instead of jumping. During a ramp the sound uses the value
    // given to SetRampValue. An adapter that stores it separately keeps reporting the target value to hosts, editors
    // and documents.
    virtual bool IsInterpolated(int /*index*/) const { return false; }
    virtual void SetInterpolating(int /*index*/, bool /*on*/) { }
    virtual void SetRampValue(int index, double value) { StoreValue(index, value, true); }

    // Randomize moves every parameter at random by up to `amount`, silently; from 1 on it ignores the old values.
    virtual bool IsRandomizable() const { return true; }
    virtual void Randomize(double amount);

    // Tell the host, so that it can record them, the current value of one parameter or of all, or a given value.
    void SendAutomation(int index) const;
    void SendAllAutomation() const;
    void SendAutomationValue(int index, double value) const;
    // Sends a slightly different value first, for hosts that ignore a value they already have.
    void SendAutomationValueWithChange(int index, double value) const;

    // Filled by whoever adds the adapter to a plugin.
    MAutomationHost* plugin = nullptr;
    MString idPrefix;
    MString groupName;
    int recordTag = 0; // orders the adapters, and thereby fixes the parameter numbers that hosts store
    bool temporary = false; // belongs to parameters that come and go

    // How many parameters the adapter serves, and the plugin's number of the first one, which the plugin fills in.
    const int count;
    int firstIndex = 0;

protected:
    virtual void StoreValue(int /*index*/, double /*value*/, bool /*silent*/) { }
};
