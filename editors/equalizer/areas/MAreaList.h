#pragma once

#include "engine/FrequencyAreas.h"
#include "gui/lists/MListBoxT.h"
#include "values/MLive.h"

// The row of the area at an index. Its check box switches the area on and off.
class MAreaListItem final : public MListItem {
public:
    MAreaListItem(MLive<FrequencyAreas> areas, int index);

    MContentData GetContent(bool) const override { return MContentData::FromItemText(GetText()); }
    MString GetText() const override;
    MCheckBoxState GetCheckState() const override;
    void SetCheckState(MCheckBoxState state) override;

    int index;

private:
    const MLive<FrequencyAreas> areas;
};

// All areas, in an order that the user changes by dragging.
class MAreaList final : public MListBoxT<MAreaListItem> {
public:
    MAreaList(MControl* parent, MString name, MLive<FrequencyAreas> areas);

    // A live record of whichever area is selected at the time. Without a selection it has no name and ignores changes.
    MLive<FrequencyArea> GetSelectedArea() const;
    void AddArea(); // also selects the new area
    void DeleteSelectedArea();

private:
    void UpdateItems();
    void ApplyOrder();
    int GetSelectedIndex() const;

    const MLive<FrequencyAreas> areas;
};
