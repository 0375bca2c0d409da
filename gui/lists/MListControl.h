#pragma once

#include "core/MList.h"
#include "gui/lists/MListOptions.h"
#include "gui/lists/MRowsControl.h"

// All that a list box does, for items of any kind; MListBoxT gives them their type. It owns its items. Operations on an
// index outside the list do nothing, where nothing else is said.
class MListControl : public MRowsControl {
public:
    ~MListControl() override;

    // ---- Items, selection and checks (MListControl.cpp)

    int GetItemCount() const { return items.Count(); }
    bool IsValidIndex(int index) const { return index >= 0 && index < GetItemCount(); }
    MListItem& GetItem(int index) const override { return *items[index]; } // raises for an index outside the list
    int FindItem(const MListItem* item) const; // -1 when it isn't in the list
    int FindItemByText(const MString& text) const; // without regard to case and accents
    // Removing items keeps the current index, clamped to the shorter list.
    void RemoveItem(int index);
    void ClearItems();

    // The row that the keys act on; without multiple selection it is the selection. 0 in an empty list, and -1
    // while a list that needs no current row has none.
    int GetCurrent() const { return current; }
    void SetCurrent(int index, MNotify notify = MNotify::No);

    // For lists with multiple selection.
    int GetFirstSelected() const; // -1 when there is none
    void SelectItem(int index, bool selected, MNotify notify = MNotify::No);
    void SetAllSelected(bool selected, MNotify notify = MNotify::No);

    void SetItemCheck(int index, MCheckBoxState state, MNotify notify = MNotify::No);
    void SetSelectedItemsCheck(MCheckBoxState state, MNotify notify = MNotify::No);
    // Toggles an item's check. If the item is part of a multiple selection, all selected items get its new state.
    void ToggleItemCheck(int index, MNotify notify = MNotify::No);

    // ---- Rows and their painting (MListControlView.cpp)

    // Call it after items or options have changed.
    void Actualise() override;
    int HitTestItem(MPoint point) const { return GetRows().HitTest(point); } // the nearest; -1 in an empty list
    int FindItemAt(MPoint point) const; // -1 where there is none, as below the last row
    MRect GetItemCheckRectangle(int index) const; // empty when it shows no box
    MSize GetContentSize() override;

    // ---- Input (MListControlInput.cpp)

    MStdCursor GetCursor(MPoint point) const override;
    bool IsClickable(MPoint point) const override { return FindItemAt(point) >= 0; }

    // ---- State, description and help (MListControlState.cpp). State files know items by their texts.

    bool SaveState(MXMLElement& element) const override;
    void LoadState(const MXMLElement& element) override;
    void LoadFromXml(const MXMLElement& element) override;
    bool HasOwnHelp() const override { return true; }
    void WriteHelp(MXMLElement& help) const override;

    MListOptions listOptions;

    // These events are posted.
    MEvent<MOnNotifyParams> onItemMove; // after each step of a drag
    MEvent<MOnNotifyParams> onItemMoveEnd;
    MEvent<MOnNotifyParams> onEnter; // without a handler the key goes to the window's default button

protected:
    MListControl(MControl* parent, MString name);

    void AppendItem(std::unique_ptr<MListItem> item);

    bool OnEvent(const MSystemEvent& event) override;
    // Applies the selection rules when a press, a release, a key or the wheel has reached an item.
    virtual void ClickItem(const MSystemEvent& event, int index);
    void OnTimer() override;

    virtual int GetItemHeight() const; // pixels; 0 for rows of their own heights
    virtual int GetColumnCount() const;
    int GetCheckColumnWidth() const;
    int ComputeItemHeight(int index) const override;

    void DrawItem(MDrawer& drawer, const MRect& cell, int index) override;
    virtual void DrawItemContent(MDrawer& drawer, const MRect& area, int index);

private:
    enum class Drag { None, Begun, Moved };

    bool ShowsCheckBox(int index) const { return listOptions.itemChecks && GetItem(index).hasCheckBox; }
    void ChangeCurrent(int index);
    void SettleCurrent();
    void ScrollToCurrent();

    MListRows::Setup GetRowsSetup() const;
    void UpdateRows();

    void OnPress(const MSystemEvent& event);
    bool OnRelease(const MSystemEvent& event);
    void OnWheel(const MSystemEvent& event);
    bool OnKey(const MSystemEvent& event);
    bool OnEnterKey(bool down);
    int FindKeyTarget(MKey key) const;
    int FindBesideCurrent(int direction) const;
    int SkipDisabled(int index, MKey key) const;
    void ClickInMultipleSelection(MInputState input, int index);
    void DragTo(int index);
    void MoveSelectedItems(int delta);
    void EndDrag();

    MOwnedList<MListItem> items;
    int current = 0;
    int anchor = 0; // where a range begins that is selected with Shift
    Drag drag = Drag::None;
};
