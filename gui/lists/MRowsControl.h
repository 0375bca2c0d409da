#pragma once

#include "core/events/MOnItemParams.h"
#include "gui/controls/MNotify.h"
#include "gui/lists/MListItem.h"
#include "gui/lists/MListRows.h"
#include "gui/window/MControl.h"

class MScrollBar;

// The base of lists, trees and menus: numbered items in rows, and the scroll bar beside them.
class MRowsControl : public MControl {
public:
    // Raises for an index that has no row.
    virtual MListItem& GetItem(int index) const = 0;

    const MListRows& GetRows() const { return rows; }
    MScrollBar& GetScrollBar() const { return scrollBar; }
    int GetFirstVisibleRow() const { return rows.GetFirstVisible(); }
    void SetFirstVisibleRow(int index);
    // Scrolls an item into view. If the control isn't laid out yet, that happens once it is.
    void EnsureVisible(int index);

    MRect GetItemRectangle(int index) const { return rows.GetCell(index); } // empty when it isn't in view
    void RepaintItem(int index) { InvalidateRect(GetItemRectangle(index)); }

    MStretchFlags GetStretchFlags() const override { return MStretchFlags::Both(); }

    // These events are posted. One about an item that is deleted before delivery is dropped.
    MEvent<MOnNotifyParams> onSelectionChange;
    MEvent<MOnItemParams<MListItem*>> onItemCheck;
    MEvent<MOnNotifyParams> onScroll;

protected:
    MRowsControl(MControl* parent, MString name, MControlType type);

    void UpdateClientRectangle() override;
    // Lays the rows out, starting at the item `first`, or else at the current first one. Repaints none.
    void ArrangeRows(const MListRows::Setup& setup, std::optional<int> first = {});
    virtual int ComputeItemHeight(int /*index*/) const { return 1; } // for rows with their own heights
    int GetContentMargin() const { return ScaleX(2); }

    // Uses the keys that the host must not get though they do nothing here.
    bool OnEvent(const MSystemEvent& event) override;

    void Paint(MDrawer& drawer) override;
    // Draws one row. The drawer is clipped to the cell, and in the disabled state for a disabled item.
    virtual void DrawItem(MDrawer& drawer, const MRect& cell, int index) = 0;

    // Scrolls for a wheel event; false when no scroll bar is shown.
    bool ScrollByWheel(const MSystemEvent& event);
    void PostSelectionChange(MNotify notify = MNotify::Yes);

    static constexpr const char* clickHint = "<control>Left mouse button</control> selects an item. If you click on a "
                                             "check-box, the item will be checked/unchecked.";

    MListRows rows;

private:
    static bool IsTyping(const MSystemEvent& event);
    void AfterScrolling(int firstBefore);
    void UpdateScrollBar();
    void OnScrollBarChange(const MOnNotifyParams&);

    MScrollBar& scrollBar;
    std::optional<int> wantedInView;
};
