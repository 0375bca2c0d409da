#pragma once

#include "core/MObject.h"
#include "core/text/MCharFilter.h"
#include "core/text/MString.h"

class MXMLElement;
struct MSetting;

// A setting as controls, menus and documents see it: whatever it is, it has a text, a position from 0 to 1, steps, a
// default, and a name under which it is stored. After every operation the value lies in its range. Operations that
// change the value answer whether it is another one now.
//
// A value has no lock of its own: it is used under the rules of its owner.
class MValue : public MObject {
public:
    virtual MString GetText() const = 0;
    virtual MString GetTextAt(double position) const = 0;
    // Understands what GetText shows, and what users leave out or add. A text that names no value changes nothing.
    virtual bool SetText(const MString& text) = 0;
    virtual const MCharFilter& GetCharFilter() const { return MCharFilter::AllFilter; }

    virtual double GetNormalized() const = 0;
    virtual bool SetNormalized(double position) = 0;

    // Small steps, and ones that double with every level of acceleration up to a largest one.
    virtual bool Step(int count) = 0;
    virtual bool Increment(int count, int acceleration) = 0;
    virtual bool ResetToDefault() = 0;
    // For owners that changed the range, or the field that holds the value.
    virtual void Validate() = 0;

    // Whole numbers and choices have items; other values have none.
    virtual int GetItemCount() const { return 0; }
    virtual MString GetItemText(int item) const;
    virtual bool SetItemIndex(int item);
    virtual int GetItemIndex() const;
    // The least number of columns for a menu of the items; 0 leaves it to the menu.
    virtual int GetMenuHint() const { return 0; }

    // Of a value that was made from a setting's description. Controls take their help from it.
    virtual const MSetting* GetSetting() const { return nullptr; }

    // One attribute, named by the id. Loading without it gives the default.
    virtual void Save(MXMLElement& element) const = 0;
    virtual void Load(const MXMLElement& element) = 0;
    // Reads what a control description says of the value: its id, range, default, steps and format.
    virtual void LoadDefinition(const MXMLElement& element);

    MString id = "value";

protected:
    double PositionOfItem(int item) const;
};
