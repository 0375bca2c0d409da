#pragma once

#include "core/MObject.h"
#include "core/text/MString.h"
#include "values/parameters/MAutomationHost.h"

#include <atomic>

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

    // The one entrance of new values: what is outside of 0 to 1 is clamped, "not a number" is ignored.
    // A silent change notifies nobody.
    void SetValue(int index, double value, bool silent = false);
    void SetValueIfChanged(int index, double value, bool silent = false);
    virtual double GetValue(int /*index*/) const { return 0; }
    virtual double GetDefaultValue(int /*index*/) const { return 0.5; }
    virtual Type GetType(int /*index*/) const { return Real; }

    virtual MString GetName(int /*index*/) const { return {}; }
    virtual MString GetGroupName(int /*index*/) const { return groupName; }
    virtual MString GetUnits(int /*index*/) const { return {}; }
    // What stored documents know the parameter by: prefix, group and name.
    MString GetID(int index) const;

    // Texts of the present value and of any other; the value that a text means.
    virtual MString GetValueText(int /*index*/) const { return {}; }
    virtual MString GetValueTextFrom01(int /*index*/, double /*value*/) const { return {}; }
    virtual double ParseText(int /*index*/, const MString& text) const { return text.ToDouble(); }

    // Parameters that the plugin moves evenly through a block instead of letting them jump. While a parameter is
    // interpolating, the sound uses the ramp's value. An adapter that keeps it apart from the value that was set goes
    // on showing that one, also to editors and documents.
    virtual bool IsInterpolated(int /*index*/) const { return false; }
    virtual void SetInterpolating(int /*index*/, bool /*on*/) { }
    virtual void SetRampValue(int index, double value) { StoreValue(index, value, true); }

    // Window thread: the editor was built; values have changed.
    virtual void ConnectEditor() { }
    virtual void UpdateEditor() { }

    // Moves every parameter by up to `amount`, silently; from 1 on the old values don't count.
    virtual bool IsRandomizable() const { return true; }
    virtual void Randomize(double amount);

    // Tell the host, so that it can record them, the current value of one parameter or of all, or a given value.
    void SendAutomation(int index) const;
    void SendAllAutomation() const;
    void SendAutomationValue(int index, double value) const;
    // Also reaches hosts that ignore a value they already have.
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

    // The plugin's note that UpdateEditor has to be called.
    std::atomic<bool> editorOutOfDate = false;

protected:
    virtual void StoreValue(int /*index*/, double /*value*/, bool /*silent*/) { }
};
