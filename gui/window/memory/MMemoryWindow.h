#pragma once

#include "gui/raster/MAlphaMask.h"
#include "gui/raster/MBitmap.h"
#include "gui/window/MSystemWindow.h"

class MMemoryWindowSystem;

// A window of MMemoryWindowSystem. One without a control stands for another program's window, such as the host's.
class MMemoryWindow : public MSystemWindow {
public:
    MMemoryWindow(MMemoryWindowSystem& system, MControlRef control, MString title, const MRect& rectangle);
    ~MMemoryWindow() override;

    void* GetSystemHandle() const override { return const_cast<MMemoryWindow*>(this); }
    void SetSystemParent(void* hostWindow) override;
    void SetTitle(const MString& newTitle) override { title = newTitle; }
    const MString& GetTitle() const { return title; }

    MRect GetRectangle() const override;
    void SetPosition(MPoint position) override { SetRectangle(MRect::At(position, rectangle.Size())); }
    void SetSize(MSize size) override { SetRectangle(MRect::At(rectangle.Position(), size)); }
    void SetRectangle(const MRect& newRectangle) override;
    void SetRegion(const MAlphaMask& shape) override { region = shape; }

    void Show() override;
    void Hide() override;
    bool IsVisible() const override { return visible && (host == nullptr || host->IsVisible()); }
    void Minimize() override;
    bool IsMinimized() const override { return minimized; }
    void Activate() override;

    void InvalidateRectangle(const MRect& area) override;
    void UpdateWindow() override;
    // The window's pixels as a screen would show them: only invalidated areas are ever updated.
    const MBitmap& GetPixels() const { return pixels; }

    void SetCapture(bool captured) override;
    void TrackMouse() override { tracksMouse = true; }
    void SetCursor(MStdCursor id, const MCursor&) override;
    void SetAcceptsFiles(bool accepts) override { acceptsFiles = accepts; }
    void SetTimer(MControlRef target, int milliseconds) override;

private:
    friend class MMemoryWindowSystem;

    bool IsOnScreen() const { return IsVisible() && !minimized; }
    bool NeedsPainting() const { return control && IsOnScreen() && !invalid.IsEmpty(); }
    MRect GetSeenRectangle() const; // the part that its host's window doesn't clip
    bool Covers(MPoint onScreen) const;

    MMemoryWindowSystem& system;
    const MControlRef control;
    MString title;
    MRect rectangle; // relative to its host's window, when it has one
    MAlphaMask region;
    MMemoryWindow* host = nullptr;
    bool visible = false;
    bool minimized = false;
    bool tracksMouse = false;
    bool acceptsFiles = false;
    MRect invalid;
    MBitmap pixels;
};
