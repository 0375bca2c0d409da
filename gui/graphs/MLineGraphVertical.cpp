/*
 * Draws a line at the value that getValue returns, and passes what the mouse makes of it to
 * setValue; the value itself isn't kept here. ProcessEvent has two states, told apart by
 * isDragging: at rest it only looks for a press near the line, and in a drag it follows the mouse
 * until a release, Escape or another end.
 */
#include "gui/graphs/MLineGraphVertical.h"

#include "gui/draw/MClipScope.h"
#include "gui/graphs/MGraphEditor.h"
#include "gui/raster/Blend.h"

int MLineGraphVertical::GetColumn() const
{
    // A value outside the range puts the line at the nearer end of it.
    return MGraphTransform::Round(GetTransform().ToPixelX(ranges.x.Clamp(getValue())));
}

bool MLineGraphVertical::IsNear(MPoint point) const
{
    const MGraphEditor* editor = GetHost();
    if (!getValue || editor == nullptr)
        return false;
    const int reach = editor->ScaleX(4);
    // The area is widened sideways, so that a line in its first or last column can be grabbed from
    // just outside too.
    return std::abs(point.x - GetColumn()) < reach && editor->GetGraphArea().Shrunk(-reach, 0).Contains(point);
}

void MLineGraphVertical::Paint(MGraphEditor& host, MDrawer& drawer)
{
    if (!getValue)
        return;
    const MRect& area = host.GetGraphArea();
    const MClipScope clip(drawer, area);
    const int width = std::max(1, drawer.ResizeX(1));
    // Centres the line on its column: a width of 3 at column 100 covers 99 to 101.
    const MRect line{ GetColumn() - width / 2, area.top, width, area.height };
    const MColor lineColor = Faded(GetColor(drawer), 120);
    drawer.FillRectangle(line, lineColor);
    if (thick)
        for (const int side : { -width, width })
            drawer.FillRectangle(line.Moved({ side, 0 }), Faded(lineColor, 128));
    if (isDragging)
        host.SetReadout(host.FormatX(getValue()));
}

bool MLineGraphVertical::ProcessEvent(MGraphEditor& host, const MSystemEvent& event)
{
    const MPoint point = host.FromWindow(event.position);
    if (!isDragging) {
        const bool isGrabbed = event.type == MSystemEvent::LeftDown && IsNear(point);
        if (isGrabbed) {
            // IsNear has already made sure that getValue is set.
            valueBeforeDrag = getValue();
            SetDragging(true);
        }
        return isGrabbed;
    }
    // Data loaded during a drag brings a new value, and Escape has to return to that one, not to
    // the one before it.
    if (event.type == MSystemEvent::DataLoaded)
        valueBeforeDrag = getValue();
    const bool isTakenBack = event.type == MSystemEvent::KeyDown && event.key == MKey::Escape;
    if (isTakenBack && setValue)
        setValue(valueBeforeDrag);
    // The release is missed while the line is hidden.
    const bool isMove = event.type == MSystemEvent::MouseMove;
    if (isTakenBack || event.type == MSystemEvent::LeftUp || event.type == MSystemEvent::MouseLeave
        || event.type == MSystemEvent::Hidden || (isMove && !host.IsPressed(MMouseButton::Left))) {
        SetDragging(false);
        return true;
    }
    if (isMove && setValue) {
        Invalidate();
        setValue(ranges.x.Clamp(GetTransform().ToValueX(point.x)));
    }
    return isMove;
}

void MLineGraphVertical::SetDragging(bool dragging)
{
    isDragging = dragging;
    Invalidate();
    if (onDrag)
        onDrag(dragging);
}

std::optional<MStdCursor> MLineGraphVertical::GetCursor(const MGraphEditor&, MPoint point) const
{
    return isDragging || IsNear(point) ? std::optional(MStdCursor::ArrowLeftRight) : std::nullopt;
}
