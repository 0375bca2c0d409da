#pragma once

#include "gui/style/StyleNames.h"
#include "gui/window/MControlRef.h"
#include "values/geometry/MRect.h"

struct MCursor;

// One window of a window system: a bare rectangle without frame or background, hidden at first. It tells its system
// what happens to it, under the id of its control. Destroying it drops its messages and timers, and it tells no more.
class MSystemWindow {
public:
    virtual ~MSystemWindow() = default;

    virtual void* GetSystemHandle() const = 0;
    // Into a window of the host, at its top left corner; with null it is free again. Its handle may change.
    virtual void SetSystemParent(void* hostWindow) = 0;
    virtual void SetTitle(const MString& title) = 0;

    // On the screen, also when it is embedded. None of these activates it; a new size is told inside the call.
    virtual MRect GetRectangle() const = 0;
    virtual void SetPosition(MPoint position) = 0;
    virtual void SetSize(MSize size) = 0;
    virtual void SetRectangle(const MRect& rectangle) = 0;

    // Also brings it back when it is minimized, and activates it unless it is embedded.
    virtual void Show() = 0;
    virtual void Hide() = 0;
    virtual bool IsVisible() const = 0;
    virtual void Minimize() = 0;
    virtual bool IsMinimized() const = 0;
    // To the front, with the keyboard; whoever held the mouse loses it.
    virtual void Activate() = 0;

    virtual void InvalidateRectangle(const MRect& area) = 0;
    // Paints what is invalid inside the call.
    virtual void UpdateWindow() = 0;

    virtual void SetCapture(bool captured) = 0;
    // Asks for one OnMouseLeave.
    virtual void TrackMouse() = 0;
    virtual void SetCursor(MStdCursor id, const MCursor& cursor) = 0;
    virtual void SetAcceptsFiles(bool accepts) = 0;

    // One timer for each control; less than 1 stops it.
    virtual void SetTimer(MControlRef control, int milliseconds) = 0;
};
