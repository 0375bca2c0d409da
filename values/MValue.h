#pragma once

#include "core/MObject.h"
#include "core/text/MCharFilter.h"
#include "core/text/MString.h"

class MXMLElement;
struct MSetting;

// A setting as controls, menus and documents see it: whatever it is, it has a text, a position from 0 to 1, steps, a
// default, and a name under which it is stored. After every operation the value lies in its range. Operations that
// change the value return whether it has changed.
//
// A value has no lock of its own: it is used under the rules of its owner.
class MValue : public MObject {
public:
    virtual MString GetText() const = 0;
    virtual MString GetTextAt(double position) const = 0;
    // Parses what GetText shows, and tolerates users' variations of it. A text that names no value changes nothing.
    virtual bool SetText(const MString& text) = 0;
    virtual const MCharFilter& GetCharFilter() const { return MCharFilter::AllFilter; }

    virtual double GetNormalized() const = 0;
    virtual bool SetNormalized(double position) = 0;

    // Step moves by the smallest step. Increment's step doubles with each level of acceleration, up to a limit.
    virtual bool Step(int count) = 0;
    virtual bool Increment(int count, int acceleration) = 0;
    virtual bool ResetToDefault() = 0;
    // Clamps the value again. Owners call it after changing the range, or the field that holds the value.
    virtual void Validate() = 0;

    // Whole numbers and choices have items; other values have none.
    virtual int GetItemCount() const { return 0; }
    virtual MString GetItemText(int item) const;
    virtual bool SetItemIndex(int item);
    virtual int GetItemIndex() const;
    // The least number of columns for a menu of the items; 0 leaves it to the menu.
    virtual int GetMenuHint() const { return 0; }

    // The description that the value was made from, if any. Controls take their help from it.
    virtual const MSetting* GetSetting() const { return nullptr; }

    // Save and load the value as one attribute, named by `id`. A missing attribute loads as the default.
    virtual void Save(MXMLElement& element) const = 0;
    virtual void Load(const MXMLElement& element) = 0;
    // Reads what a control description says of the value: its id, range, default, steps and format.
    virtual void LoadDefinition(const MXMLElement& element);

    MString id = "value";

protected:
    double PositionOfItem(int item) const;
};
