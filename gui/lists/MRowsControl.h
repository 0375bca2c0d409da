#pragma once

#include "core/events/MOnItemParams.h"
#include "gui/controls/MNotify.h"
#include "gui/lists/MListItem.h"
#include "gui/lists/MListRows.h"
#include "gui/window/MControl.h"

class MScrollBar;

// What lists, trees and menus share: numbered items in rows, and the scroll bar beside them.
class MRowsControl : public MControl {
public:
    // Raises for an index that has no row.
    virtual MListItem& GetItem(int index) const = 0;

    const MListRows& GetRows() const { return rows; }
    MScrollBar& GetScrollBar() const { return scrollBar; }
    int GetFirstVisibleRow() const { return rows.GetFirstVisible(); }
    void SetFirstVisibleRow(int index);
    // Before the control has been laid out, this waits until it is.
    void EnsureVisible(int index);

    MRect GetItemRectangle(int index) const { return rows.GetCell(index); } // empty when it isn't in view
    void RepaintItem(int index) { InvalidateRect(GetItemRectangle(index)); }

    MStretchFlags GetStretchFlags() const override { return MStretchFlags::Both(); }

    // Posted. An event about an item that is deleted before its turn is dropped.
    MEvent<MOnNotifyParams> onSelectionChange;
    MEvent<MOnItemParams<MListItem*>> onItemCheck;
    MEvent<MOnNotifyParams> onScroll;

protected:
    MRowsControl(MControl* parent, MString name, MControlType type);

    void UpdateClientRectangle() override;
    // From a given first item on, or else from the present one.
    void ArrangeRows(const MListRows::Setup& setup, std::optional<int> first = {});
    virtual int ComputeItemHeight(int /*index*/) const { return 1; } // of rows that have their own
    int GetContentMargin() const { return ScaleX(2); }

    void Paint(MDrawer& drawer) override;
    // The drawer is clipped to the cell, and disabled for an item that is.
    virtual void DrawItem(MDrawer& drawer, const MRect& cell, int index) = 0;

    // False when there is no scroll bar to do it.
    bool ScrollByWheel(const MSystemEvent& event);
    void PostSelectionChange(MNotify notify = MNotify::Yes);

    static constexpr const char* clickHint = "<control>Left mouse button</control> selects an item. If you click on a "
                                             "check-box, the item will be checked/unchecked.";

    MListRows rows;

private:
    void AfterScrolling(int firstBefore);
    void UpdateScrollBar();
    void OnScrollBarChange(const MOnNotifyParams&);

    MScrollBar& scrollBar;
    std::optional<int> wantedInView;
};
