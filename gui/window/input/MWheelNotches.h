#pragma once

#include "gui/window/input/MSystemEvent.h"

// Adds the small turns of touchpads and fine wheels up to whole notches. The window system does so for all controls.
class MWheelNotches {
public:
    // The notches that this turn completes. What is left over is dropped when the direction changes.
    int Add(int wheelDelta)
    {
        if ((wheelDelta > 0) != (rest > 0))
            rest = 0;
        const int sum = rest + wheelDelta;
        rest = sum % MSystemEvent::wheelNotch;
        return sum / MSystemEvent::wheelNotch;
    }

private:
    int rest = 0;
};
