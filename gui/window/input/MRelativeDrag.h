#pragma once

#include "values/geometry/MPoint.h"

#include <optional>

class MControl;

// A drag in which the way of the mouse counts and its place doesn't, as on a knob. The control hides the pointer
// meanwhile (MStdCursor::Hollow). Points are in the window, as events have them.
//
// Each move is measured from the one before. The pointer is warped only when it nears the edge of the screen: a warp
// loses the movement that is still on its way, and a pen or a remote desktop ignores it.
class MRelativeDrag {
public:
    explicit MRelativeDrag(MControl& control)
        : control(control)
    {
    }

    void Begin(MPoint press);
    // The way since the last call, or since the press.
    MPoint Move(MPoint pointer);
    // On release: the pointer reappears where the drag began, or at a handle that has moved.
    void End() { End(origin); }
    void End(MPoint reappearAt);

private:
    void KeepOffScreenEdge();

    MControl& control;
    MPoint origin, previous;
    std::optional<MPoint> warpedTo; // until a move shows that the pointer goes on from there
};
