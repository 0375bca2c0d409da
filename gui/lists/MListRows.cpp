/*
 * Works out which items a scrolled list shows and gives each a cell. Arrange and ScrollTo lead to
 * PlaceRows for a common row height or to PlaceColumns for measured ones, and these settle first,
 * fullyVisible and cells together. The queries read that result, so Arrange has to run after a
 * change of the setup.
 */
#include "gui/lists/MListRows.h"

MListRows::MListRows(std::function<int(int index)> measure)
    : measure(std::move(measure))
{
}

void MListRows::Arrange(const Setup& newSetup, int firstWanted)
{
    if (newSetup.columnWidth != setup.columnWidth)
        ForgetHeights();
    setup = newSetup;
    heights.resize(HasOwnHeights() ? setup.itemCount : 0);
    ScrollTo(firstWanted);
}

void MListRows::ForgetHeight(int index)
{
    if (index >= 0 && index < std::ssize(heights))
        heights[index] = 0;
}

int MListRows::GetHeight(int index) const
{
    // At least 1, because 0 stands for unknown, and Flow takes used > 0 as the sign of a column
    // already begun.
    if (heights[index] == 0)
        heights[index] = std::max(measure(index), 1);
    return heights[index];
}

MListRows::Scroll MListRows::GetScroll() const
{
    const int step = GetItemsPerStep();
    return { (setup.itemCount + step - 1) / step, first / step, std::max(fullyVisible / step, 1) };
}

void MListRows::ScrollTo(int firstWanted)
{
    // Not std::clamp: without items the upper bound is -1, and this order then gives 0.
    first = std::max(std::min(firstWanted, setup.itemCount - 1), 0);
    cells.clear();
    fullyVisible = 0;
    if (setup.area.IsEmpty() || setup.itemCount == 0)
        return;
    if (HasOwnHeights())
        PlaceColumns();
    else
        PlaceRows();
}

void MListRows::PlaceRows()
{
    const auto& [area, itemCount, rowHeight, columnCount, columnWidth] = setup;
    // GetScroll reads this, so it is set first. With a height of 100, rows of 30 and 2 columns it
    // is 6; 11 items make 6 rows, so first is at most (6 - 3) * 2 = 6.
    fullyVisible = area.height / rowHeight * columnCount;
    const Scroll scroll = GetScroll();
    first = std::max(std::min(scroll.position, scroll.count - scroll.page), 0) * columnCount;

    for (int place = 0; first + place < itemCount && place / columnCount * rowHeight < area.height; ++place)
        cells.push_back({ area.left + place % columnCount * columnWidth, area.top + place / columnCount * rowHeight,
            columnWidth, rowHeight });
}

void MListRows::PlaceColumns()
{
    if (!Flow(first))
        return;
    // Everything from first on fits, so earlier items may use the rest. A failed attempt leaves
    // its own cells, hence the final Flow.
    while (first > 0 && Flow(first - 1))
        --first;
    Flow(first);
}

// Places the items from index `from` on. True when all of them are fully visible.
bool MListRows::Flow(int from)
{
    const MRect& area = setup.area;
    cells.clear();
    int column = 0;
    int used = 0;
    for (int index = from; index < setup.itemCount; ++index) {
        const int height = GetHeight(index);
        // In an area 100 high with 2 columns, heights of 40, 40, 40 and 80 put the third item on
        // top of the second column, as 80 + 40 exceeds 100. The fourth would end at 120 with no
        // column left, so fullyVisible becomes 3.
        if (used > 0 && used + height > area.height && column + 1 < setup.columnCount) {
            ++column;
            used = 0;
        }
        // The first one counts as whole even if it is higher than the area, or it could never be scrolled to.
        const bool isCutOff = used > 0 && used + height > area.height;
        if (used < area.height)
            cells.push_back({ area.left + column * setup.columnWidth, area.top + used, setup.columnWidth, height });
        if (isCutOff) {
            fullyVisible = index - from;
            return false;
        }
        used += height;
    }
    fullyVisible = GetVisibleCount();
    return true;
}

void MListRows::ScrollIntoView(int index)
{
    index = std::max(std::min(index, setup.itemCount - 1), 0);
    if (index < first || fullyVisible == 0)
        return ScrollTo(index);
    if (index < first + fullyVisible)
        return;
    // The item lands in the last whole row: with 2 columns and 6 fully visible, index 13 asks for
    // 9, which PlaceRows rounds down to 8.
    if (!HasOwnHeights())
        return ScrollTo(index - fullyVisible + setup.columnCount);

    // Backwards from the item, so that those on the way to it are never measured.
    int from = index;
    for (; from > first; --from) {
        // Flow serves as a trial and overwrites cells and fullyVisible, so ScrollTo must follow.
        // from ends as the earliest start that shows the item whole.
        Flow(from - 1);
        if (index >= from - 1 + fullyVisible)
            break;
    }
    ScrollTo(from);
}

MRect MListRows::GetCell(int index) const
{
    return index >= first && index - first < GetVisibleCount() ? cells[index - first] : MRect{};
}

int MListRows::HitTest(MPoint point) const
{
    if (cells.empty())
        return setup.itemCount > 0 ? first : -1;
    const MRect& area = setup.area;
    const int column = std::clamp((point.x - area.left) / setup.columnWidth, 0, setup.columnCount - 1);
    const int rowHeight = cells.front().height;

    int index;
    if (!HasOwnHeights())
        index = first + (point.y - area.top) / rowHeight * setup.columnCount + column;
    else if (point.y < area.top)
        index = first + (point.y - area.top) / rowHeight;
    else if (point.y > area.Bottom())
        index = first + GetVisibleCount() + (point.y - area.Bottom()) / rowHeight;
    else
        index = HitTestColumn(column, point.y);
    return std::clamp(index, 0, setup.itemCount - 1);
}

// The last cell that begins before the point, as the columns are read.
int MListRows::HitTestColumn(int column, int y) const
{
    const int left = setup.area.left + column * setup.columnWidth;
    const auto isBefore = [&](const MRect& cell) { return cell.left < left || (cell.left == left && cell.top <= y); };
    return first + static_cast<int>(std::ranges::count_if(cells, isBefore)) - 1;
}
