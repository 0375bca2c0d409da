#include "gui/controls/MRepeaterButton.h"

// Here and in OnTimer, Press comes last: it may close the window.

void MRepeaterButton::BeginPress(MPoint point)
{
    interval = initialDelay;
    SetTimer(interval);
    Press(point);
}

void MRepeaterButton::OnTimer()
{
    // The button's own presses may disable it, when they have reached the end of a range.
    if (!TakesMouse()) {
        StopTimer();
        return;
    }
    interval = std::max(interval * 9 / 10, minimalInterval);
    SetTimer(interval);
    Press(ToWindow(GetCursorPosition()));
}
