#include "gui/lists/MListControl.h"

#include "gui/style/MDrawerUsingStyle.h"

namespace {

constexpr int checkSpacing = 4; // on both sides of a box, at 100 %
constexpr int rowPadding = 2; // above and below an item of its own height

} // namespace

void MListControl::Actualise()
{
    SettleCurrent();
    rows.ForgetHeights();
    UpdateRows();
}

void MListControl::UpdateRows()
{
    ArrangeRows(GetRowsSetup());
    Invalidate();
}

MListRows::Setup MListControl::GetRowsSetup() const
{
    const int columnCount = GetColumnCount();
    const int columnWidth
        = listOptions.computeColumnCount ? listOptions.columnWidth : GetClientRect().width / columnCount;
    return { .area = GetClientRect(),
        .itemCount = GetItemCount(),
        .rowHeight = GetItemHeight(),
        .columnCount = columnCount,
        .columnWidth = std::max(columnWidth, 1) };
}

int MListControl::GetColumnCount() const
{
    const int fitting = GetClientRect().width / std::max(listOptions.columnWidth, 1);
    return std::max(listOptions.computeColumnCount ? fitting : listOptions.columnCount, 1);
}

int MListControl::GetItemHeight() const
{
    if (listOptions.itemHeight == MListOptions::ownHeights)
        return 0;
    const MStyle& style = GetStyle();
    return std::max(
        listOptions.itemHeight ? ScaleY(*listOptions.itemHeight) : style.GetMetric(MLayoutSpace::ListBoxItemHeight), 1);
}

int MListControl::GetCheckColumnWidth() const
{
    return GetStyle().GetMetric(MLayoutSpace::ListBoxItemCheckBoxSize) + 2 * ScaleX(checkSpacing);
}

// Measures at exactly the width that the item is painted in, so that no wrapped line is lost.
int MListControl::ComputeItemHeight(int index) const
{
    const int width
        = rows.GetSetup().columnWidth - 2 * GetContentMargin() - (ShowsCheckBox(index) ? GetCheckColumnWidth() : 0);
    const MContentData content = GetItem(index).GetContent(index == current);
    const MDrawerUsingStyle drawer = CreateDrawer();
    const int height = width > 0 ? content.MeasurePlastic(drawer, width).height : content.MeasureMinimalHeight(drawer);
    const int boxHeight = ShowsCheckBox(index) ? drawer.GetMetric(MLayoutSpace::ListBoxItemCheckBoxSize) : 0;
    return std::max(height, boxHeight) + 2 * ScaleY(rowPadding);
}

int MListControl::FindItemAt(MPoint point) const
{
    const int index = HitTestItem(point);
    return GetClientRect().Contains(point) && GetItemRectangle(index).Contains(point) ? index : -1;
}

MRect MListControl::GetItemCheckRectangle(int index) const
{
    const MRect cell = GetItemRectangle(index);
    if (cell.IsEmpty() || !ShowsCheckBox(index))
        return {};
    const int side = GetStyle().GetMetric(MLayoutSpace::ListBoxItemCheckBoxSize);
    return { cell.left + ScaleX(checkSpacing), cell.top + cell.height / 2 - side / 2, side, side };
}

MSize MListControl::GetContentSize()
{
    // Columns that only came with the width mustn't keep the list from getting narrower again.
    const int columnCount = listOptions.computeColumnCount ? 1 : GetColumnCount();
    return { GetCheckColumnWidth() * columnCount, GetItemHeight() * listOptions.minimalVisibleRows };
}

void MListControl::DrawItem(MDrawer& drawer, const MRect& cell, int index)
{
    const MListItem& item = GetItem(index);
    const MStyle& style = GetStyle();
    style.DrawItemBackground(drawer, cell, GetControlType(),
        { .enabled = item.enabled,
            .selected = listOptions.multiSelect ? item.selected : index == current,
            .highlighted = index == current });

    MRect area = cell;
    if (ShowsCheckBox(index)) {
        style.DrawItemCheckBox(drawer, GetItemCheckRectangle(index), item.GetCheckState());
        area = MRect::FromEdges(cell.left + GetCheckColumnWidth(), cell.top, cell.Right(), cell.Bottom());
    }
    DrawItemContent(drawer, area, index);
}

void MListControl::DrawItemContent(MDrawer& drawer, const MRect& area, int index)
{
    GetItem(index).GetContent(index == current).Paint(drawer, area.Shrunk(GetContentMargin(), 0));
}
