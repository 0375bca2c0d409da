#pragma once

#include "gui/window/input/MSystemEvent.h"

// Adds the small turns of touchpads and fine wheels up to whole notches. The window system does so for all controls.
class MWheelNotches {
public:
    // Adds a turn and returns how many notches it completes. The remainder is dropped when the direction changes.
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
