#pragma once

#include "values/geometry/MRect.h"

#include <functional>
#include <vector>

// Which items of a list are in view, and where. Painting and hit tests both read the cells that it has placed, so they
// can't disagree.
//
// Rows of one height are filled from left to right and scroll by whole rows. Items of their own heights fill column
// after column and scroll one by one; they are measured when they first come into view.
class MListRows {
public:
    struct Setup {
        MRect area = {};
        int itemCount = 0;
        int rowHeight = 0; // 0: each item has its own
        int columnCount = 1;
        int columnWidth = 1;
    };

    // The state for the scroll bar, in scrolling steps.
    struct Scroll {
        int count = 0;
        int position = 0;
        int page = 0;
    };

    explicit MListRows(std::function<int(int index)> measure);

    const Setup& GetSetup() const { return setup; }
    bool HasOwnHeights() const { return setup.rowHeight == 0; }
    // Arrange and ScrollTo adjust firstWanted, so that rows stay whole and no room is left unused at the end.
    void Arrange(const Setup& newSetup, int firstWanted);
    // These drop measured heights; call Arrange afterwards.
    void ForgetHeights() { std::ranges::fill(heights, 0); }
    void ForgetHeight(int index);

    int GetFirstVisible() const { return first; }
    int GetVisibleCount() const { return static_cast<int>(cells.size()); } // including items that are cut off
    int GetFullyVisibleCount() const { return fullyVisible; }
    // How many items one scrolling step covers, which is also the index distance to the item below.
    int GetItemsPerStep() const { return HasOwnHeights() ? 1 : setup.columnCount; }
    Scroll GetScroll() const;

    void ScrollTo(int firstWanted);
    void ScrollIntoView(int index);

    // Empty for an item that isn't in view.
    MRect GetCell(int index) const;
    // The item nearest to a point; rows continue above and below the area. -1 only when there are no items.
    int HitTest(MPoint point) const;

private:
    int GetHeight(int index) const;
    void PlaceRows();
    void PlaceColumns();
    bool Flow(int from);
    int HitTestColumn(int column, int y) const;

    std::function<int(int index)> measure;
    Setup setup;
    mutable std::vector<int> heights; // 0 where it isn't known
    std::vector<MRect> cells; // from the first visible item on
    int first = 0;
    int fullyVisible = 0;
};
