#pragma once

#include "gui/window/input/MSystemEvent.h"
#include "gui/window/input/MWheelNotches.h"

// What the mouse has to do with the controls of one window: which ones it is over, which one holds it, and its cursor.
// Points are in the window.
class MMouse {
public:
    explicit MMouse(MControl& window)
        : window(window)
    {
    }

    MControl* GetHovered() const { return hovered; } // the innermost; all above it count as hovered too
    // Tells the controls that the mouse leaves and enters. Not while one holds it.
    void UpdateHover(MPoint point);
    // The mouse has left the window, or the window has lost it: a drag ends without a release.
    void Leave();

    MControl* GetCaptured() const { return captured; }
    void SetCapture(MControl& control);
    void ReleaseCapture();
    // Releases the capture, and its holder forgets the buttons that were pressed on it.
    void CancelCapture();

    // From the capture to its release, or to an Escape before that: see MTopLevel::IsMouseHeld.
    bool IsInGesture() const { return isInGesture; }
    void EndGesture();

    void SetCursorAt(MPoint point);
    void RefreshCursor();

    // The mouse leaves a control that is being hidden, with all that is in it. One that is destroyed isn't told.
    void Withdraw(MControl& control);
    void Forget(const MControl& control);

    MWheelNotches wheel; // starts anew over each control

private:
    MControl* FindTarget(MPoint point) const;
    void SetHovered(MControl* target);
    void AbortDrag();
    void Tell(MControl& control, MSystemEvent::Type type);

    MControl& window;
    MControl* hovered = nullptr;
    MControl* captured = nullptr;
    bool isInGesture = false;
};
