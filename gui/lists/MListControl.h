#pragma once

#include "core/events/MOnItemParams.h"
#include "gui/controls/MNotify.h"
#include "gui/lists/MListItem.h"
#include "gui/lists/MListOptions.h"
#include "gui/lists/MListRows.h"
#include "gui/window/MControl.h"

class MScrollBar;

// All that a list box does, for items of any kind; MListBoxT gives them their type. It owns its items. Operations on an
// index outside the list do nothing, where nothing else is said.
class MListControl : public MControl {
public:
    ~MListControl() override;

    // ---- Items, selection and checks (MListControl.cpp)

    int GetItemCount() const { return static_cast<int>(items.size()); }
    bool IsValidIndex(int index) const { return index >= 0 && index < GetItemCount(); }
    MListItem& GetItem(int index) const; // raises outside the list
    int FindItem(const MListItem* item) const; // -1 when it isn't in the list
    int FindItemByText(const MString& text) const; // whatever its case and accents
    // The current index stays, as far as the list still reaches.
    void RemoveItem(int index);
    void ClearItems();

    // The row that the keys act on; without multiple selection it is the selection. 0 in an empty list.
    int GetCurrent() const { return current; }
    void SetCurrent(int index, MNotify notify = MNotify::No);

    // For lists with multiple selection.
    int GetFirstSelected() const; // -1 when there is none
    void SelectItem(int index, bool selected, MNotify notify = MNotify::No);
    void SetAllSelected(bool selected, MNotify notify = MNotify::No);

    void SetItemCheck(int index, MCheckBoxState state, MNotify notify = MNotify::No);
    void SetSelectedItemsCheck(MCheckBoxState state, MNotify notify = MNotify::No);
    // An item that is part of a multiple selection takes the others with it.
    void ToggleItemCheck(int index, MNotify notify = MNotify::No);

    // ---- Rows and their painting (MListControlView.cpp)

    // After items or options have changed.
    void Actualise() override;
    const MListRows& GetRows() const { return rows; }
    MScrollBar& GetScrollBar() const { return scrollBar; }
    int GetFirstVisibleRow() const { return rows.GetFirstVisible(); }
    void SetFirstVisibleRow(int index);
    // Before the list has been laid out, this waits until it is.
    void EnsureVisible(int index);

    int HitTestItem(MPoint point) const { return rows.HitTest(point); }
    MRect GetItemRectangle(int index) const { return rows.GetCell(index); }
    MRect GetItemCheckRectangle(int index) const; // empty when it shows no box
    void RepaintItem(int index) { InvalidateRect(GetItemRectangle(index)); }

    MSize GetContentSize() override;
    MStretchFlags GetStretchFlags() const override { return MStretchFlags::Both(); }

    // ---- Input (MListControlInput.cpp)

    MStdCursor GetCursor(MPoint point) const override;

    // ---- State, description and help (MListControlState.cpp). State files know items by their texts.

    bool SaveState(MXMLElement& element) const override;
    void LoadState(const MXMLElement& element) override;
    void LoadFromXml(const MXMLElement& element) override;
    bool HasOwnHelp() const override { return true; }
    void WriteHelp(MXMLElement& help) const override;

    MListOptions listOptions;

    // All are posted.
    MEvent<MOnNotifyParams> onSelectionChange;
    MEvent<MOnItemParams<MListItem*>> onItemCheck; // dropped when the item is deleted before its turn
    MEvent<MOnNotifyParams> onScroll;
    MEvent<MOnNotifyParams> onItemMove; // after each step of a drag
    MEvent<MOnNotifyParams> onItemMoveEnd;
    MEvent<MOnNotifyParams> onEnter; // without a handler the key goes to the window's default button

protected:
    MListControl(MControl* parent, MString name);

    void AppendItem(std::unique_ptr<MListItem> item);

    bool OnEvent(const MSystemEvent& event) override;
    // The rules of selection, for a press, a release, a key or the wheel that has led to an item.
    virtual void ClickItem(const MSystemEvent& event, int index);

    void UpdateClientRectangle() override;
    virtual int GetItemHeight() const; // pixels; 0 for rows of their own heights
    virtual int GetColumnCount() const;
    int GetCheckColumnWidth() const;
    int GetContentMargin() const { return ScaleX(2); }

    void Paint(MDrawer& drawer) override;
    virtual void DrawItem(MDrawer& drawer, const MRect& cell, int index);
    virtual void DrawItemContent(MDrawer& drawer, const MRect& area, int index);

private:
    enum class Drag { None, Begun, Moved };

    bool ShowsCheckBox(int index) const { return listOptions.itemChecks && GetItem(index).hasCheckBox; }
    void ChangeCurrent(int index);
    void SettleCurrent();
    void PostSelectionChange(MNotify notify = MNotify::Yes);

    void UpdateRows();
    void AfterScrolling(int firstBefore);
    void UpdateScrollBar();
    void OnScrollBarChange(const MOnNotifyParams&);
    int ComputeItemHeight(int index) const;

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
    void MoveItem(int from, int to);
    void EndDrag();

    std::vector<std::unique_ptr<MListItem>> items;
    MListRows rows;
    MScrollBar& scrollBar;
    int current = 0;
    int anchor = 0; // where a range begins that is selected with Shift
    std::optional<int> wantedInView;
    Drag drag = Drag::None;
};
