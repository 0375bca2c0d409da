/*
 * Paints values as bars and turns mouse positions back into bars and values. Painting and editing
 * share CountShownBars and the same mapping, in which each bar takes an equal part of the whole
 * axis, so a click meets the bar that is drawn there. The graph stores no values: Edit passes them
 * to setValue, and the next Paint asks getValue again.
 */
#include "gui/graphs/MBarGraph.h"

#include "gui/draw/MClipScope.h"
#include "gui/graphs/MGraphEditor.h"
#include "gui/raster/Blend.h"
#include "gui/window/MWindows.h"

#include <cmath>

double MBarGraph::GetAxisWidth(const MGraphEditor& host)
{
    // A view from 0.25 to 0.75 in an area 400 pixels wide makes the whole axis 800 pixels wide.
    return host.GetGraphArea().width / host.GetView().x.Length();
}

int MBarGraph::CountShownBars(const MGraphEditor& host) const
{
    const int count = getCount && getValue ? getCount() : 0;
    // Testing for a positive count first also avoids a division by zero.
    return count > 0 && GetAxisWidth(host) / count >= 2 ? count : 0;
}

void MBarGraph::Paint(MGraphEditor& host, MDrawer& drawer)
{
    const MRect& area = host.GetGraphArea();
    const MClipScope clip(drawer, area);
    const int count = CountShownBars(host);
    const MGraphTransform transform = host.GetTransform({ .y = range });
    const auto getEdge = [&](int bar) {
        const double distance = (double(bar) / count - host.GetView().x.min) * GetAxisWidth(host);
        // Edges out of view are held one pixel outside the area. This hides the outlines of bars
        // that are cut off, and keeps the cast within the range of int.
        const MGraphRange reach{ -1, area.width + 1.0 };
        return area.left + static_cast<int>(reach.Clamp(distance + MGraphTransform::roundingSlack));
    };
    const auto getRow = [&](double value) {
        return std::clamp(MGraphTransform::Round(transform.ToPixelY(value)), area.top, area.Bottom());
    };

    const MColor barColor = GetColor(drawer);
    const int baseRow = getRow(resetValue);
    for (int bar = 0; bar < count; ++bar) {
        const double value = getValue(bar);
        // NaN and infinite values get a flat bar at the base row.
        const int row = std::isfinite(value) ? getRow(value) : baseRow;
        // A bar ends one pixel before the next one's edge, so rounding leaves neither gaps nor
        // overlaps. When both edges are held at the same limit, the box is empty.
        const MRect box
            = MRect::FromEdges(getEdge(bar), std::min(row, baseRow), getEdge(bar + 1) - 1, std::max(row, baseRow));
        if (box.IsEmpty())
            continue;
        drawer.FillRectangle(box, Faded(barColor, bar % 2 == 0 ? 100 : 80));
        if (enabled)
            drawer.Rectangle(box, barColor);
    }
}

bool MBarGraph::ProcessEvent(MGraphEditor& host, const MSystemEvent& event)
{
    const bool isMove = event.type == MSystemEvent::MouseMove;
    const bool sets = event.type == MSystemEvent::LeftDown || (isMove && host.IsPressed(MMouseButton::Left));
    const bool resets = event.type == MSystemEvent::RightDown || (isMove && host.IsPressed(MMouseButton::Right));
    // Moving with a button held counts like pressing it, so a drag paints across bars. When both
    // buttons are held, the left one wins.
    if ((!sets && !resets) || !setValue || CountShownBars(host) == 0)
        return false;
    // A closing click changes no bar but still counts as handled.
    if (!MWindows::Get().GetSystem().IsClosingClick())
        Edit(host, host.FromWindow(event.position), !sets);
    return true;
}

void MBarGraph::Edit(MGraphEditor& host, MPoint point, bool isReset)
{
    const int count = CountShownBars(host);
    // Reverses the mapping of Paint: with 8 bars in a full view 400 pixels wide, x = 130 gives
    // 0.325 * 8 = 2.6, which is bar 2.
    const double bar = (host.GetView().x.min + (point.x - host.GetGraphArea().left) / GetAxisWidth(host)) * count;
    // Checked before the cast, which would turn -0.3 into bar 0.
    if (bar < 0 || bar >= count)
        return;
    Invalidate();
    setValue(
        static_cast<int>(bar), isReset ? resetValue : range.Clamp(host.GetTransform({ .y = range }).ToValueY(point.y)));
}
