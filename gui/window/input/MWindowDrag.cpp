/*
 * Turns presses and moves of the mouse into new positions and sizes of the window. A press picks a
 * resize or else a move, records the window's rectangle and the grabbed point on the screen, and
 * captures the mouse. Each later step is computed from that record and not from the step before,
 * so a limited size leaves no error behind. A drag counts as active only while the window holds
 * the capture.
 */
#include "gui/window/input/MWindowDrag.h"

#include "gui/style/MStyle.h"
#include "gui/window/MControl.h"
#include "gui/window/MTopLevel.h"

MResizeEdges MWindowDrag::HitTestResizeBorder(MPoint point) const
{
    const MTopLevel& topLevel = window.GetTopLevel();
    const MWindowOptions& options = topLevel.options;
    if (window.IsCollapsed() || options.fixedImage != nullptr || topLevel.IsMaximized())
        return {};

    // Corners are easier to hit than edges.
    const auto [width, height] = window.GetSize();
    const int corner = 4 * options.resizeBorder;
    // With a border of 4, corner is 16: the point (10, 12) gets left and top, while (10, 200) in a
    // window 400 wide and high is tested against 4 and gets nothing.
    const bool nearCorner
        = std::min(point.x, width - point.x) <= corner && std::min(point.y, height - point.y) <= corner;
    const int thickness = nearCorner ? corner : options.resizeBorder;

    // In a host's window the top left corner stays where it is.
    MResizeEdges found;
    found.right = options.resizableX && point.x > width - thickness;
    found.left = options.resizableX && point.x < thickness && !found.right && !topLevel.IsEmbedded();
    found.bottom = options.resizableY && point.y > height - thickness;
    found.top = options.resizableY && point.y < thickness && !found.bottom && !topLevel.IsEmbedded();
    return found.IsAny() && window.FindChildAt(point) == nullptr ? found : MResizeEdges{};
}

bool MWindowDrag::Begin(MPoint point)
{
    if (const MResizeEdges grabbed = HitTestResizeBorder(point); grabbed.IsAny()) {
        BeginResize(point, grabbed);
        return true;
    }
    const MTopLevel& topLevel = window.GetTopLevel();
    if (!topLevel.IsFreelyMovable())
        return false;
    if (topLevel.options.ownsMouseButtons && !window.GetStyle().IsPointInCaption(window.GetLook(), point))
        return false;
    BeginMove(point);
    return true;
}

void MWindowDrag::BeginResize(MPoint point, MResizeEdges grabbed)
{
    moving = false;
    edges = grabbed;
    Grab(point);
}

void MWindowDrag::BeginMove(MPoint point)
{
    moving = true;
    edges = {};
    Grab(point);
}

void MWindowDrag::Grab(MPoint point)
{
    if (window.GetTopLevel().IsMaximized()) {
        Cancel();
        return;
    }
    start = window.GetTopLevel().GetRectangle();
    grab = start.Position() + point;
    window.SetCapture();
}

bool MWindowDrag::IsActive() const
{
    return (moving || edges.IsAny()) && window.HasCapture();
}

bool MWindowDrag::DragTo(MPoint point)
{
    if (!IsActive()) {
        Cancel(); // clears a drag that has lost the mouse
        return false;
    }
    MTopLevel& topLevel = window.GetTopLevel();
    // The point is relative to a window that itself moves, so the present position is added first.
    // Grabbed at (10, 10) with the window at (100, 100), a point of (15, 10) gives (5, 0); once
    // the window is at (105, 100), the resting mouse reads (10, 10) and still gives (5, 0).
    const MPoint moved = topLevel.GetRectangle().Position() + point - grab;
    if (moving)
        topLevel.SetPosition(start.Position() + moved);
    else if (topLevel.IsEmbedded())
        window.SetSize(ComputeResizeRectangle(moved).Size());
    else
        topLevel.SetRectangle(ComputeResizeRectangle(moved));
    return true;
}

bool MWindowDrag::EndDrag(MPoint point)
{
    if (!DragTo(point))
        return false;
    Cancel();
    window.UpdateWindowNow();
    return true;
}

void MWindowDrag::Cancel()
{
    // Must come before the flags are cleared, as IsActive reads them.
    if (IsActive())
        window.GetTopLevel().mouse.CancelCapture();
    moving = false;
    edges = {};
}

// The grabbed edges follow the mouse as far as they may; the opposite ones stay.
MRect MWindowDrag::ComputeResizeRectangle(MPoint moved) const
{
    const MSize growth = { (edges.right - edges.left) * moved.x, (edges.bottom - edges.top) * moved.y };
    const MSize size = window.GetTopLevel().LimitSize(start.Size() + growth);
    // The position follows from the limited size. With the left edge at 100, a width of 300 and a
    // move of -20, the width 320 puts the edge at 80; if the limit is 310, it stops at 90.
    return MRect::At({ edges.left ? start.Right() + 1 - size.width : start.left,
                         edges.top ? start.Bottom() + 1 - size.height : start.top },
        size);
}
