#pragma once

#include "values/MValue.h"

// One of several named items: the base of lists and enumerations. Its text is the item's name, and that is also what
// documents store. An index outside the items is brought to the nearer end.
class MValueChoice : public MValue {
public:
    MString GetText() const override { return GetItemText(GetIndex()); }
    MString GetTextAt(double position) const override { return GetItemText(ItemAt(position)); }
    double GetNormalized() const override { return PositionOfItem(GetIndex()); }
    bool SetNormalized(double position) override { return SetItemIndex(ItemAt(position)); }
    bool Step(int count) override { return SetItemIndex(GetIndex() + count); }
    bool Increment(int count, int /*acceleration*/) override { return Step(count); }
    bool ResetToDefault() override { return SetItemIndex(defaultItem); }
    void Validate() override { SetItemIndex(GetIndex()); }
    int GetItemCount() const override = 0;
    MString GetItemText(int item) const override = 0;
    bool SetItemIndex(int item) override;
    void Save(MXMLElement& element) const override;
    void Load(const MXMLElement& element) override;

    virtual int GetIndex() const = 0;

    int defaultItem = 0;

protected:
    virtual void StoreIndex(int item) = 0;

private:
    int ItemAt(double position) const;
};
