#pragma once

#include "values/geometry/MPoint.h"

#include <optional>

class MControl;

// A drag in which only the mouse's movement counts, not its position, as on a knob. The control hides the pointer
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
    // Returns the movement since the last call, or since the press.
    MPoint Move(MPoint pointer);
    // On release: the pointer reappears where the drag began, or at a handle that has moved.
    void End() { End(origin); }
    void End(MPoint reappearAt);

private:
    void KeepOffScreenEdge();

    MControl& control;
    MPoint origin, previous;
    std::optional<MPoint> warpedTo; // set from a warp until a move arrives that continues from there
};
