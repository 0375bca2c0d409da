#pragma once

#include "gui/window/MWindowSystem.h"
#include "gui/window/win32/MWin32Clipboard.h"
#include "gui/window/win32/MWin32Cursor.h"

#include <map>

class MWin32Window;

// The window system on Windows. It only translates: what becomes of a message is decided in its base class. It lives on
// the messages that the host's loop dispatches, and leaves nothing registered when it goes.
class MWindowSystemMSWindows final : public MWindowSystem {
public:
    MWindowSystemMSWindows();
    ~MWindowSystemMSWindows() override;

    Description GetDescription() const override;
    std::unique_ptr<MSystemWindow> CreateSystemWindow(
        MControlRef window, const MWindowSetup& setup, const MRect& rectangle) override;
    MRect GetWorkArea(std::optional<MPoint> point = {}) const override;
    MPoint GetCursorScreenPosition() const override;
    void SetCursorScreenPosition(MPoint position) override;
    MInputState GetInputState() const override;
    bool IsHeld(MKey key) const override;
    int GetDoubleClickTime() const override { return static_cast<int>(::GetDoubleClickTime()); }
    std::uint32_t GetInputDelay() const override;
    MControl* GetForegroundControl() const override;
    MString GetTitleUnderCursor() const override;
    MClipboard& GetClipboard() override { return clipboard; }
    void SetTicker(int milliseconds) override;
    void DrawFocusFrame(const MRect& frame) override;
    void Quit() override { PostQuitMessage(0); }
    void MoveToThisThread() override;

protected:
    Dispatched DispatchNext(Wait wait) override;
    void ForgetQuit() override;
    void SendForceExecuteEvents() override;

private:
    friend class MWin32Window;

    // A window class for each window system, so that copies of the library in one process don't get each other's
    // messages.
    struct WindowClass {
        explicit WindowClass(const void* owner);
        ~WindowClass();

        const std::wstring name;
    };

    static LRESULT CALLBACK WindowProc(HWND handle, UINT message, WPARAM wParam, LPARAM lParam);
    static std::optional<LRESULT> Handle(HWND handle, UINT message, WPARAM wParam, LPARAM lParam);
    std::optional<LRESULT> Translate(HWND handle, UINT message, WPARAM wParam, LPARAM lParam);

    HWND CreateHandle(DWORD style, DWORD extendedStyle, const MString& title, const MRect& area, HWND parent = nullptr);
    bool IsOwnHandle(HWND handle) const;
    void Abandon(HWND handle) const;
    MWin32Window* FindByHandle(HWND handle) const;
    MControlRef FindControl(HWND handle) const;
    void SetCapturingWindow(HWND handle);
    void ShowCursor(MStdCursor id, const MCursor& cursor);

    const WindowClass windowClass{ this };
    std::atomic<HWND> messageWindow = nullptr; // a hidden window that receives the wake-ups and ticks
    int tickerInterval = 0;
    HWND capturingWindow = nullptr; // the capture that we asked for; any other change came from outside
    HWND activatedWindow = nullptr; // the last one for which we asked for the focus; it is only compared
    std::vector<MWin32Window*> windows;
    std::map<MStdCursor, std::unique_ptr<MWin32Cursor>> cursors;
    MWin32Clipboard clipboard{ messageWindow };
};
