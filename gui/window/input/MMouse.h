#pragma once

#include "gui/window/input/MSystemEvent.h"
#include "gui/window/input/MWheelNotches.h"

#include <functional>

// The mouse state of one window: the hovered controls, the one that has captured the mouse, and the cursor. Points are
// in the window.
class MMouse {
public:
    explicit MMouse(MControl& window)
        : window(window)
    {
    }

    MControl* GetHovered() const { return hovered; } // the innermost one; its ancestors count as hovered too
    // Sends MouseLeave and MouseEnter to the controls that the mouse has left and entered, unless it is captured.
    void UpdateHover(MPoint point);
    // Call it when the mouse has left the window or the window has lost it: a drag ends without a release.
    void Leave();

    MControl* GetCaptured() const { return captured; }
    void SetCapture(MControl& control);
    void ReleaseCapture();
    // Releases the capture, and its holder forgets the buttons that were pressed on it.
    void CancelCapture();

    // Calls what MControl::prepareTakeBack has returned at the press, and ends the drag. False without such a drag.
    bool TakeBackDrag();
    // What was loaded during a drag stays when that is taken back.
    void NoteLoad();

    // True from a capture until its release: see MTopLevel::IsMouseHeld.
    bool IsInGesture() const { return isInGesture; }
    void EndGesture();

    void SetCursorAt(MPoint point);
    void RefreshCursor();

    // Take hover and capture from a control and its descendants. Withdraw, for one being hidden, sends MouseLeave;
    // Forget, for one being destroyed, sends nothing.
    void Withdraw(MControl& control);
    void Forget(const MControl& control);

    MWheelNotches wheel; // reset whenever the hovered control changes

private:
    MControl* FindTarget(MPoint point) const;
    void SetHovered(MControl* target);
    void AbortDrag();
    void Tell(MControl& control, MSystemEvent::Type type);

    MControl& window;
    MControl* hovered = nullptr;
    MControl* captured = nullptr;
    std::function<void()> takeBack; // while a control that prepares it holds the mouse
    bool isInGesture = false;
};
