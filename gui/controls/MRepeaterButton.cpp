#include "gui/controls/MRepeaterButton.h"

// Pressing comes last in both: it may close the window.

void MRepeaterButton::BeginPress(MPoint point)
{
    interval = initialDelay;
    SetTimer(interval);
    Press(point);
}

void MRepeaterButton::OnTimer()
{
    // Its own presses disable it when they have reached an end.
    if (!TakesMouse()) {
        StopTimer();
        return;
    }
    interval = std::max(interval * 9 / 10, minimalInterval);
    SetTimer(interval);
    Press(ToWindow(GetCursorPosition()));
}
