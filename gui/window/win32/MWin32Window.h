#pragma once

#include "gui/raster/MAlphaMask.h"
#include "gui/window/MSystemWindow.h"
#include "gui/window/MWindowSetup.h"
#include "gui/window/input/MSystemEvent.h"
#include "platform/os/win32/WindowsHeader.h"

#include <map>
#include <optional>

class MWindowSystemMSWindows;

// A Win32 window that is all client area.
class MWin32Window final : public MSystemWindow {
public:
    MWin32Window(
        MWindowSystemMSWindows& system, MControlRef control, const MWindowSetup& setup, const MRect& rectangle);
    ~MWin32Window() override;

    // ---- Operations (MWin32Window.cpp)

    MControlRef GetControl() const { return control; }
    void* GetSystemHandle() const override { return handle; }
    void SetSystemParent(void* hostWindow) override;
    void SetTitle(const MString& title) override;

    MRect GetRectangle() const override;
    void SetPosition(MPoint position) override;
    void SetSize(MSize size) override;
    void SetRectangle(const MRect& rectangle) override;
    void SetRegion(const MAlphaMask& shape) override;

    void Show() override;
    void Hide() override;
    bool IsVisible() const override;
    void Minimize() override;
    bool IsMinimized() const override;
    void Activate() override;

    void InvalidateRectangle(const MRect& area) override;
    void UpdateWindow() override;

    void SetCapture(bool captured) override;
    void TrackMouse() override;
    void SetCursor(MStdCursor id, const MCursor& cursor) override;
    void SetAcceptsFiles(bool accepts) override;
    void SetTimer(MControlRef target, int milliseconds) override;

    // Creates a new HWND on the calling thread. It is hidden, and a child of hostWindow if that is given.
    void CreateAnew(HWND hostWindow = nullptr);

    // ---- Messages (MWin32WindowMessages.cpp)

    // Handles a message; returns nothing to leave it to Windows. This object and its system may be gone afterwards.
    std::optional<LRESULT> Translate(UINT message, WPARAM wParam, LPARAM lParam);

private:
    void ApplyRegion();
    void ChooseLayer();
    void Place(const MRect& rectangle, UINT kept);
    void TakeFocus();

    LRESULT OnMouse(MSystemEvent::Type type, WPARAM wParam, LPARAM lParam);
    std::optional<LRESULT> OnKey(MSystemEvent::Type type, UINT message, WPARAM wParam, LPARAM lParam);
    HWND FindKeyReceiver(WPARAM key, bool isRelease = false) const;
    void OnFocusLost(HWND gainer);
    void OnCaptureChanged(HWND gainer);
    void OnSize(WPARAM reason, LPARAM lParam);
    void LimitSize(RECT& wanted) const;
    void OnPaint();
    void OnDropFiles(WPARAM wParam);

    MWindowSystemMSWindows& system;
    const MControlRef control;
    const DWORD extendedStyle;
    const HWND freeParent; // while no host's window holds this one
    const bool isPopup; // closes when the user turns elsewhere
    HWND handle;
    MAlphaMask region; // kept because a new handle needs it again
    ULONGLONG askedForFocusAt = 0; // milliseconds
    MKey lastKey = MKey::None;
    std::map<MControlRef::Id, int> timers; // the interval of each control's timer
};
