#include "gui/window/input/MRelativeDrag.h"

#include "gui/window/MTopLevel.h"
#include "gui/window/MWindows.h"

#include <cstdlib>

namespace {

// More than a quick hand travels between two moves.
constexpr int screenEdgeMargin = 64;

int CountPixelsBetween(MPoint a, MPoint b)
{
    return std::abs(a.x - b.x) + std::abs(a.y - b.y);
}

} // namespace

void MRelativeDrag::Begin(MPoint press)
{
    origin = previous = press;
    warpedTo.reset();
}

MPoint MRelativeDrag::Move(MPoint pointer)
{
    if (pointer == warpedTo)
        return {}; // the warp itself is reported as a move
    // Moves from before the warp, and those of a pen, still lie near the previous point.
    if (warpedTo && CountPixelsBetween(pointer, *warpedTo) < CountPixelsBetween(pointer, previous))
        previous = *std::exchange(warpedTo, std::nullopt);
    const MPoint delta = pointer - std::exchange(previous, pointer);
    if (!warpedTo && delta != MPoint())
        KeepOffScreenEdge();
    return delta;
}

void MRelativeDrag::KeepOffScreenEdge()
{
    const MPoint corner = control.GetTopLevel().GetRectangle().Position();
    const MRect screen = MWindows::Get().GetSystem().GetWorkArea(corner + previous).Moved(-corner);
    const MRect safe = { screen.left + screenEdgeMargin, screen.top + screenEdgeMargin,
        screen.width - 2 * screenEdgeMargin, screen.height - 2 * screenEdgeMargin };
    if (safe.Contains(previous))
        return;
    // Into the window where that has room: after a warp, Wine no longer reports a release that happens outside it.
    const MRect inWindow = safe.Intersected(MRect::OfSize(control.GetWindow().GetSize()));
    const MPoint target
        = std::min(inWindow.width, inWindow.height) >= 4 * screenEdgeMargin ? inWindow.Center() : screen.Center();
    if (control.SetCursorPosition(control.FromWindow(target)))
        warpedTo = target;
}

void MRelativeDrag::End(MPoint reappearAt)
{
    if (previous != reappearAt || warpedTo)
        control.SetCursorPosition(control.FromWindow(reappearAt));
    Begin(reappearAt);
}
