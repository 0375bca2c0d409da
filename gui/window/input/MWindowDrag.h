#pragma once

#include "values/geometry/MRect.h"

class MControl;

struct MResizeEdges {
    bool left = false;
    bool right = false;
    bool top = false;
    bool bottom = false;

    bool IsHorizontal() const { return left || right; }
    bool IsVertical() const { return top || bottom; }
    bool IsAny() const { return IsHorizontal() || IsVertical(); }
    bool operator==(const MResizeEdges&) const = default;
};

// Moves and resizes a window with the mouse; the system's windows have no frames that would. Points are in the window.
class MWindowDrag {
public:
    explicit MWindowDrag(MControl& window)
        : window(window)
    {
    }

    MResizeEdges HitTestResizeBorder(MPoint point) const;

    // Starts the resize or the move that a press at this point calls for; false for neither.
    bool Begin(MPoint point);
    void BeginResize(MPoint point, MResizeEdges grabbed);
    void BeginMove(MPoint point);

    bool IsActive() const;
    // Returns false when no drag is active.
    bool DragTo(MPoint point);
    bool EndDrag(MPoint point);
    void Cancel();

private:
    void Grab(MPoint point);
    MRect ComputeResizeRectangle(MPoint moved) const;

    MControl& window;
    bool moving = false;
    MResizeEdges edges;
    MRect start; // the window and the mouse on the screen, when the drag began
    MPoint grab;
};
