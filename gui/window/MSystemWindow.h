#pragma once

#include "gui/style/StyleNames.h"
#include "gui/window/MControlRef.h"
#include "values/geometry/MRect.h"

class MAlphaMask;
struct MCursor;

// One window of a window system: a bare rectangle without frame or background, hidden at first. It reports its messages
// to the window system under the id of its control. Destroying it drops its pending messages and timers.
class MSystemWindow {
public:
    virtual ~MSystemWindow() = default;

    virtual void* GetSystemHandle() const = 0;
    // Embeds the window in a host's window, at its top left corner; null makes it free again. Its handle may change.
    virtual void SetSystemParent(void* hostWindow) = 0;
    virtual void SetTitle(const MString& title) = 0;
    // Kept free for a platform that has more to say about a window. None does so far.
    virtual int ReservedQuery() const { return 0; }

    // Screen coordinates, also for an embedded window. None of these activates it; a new size is reported during the
    // call.
    virtual MRect GetRectangle() const = 0;
    virtual void SetPosition(MPoint position) = 0;
    virtual void SetSize(MSize size) = 0;
    virtual void SetRectangle(const MRect& rectangle) = 0;

    // Confines the window, on the screen and for the mouse, to the pixels that the mask covers at least this much. An
    // empty mask makes it a rectangle again.
    static constexpr std::uint8_t minimalRegionCoverage = 100;
    virtual void SetRegion(const MAlphaMask& shape) = 0;
    // Called when the window's controls have been laid out anew, before they are painted.
    virtual void WindowArranged() { }

    // Show also restores a minimized window, and activates the window unless it is embedded.
    virtual void Show() = 0;
    virtual void Hide() = 0;
    virtual bool IsVisible() const = 0;
    virtual void Minimize() = 0;
    virtual bool IsMinimized() const = 0;
    // Brings the window to the front and gives it the keyboard. Any mouse capture ends.
    virtual void Activate() = 0;

    virtual void InvalidateRectangle(const MRect& area) = 0;
    // Paints the invalid area before it returns.
    virtual void UpdateWindow() = 0;

    virtual void SetCapture(bool captured) = 0;
    // Asks for one OnMouseLeave when the mouse next leaves the window.
    virtual void TrackMouse() = 0;
    virtual void SetCursor(MStdCursor id, const MCursor& cursor) = 0;
    virtual void SetAcceptsFiles(bool accepts) = 0;

    // Starts a control's timer, of which it has one; an interval below 1 stops it.
    virtual void SetTimer(MControlRef control, int milliseconds) = 0;
};
