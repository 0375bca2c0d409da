#include "gui/window/win32/MWin32Window.h"

#include "core/text/MStringList.h"
#include "gui/gdi/win32/SystemBitmaps.h"
#include "gui/window/MControl.h"
#include "gui/window/MTopLevel.h"
#include "gui/window/win32/MWindowSystemMSWindows.h"
#include "gui/window/win32/Win32Values.h"
#include "platform/os/win32/WindowsPath.h"

#include <shellapi.h>
#include <windowsx.h>

namespace {

constexpr std::pair<UINT, MSystemEvent::Type> mouseMessages[] = {
    { WM_MOUSEMOVE, MSystemEvent::MouseMove },
    { WM_MOUSEWHEEL, MSystemEvent::MouseWheel },
    { WM_LBUTTONDOWN, MSystemEvent::LeftDown },
    { WM_RBUTTONDOWN, MSystemEvent::RightDown },
    { WM_MBUTTONDOWN, MSystemEvent::MiddleDown },
    { WM_LBUTTONUP, MSystemEvent::LeftUp },
    { WM_RBUTTONUP, MSystemEvent::RightUp },
    { WM_MBUTTONUP, MSystemEvent::MiddleUp },
    { WM_LBUTTONDBLCLK, MSystemEvent::LeftDoubleClick },
    { WM_RBUTTONDBLCLK, MSystemEvent::RightDoubleClick },
    { WM_MBUTTONDBLCLK, MSystemEvent::MiddleDoubleClick },
};

// Marks a key's message, in a bit of its flags that Windows doesn't use.
constexpr LPARAM handedToHost = 1 << 25;

constexpr UINT regainFocusMessage = WM_USER + 2;

// Under Wine, the desktop is in front while the focus is on its way.
bool IsAnotherProgramInFront()
{
    const HWND front = GetForegroundWindow();
    return front != nullptr && front != GetDesktopWindow() && !IsOfThisProcess(front);
}

MStringList TakeDroppedPaths(HDROP drop)
{
    const std::unique_ptr<std::remove_pointer_t<HDROP>, decltype(&DragFinish)> finished(drop, DragFinish);
    constexpr UINT askForCount = UINT_MAX;
    MStringList paths;
    for (UINT index = 0, count = DragQueryFileW(drop, askForCount, nullptr, 0); index < count; ++index) {
        std::wstring path(DragQueryFileW(drop, index, nullptr, 0), L'\0');
        if (DragQueryFileW(drop, index, path.data(), static_cast<UINT>(path.size() + 1)) == 0)
            break;
        paths.Add(MString(FromWindowsPath(path)));
    }
    return paths;
}

} // namespace

std::optional<LRESULT> MWin32Window::Translate(UINT message, WPARAM wParam, LPARAM lParam)
{
    for (const auto& [mouseMessage, type] : mouseMessages)
        if (message == mouseMessage)
            return OnMouse(type, wParam, lParam);

    switch (message) {
    case WM_KEYDOWN:
    case WM_SYSKEYDOWN:
        return OnKey(MSystemEvent::KeyDown, message, wParam, lParam);
    case WM_KEYUP:
    case WM_SYSKEYUP:
        return OnKey(MSystemEvent::KeyUp, message, wParam, lParam);
    case WM_CHAR:
        return OnKey(MSystemEvent::Character, message, wParam, lParam);
    case WM_SYSCHAR: // the host makes its own of the key that it was handed
        return IsChildWindow(handle) && FindKeyReceiver(wParam) != nullptr ? std::optional<LRESULT>(0) : std::nullopt;
    case WM_GETDLGCODE: // or a host's dialog keeps the keys for itself
        return DLGC_WANTALLKEYS;
    case WM_NCHITTEST:
        return HTCLIENT;
    case WM_ERASEBKGND:
    case WM_SETCURSOR: // the mouse message that follows sets it
        return TRUE;

    case WM_MOUSELEAVE:
        system.OnMouseLeave(control);
        break;
    case WM_CAPTURECHANGED:
        OnCaptureChanged(reinterpret_cast<HWND>(lParam));
        break;
    case WM_SETFOCUS:
        system.OnFocusGained(control);
        break;
    case WM_KILLFOCUS:
        OnFocusLost(reinterpret_cast<HWND>(wParam));
        break;
    case regainFocusMessage:
        if (IsAnotherProgramInFront())
            system.OnFocusLost(control, {});
        else if (IsVisible())
            TakeFocus(); // not Activate, which would begin a new time: a host that insists gets the focus in the end
        break;
    case WM_SIZE:
        OnSize(wParam, lParam);
        break;
    case WM_SIZING:
        LimitSize(*reinterpret_cast<RECT*>(lParam));
        break;
    case WM_MOVING:
        system.OnMouseTaken(control);
        break;
    case WM_PAINT:
        OnPaint();
        break;
    case WM_TIMER:
        system.OnTimer(MControlRef::FromId(wParam));
        break;
    case WM_DROPFILES:
        OnDropFiles(wParam);
        break;
    case WM_CLOSE:
        if (!IsChildWindow(handle)) // only the host closes what it holds
            system.OnCloseRequest(control);
        break;
    case WM_DESTROY: // our own destructor's doesn't come here
        system.OnDestroyedByHost(control);
        break;
    case WM_HELP: // F1 has come as a key, and the host is not to show its own help as well
        break;
    default:
        return std::nullopt;
    }
    return 0;
}

// Under Wine, a window manager answers the closing of a menu or dialog by focusing the host's frame, or the dialog that
// the menu came from. That arrives only after the next window has the focus, which must not take it for a click
// elsewhere and close.
void MWin32Window::OnFocusLost(HWND gainer)
{
    constexpr ULONGLONG settlingTime = 500; // milliseconds
    const MControlRef ownGainer = system.FindControl(gainer);
    const HWND owner = GetWindow(handle, GW_OWNER);
    const bool hasJustAsked = owner != nullptr && GetTickCount64() - askedForFocusAt < settlingTime;
    const bool isUnasked = !ownGainer || (gainer == owner && system.activatedWindow == handle);
    if (hasJustAsked && isUnasked && !system.GetInputState().IsAnyButtonDown())
        PostMessageW(handle, regainFocusMessage, 0, 0);
    else
        system.OnFocusLost(control, ownGainer);
}

LRESULT MWin32Window::OnMouse(MSystemEvent::Type type, WPARAM wParam, LPARAM lParam)
{
    const auto isDown = [&](WPARAM flag) { return (wParam & flag) != 0; };
    MSystemEvent event = { .type = type,
        .position = { GET_X_LPARAM(lParam), GET_Y_LPARAM(lParam) },
        .input = { .left = isDown(MK_LBUTTON),
            .right = isDown(MK_RBUTTON),
            .middle = isDown(MK_MBUTTON),
            .control = isDown(MK_CONTROL),
            .alt = GetAsyncKeyState(VK_MENU) < 0,
            .shift = isDown(MK_SHIFT) } };
    if (type == MSystemEvent::MouseWheel) {
        event.position = event.position - GetRectangle().Position(); // the one message with a point of the screen
        event.wheelDelta = GET_WHEEL_DELTA_WPARAM(wParam);
    }
    return system.OnMouse(control, event);
}

// The host's window, for the keys that nobody uses.
HWND MWin32Window::FindKeyReceiver(WPARAM key, bool isRelease) const
{
    if (IsChildWindow(handle)) { // a host that has subclassed the editor's window has seen the keys already
        const auto own = reinterpret_cast<LONG_PTR>(&MWindowSystemMSWindows::WindowProc);
        return GetWindowLongPtrW(handle, GWLP_WNDPROC) == own ? GetParent(handle) : nullptr;
    }
    // A window beside the editor does as the editor, unless it is modal or waits for a dialog. Space always goes
    // on: it starts playback, without which morphing, for one, can't be heard. So do releases, of which the window
    // system keeps those that aren't the host's.
    const bool isForHost = key == VK_SPACE || isRelease;
    for (const MControl* window = control.Get(); window != nullptr; window = window->GetTopLevel().GetOwner()) {
        const MTopLevel& top = window->GetTopLevel();
        if (!isForHost && (top.IsModalLoopRunning() || top.GetActiveDialog() != nullptr))
            break;
        if (top.IsEmbedded())
            return GetParent(static_cast<HWND>(top.GetSystemWindow()->GetSystemHandle()));
    }
    return nullptr;
}

std::optional<LRESULT> MWin32Window::OnKey(MSystemEvent::Type type, UINT message, WPARAM wParam, LPARAM lParam)
{
    if ((lParam & handedToHost) != 0)
        return 0; // the host passes its keys on to the window that has the focus
    const bool isCharacter = type == MSystemEvent::Character, isRelease = type == MSystemEvent::KeyUp;
    // Touch keyboards, dictation and input methods send a key that means nothing, and then the character.
    const bool meansNothing = !isCharacter && (wParam == VK_PACKET || wParam == VK_PROCESSKEY);
    // Alt+F4 in a window beside the editor is meant for that window, and Alt alone would open the host's menu bar.
    const bool isKept = meansNothing
        || (!IsChildWindow(handle) && (message == WM_SYSKEYDOWN || (message == WM_SYSKEYUP && wParam == VK_MENU)));
    // Look both up first: a handler may destroy this object.
    const HWND receiver = isKept ? nullptr : FindKeyReceiver(wParam, isRelease);
    const bool isAltOfDrag = wParam == VK_MENU && system.capturingWindow != nullptr;
    const bool isRepeated = !isRelease && (HIWORD(lParam) & KF_REPEAT) != 0;
    // The host may play a note with a key, and what has opened meanwhile isn't to fill up with it. A character belongs
    // to the key before it. Under Wine, the one that brings what dead keys make (VK_NONAME) seems held for good.
    if (!isCharacter)
        lastKey = meansNothing || wParam == VK_NONAME ? MKey::None : static_cast<MKey>(wParam);
    const bool isHeldForHost = isRepeated && system.IsHeldForHost(lastKey);
    const bool reachesHost = !isAltOfDrag && (IsChildWindow(handle) || receiver != nullptr);
    const bool isHandled = !isHeldForHost
        && (isCharacter ? system.OnKey(control, type, MKey::None, static_cast<char16_t>(wParam))
                        : system.OnKey(control, type, static_cast<MKey>(wParam), 0, isRepeated, reachesHost));
    if (isHandled && !isRelease)
        return TRUE;
    if (isAltOfDrag) // it would open the host's menu bar, which takes the mouse away
        return 0;
    if (isHandled || receiver == nullptr) // Windows follows Alt by itself
        return std::nullopt;
    // Posted, so that it passes the host's loop, which looks up shortcuts and makes the character again.
    if (!isCharacter)
        PostMessageW(receiver, message, wParam, lParam | handedToHost);
    return 0;
}

void MWin32Window::OnCaptureChanged(HWND gainer)
{
    if (system.capturingWindow != handle || gainer == handle)
        return;
    system.capturingWindow = nullptr;
    system.OnMouseTaken(control);
}

void MWin32Window::OnSize(WPARAM reason, LPARAM lParam)
{
    if (reason == SIZE_RESTORED) {
        system.OnSize(control, { LOWORD(lParam), HIWORD(lParam) });
    } else if (reason == SIZE_MAXIMIZED) {
        ShowWindow(handle, SW_SHOWNORMAL);
        system.OnMaximizeRequest(control);
    }
}

void MWin32Window::LimitSize(RECT& wanted) const
{
    if (const MRect area = FromRECT(wanted); control)
        wanted = ToRECT(MRect::At(area.Position(), control->GetTopLevel().LimitSize(area.Size())));
}

void MWin32Window::OnPaint()
{
    const HWND window = handle;
    PAINTSTRUCT paint = {};
    const HDC screen = BeginPaint(window, &paint);
    if (const MBitmap* picture = screen != nullptr ? system.OnPaint(control) : nullptr)
        CopyToScreen(screen, *picture, FromRECT(paint.rcPaint));
    EndPaint(window, &paint);
}

void MWin32Window::OnDropFiles(WPARAM wParam)
{
    system.OnDropFiles(control, TakeDroppedPaths(reinterpret_cast<HDROP>(wParam)));
}
