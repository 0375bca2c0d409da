#pragma once

#include "gui/controls/MNotify.h"
#include "gui/text/MContentData.h"
#include "gui/window/MControl.h"
#include "values/MValueHandle.h"
#include "values/MValueStorage.h"

// A few choices side by side, one of which is selected: the items of a value, or those that its owner adds. It posts
// onNotify when the user selects another one.
class MSelector : public MControl {
public:
    static constexpr int noCell = -1;

    explicit MSelector(MControl* parent, MString name = {}, MValueHandle value = {});

    MValue* GetValue() const { return value.Get(); }
    // Replaces all items by those of the value.
    void SetValue(MValueHandle newValue);
    void AddItem(MContentData content);
    void AddItem(const MString& text);
    void SetItem(int index, MContentData content);
    int GetItemCount() const { return static_cast<int>(items.size()); }

    int GetSelection() const { return selection.Get(); }
    // This and SetSelectionVariable clamp the index to the items, and pass it on to the value.
    void SetSelection(int index, MNotify notify = MNotify::No);
    // Keeps the selection in that field from now on or, given a plain number, in the selector itself.
    void SetSelectionVariable(MValueStorage<int> variable);

    MRect GetCellRectangle(int index) const;
    int HitTest(MPoint point) const;

    void Actualise() override;
    MSize GetContentSize() override;
    bool SaveState(MXMLElement& element) const override;
    void LoadState(const MXMLElement& element) override;

    MAxis axis = MAxis::Horizontal;
    bool gradientSelection = false; // the selected cell stands out like a button that is on
    bool showBackground = false; // show the frame even without the focus

protected:
    bool OnEvent(const MSystemEvent& event) override;
    void UpdateClientRectangle() override;
    void PaintWindowBitmap(MDrawer& drawer) override;
    void Paint(MDrawer& drawer) override;

private:
    int Limit(int index) const { return std::max(0, std::min(index, GetItemCount() - 1)); }
    void Select(int index);
    void SetHover(int index);
    void PaintCell(MDrawer& drawer, int index) const;
    void PaintDivider(MDrawer& drawer, const MRect& cell) const;

    std::vector<MContentData> items;
    MValueStorage<int> selection;
    MValueHandle value;
    int hover = noCell;
};
