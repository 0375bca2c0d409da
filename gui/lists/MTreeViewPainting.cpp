/*
 * Lays out and paints the rows of a tree, and finds the check box or expander under a point.
 * GetItemLeft is the common base: check box, content, connecting lines and hit tests measure from
 * the x it returns, so they move together when it changes. DrawItem paints the background first,
 * then the lines, then check box and content.
 */
#include "gui/lists/MTreeView.h"

#include "gui/draw/MDrawer.h"
#include "gui/style/MStyle.h"

namespace {

// All at 100 %.
constexpr int indent = 14; // for each level
constexpr int lineOffset = 5; // of an item's upright line, in the last indent before it
constexpr int gap = 4; // after its level line, and after its check box
constexpr int expandBoxSize = 9;

} // namespace

int MTreeView::GetItemHeight() const
{
    // A height from the options is scaled here, and the style's metric serves where none is set.
    // The result is at least 1, so a row can't vanish.
    const std::optional<int>& own = treeOptions.itemHeight;
    return std::max(own ? ScaleY(*own) : GetStyle().GetMetric(MLayoutSpace::TreeItemHeight), 1);
}

int MTreeView::GetIndent() const
{
    return ScaleX(indent);
}

// The x at which an item's check box or content begins.
int MTreeView::GetItemLeft(const MTreeItem& item) const
{
    // A shown root pushes the items one indent further in, which leaves room for the expander
    // before the outermost of them.
    const int depth = item.GetLevel() + (treeOptions.showRoot ? 1 : 0);
    return GetClientRect().left + GetContentMargin() + depth * GetIndent();
}

MRect MTreeView::GetCheckBoxRect(int row) const
{
    const MRect cell = GetItemRectangle(row);
    if (cell.IsEmpty() || !ShowsCheckBox(GetItem(row)))
        return {};
    const int side = GetStyle().GetMetric(MLayoutSpace::TreeItemCheckBoxSize);
    // Centred in the row: with a top of 20, a height of 18 and a side of 13 the box begins at 20 +
    // 9 - 6 = 23.
    return { GetItemLeft(GetItem(row)), cell.top + cell.height / 2 - side / 2, side, side };
}

// The check box reacts over the row's whole height, as the expander does.
MTreeItem* MTreeView::HitCheckBox(MPoint point) const
{
    MTreeItem* item = GetItemAtY(point.y);
    const MRect box = GetCheckBoxRect(GetItemRow(item));
    return !box.IsEmpty() && point.x >= box.left && point.x <= box.left + box.width ? item : nullptr;
}

MTreeItem* MTreeView::HitExpandBox(MPoint point) const
{
    MTreeItem* item = GetItemAtY(point.y);
    if (item == nullptr)
        return nullptr;
    const int left = GetItemLeft(*item);
    // The expander's zone is the whole last indent before the item. Its right end is also the
    // first column of a check box, and OnPress settles that by asking HitCheckBox first.
    return point.x >= left - GetIndent() && point.x <= left && !item->IsEmpty() ? item : nullptr;
}

void MTreeView::DrawItem(MDrawer& drawer, const MRect& cell, int row)
{
    const MTreeItem& item = GetItem(row);
    const MStyle& style = GetStyle();
    const bool isCurrent = &item == current;
    // A disabled current item is highlighted but not shown as selected.
    style.DrawItemBackground(drawer, cell, GetControlType(),
        { .enabled = item.enabled, .selected = isCurrent && item.enabled, .highlighted = isCurrent });
    DrawLines(drawer, cell, item);

    int left = GetItemLeft(item);
    if (const MRect box = GetCheckBoxRect(row); !box.IsEmpty()) {
        style.DrawItemCheckBox(drawer, box, item.GetCheckState());
        left = box.Right() + ScaleX(gap);
    }
    const MRect area = MRect::FromEdges(left, cell.top, cell.Right() - GetContentMargin(), cell.Bottom());
    item.GetContent(isCurrent).Paint(drawer, area);
}

void MTreeView::DrawLines(MDrawer& drawer, const MRect& cell, const MTreeItem& item) const
{
    const MStyle& style = GetStyle();
    const int left = GetItemLeft(item);
    // The point where the item's upright and level lines meet. At 100 %, a left of 34 gives x = 34
    // - 14 + 5 = 25.
    const MPoint joint = { left - GetIndent() + ScaleX(lineOffset), (cell.top + cell.Bottom()) / 2 };
    const auto drawLine = [&](MPoint from, MPoint to) {
        // In a low row the space kept clear for the expander can put a line's end before its
        // start; such a line is left out.
        if (to.x < from.x || to.y < from.y)
            return;
        const MPoint aside = from.x == to.x ? MPoint{ 1, 0 } : MPoint{ 0, 1 };
        // Thicker lines are drawn as several thin ones, each a pixel further left or up: a scaled
        // width of 2 takes two passes.
        for (int pass = std::max(ScaleX(1), 1); pass > 0; --pass, from = from - aside, to = to - aside)
            style.DrawTreeLine(drawer, from, to);
    };

    // The lines end before an expander.
    const int side = ScaleX(expandBoxSize);
    // At 100 % this is 9 / 2 + 2 = 6 pixels on either side of the joint.
    const int clear = item.IsEmpty() ? 0 : side / 2 + ScaleX(2);
    if (&item != &GetItem(0))
        drawLine({ joint.x, cell.top }, { joint.x, joint.y - clear });
    // Beginning at least one pixel below the joint keeps the joint itself from being drawn twice.
    if (item.HasNextSibling())
        drawLine({ joint.x, joint.y + std::max(clear, 1) }, { joint.x, cell.Bottom() });
    if (item.IsEmpty()) {
        drawLine({ joint.x + 1, joint.y }, { left - ScaleX(gap), joint.y });
    } else {
        const MRect box = { joint.x - side / 2, joint.y - side / 2, side + 1, side + 1 };
        style.DrawTreeExpander(drawer, box, joint, item.IsOpen());
    }

    // The lines that pass by, on their way to the next siblings of the items above.
    int x = joint.x;
    // Each step up the tree is one indent to the left, so x meets the upright line of that
    // ancestor. An ancestor without a next sibling has no line to continue here.
    for (const MTreeItem* above = item.GetParent(); above != nullptr; above = above->GetParent()) {
        x -= GetIndent();
        if (above->HasNextSibling())
            drawLine({ x, cell.top }, { x, cell.Bottom() });
    }
}
