#include "gui/window/win32/MWin32Window.h"

#include "core/MException.h"
#include "gui/gdi/win32/MWin32Region.h"
#include "gui/window/MControl.h"
#include "gui/window/MTopLevel.h"
#include "gui/window/win32/MWindowSystemMSWindows.h"
#include "gui/window/win32/Win32Values.h"

#include <shellapi.h>

namespace {

constexpr DWORD freeStyle = WS_POPUP | WS_CLIPSIBLINGS | WS_CLIPCHILDREN | WS_SYSMENU | WS_MINIMIZEBOX | WS_MAXIMIZEBOX;
constexpr DWORD embeddedStyle = WS_CHILD | WS_CLIPSIBLINGS | WS_CLIPCHILDREN;

// An owned window never lies behind its owner. It is also destroyed with it, so it has one only while it is shown.
void SetOwnerHandle(HWND window, HWND owner)
{
    if (!IsChildWindow(window))
        SetWindowLongPtrW(window, GWLP_HWNDPARENT, reinterpret_cast<LONG_PTR>(owner));
}

bool IsTopmost(HWND window)
{
    return (GetWindowLongW(window, GWL_EXSTYLE) & WS_EX_TOPMOST) != 0;
}

} // namespace

MWin32Window::MWin32Window(
    MWindowSystemMSWindows& system, MControlRef control, const MWindowSetup& setup, const MRect& rectangle)
    : system(system)
    , control(control)
    , extendedStyle(WS_EX_TOPMOST | (setup.inTaskBar ? WS_EX_APPWINDOW : WS_EX_TOOLWINDOW))
    // Hosts have editors made on threads that never look for messages, and programs that send one to all windows on the
    // desktop would wait for them.
    , freeParent(setup.isAlwaysEmbedded ? HWND_MESSAGE : nullptr)
    , isPopup(setup.closeOnDeactivate)
{
    system.windows.reserve(system.windows.size() + 1);
    handle = system.CreateHandle(freeStyle, extendedStyle, setup.title, rectangle, freeParent);
    system.windows.push_back(this);
}

MWin32Window::~MWin32Window()
{
    std::erase(system.windows, this);
    DestroyWindow(handle);
}

void MWin32Window::CreateAnew(HWND hostWindow)
{
    const MString& title = control->GetCaption();
    handle = hostWindow != nullptr
        ? system.CreateHandle(embeddedStyle, 0, title, MRect::OfSize(control->GetSize()), hostWindow)
        : system.CreateHandle(freeStyle, extendedStyle, title, control->GetRectangleInParent(), freeParent);
    for (const auto& [id, interval] : timers)
        ::SetTimer(handle, id, interval, nullptr);
    if (!region.IsEmpty())
        ApplyRegion();
}

void MWin32Window::SetSystemParent(void* hostWindow)
{
    if (hostWindow != nullptr && !IsWindow(static_cast<HWND>(hostWindow)))
        throw MException("The host's window is gone.");
    // Each opening gets a new HWND. Hosts subclass the child that they find after opening, and one that meets its own
    // hook from the last time calls it without end.
    const HWND old = std::exchange(handle, nullptr);
    bool wasShown = false;
    if (system.IsOwnHandle(old)) { // a host that destroys its window before it closes the editor takes ours along
        wasShown = (GetWindowLongW(old, GWL_STYLE) & WS_VISIBLE) != 0;
        DestroyWindow(old);
    }
    CreateAnew(static_cast<HWND>(hostWindow));
    if (wasShown)
        ShowWindow(handle, SW_SHOWNA);
}

void MWin32Window::SetTitle(const MString& title)
{
    SetWindowTextW(handle, ToWide(title).c_str());
}

MRect MWin32Window::GetRectangle() const
{
    return GetScreenRectangle(handle);
}

void MWin32Window::Place(const MRect& rectangle, UINT kept)
{
    SetWindowPos(handle, nullptr, rectangle.left, rectangle.top, rectangle.width, rectangle.height,
        kept | SWP_NOZORDER | SWP_NOACTIVATE);
}

void MWin32Window::SetPosition(MPoint position)
{
    Place(MRect::At(position, {}), SWP_NOSIZE);
}

void MWin32Window::SetSize(MSize size)
{
    Place(MRect::OfSize(size), SWP_NOMOVE);
}

void MWin32Window::SetRectangle(const MRect& rectangle)
{
    Place(rectangle, 0);
}

void MWin32Window::SetRegion(const MAlphaMask& shape)
{
    region = shape;
    ApplyRegion();
}

void MWin32Window::ApplyRegion()
{
    // With redrawing, or what the window no longer covers would keep its pixels.
    if (region.IsEmpty())
        SetWindowRgn(handle, nullptr, TRUE);
    else if (MWin32Region made(region, minimalRegionCoverage); SetWindowRgn(handle, made.Get(), TRUE) != 0)
        made.Disown(); // the window's now
}

// Popups and windows that wait for an answer lie above everything. The others stay open while the user works in another
// program, and so they are topmost only if their owner is. When the host changes that, Windows takes them along.
void MWin32Window::ChooseLayer()
{
    if (IsChildWindow(handle))
        return;
    const HWND owner = GetWindow(handle, GW_OWNER);
    const bool stays
        = !isPopup && control->GetControlType() != MControlType::Menu && !control->GetTopLevel().IsModalLoopRunning();
    const bool isOnTop = !stays || owner == nullptr || IsTopmost(owner);
    if (isOnTop == IsTopmost(handle))
        return;
    SetOwnerHandle(handle, nullptr); // Wine may leave an owned window topmost
    SetWindowPos(handle, isOnTop ? HWND_TOPMOST : HWND_NOTOPMOST, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE | SWP_NOACTIVATE);
    SetOwnerHandle(handle, owner);
}

void MWin32Window::Show()
{
    if (!IsWindow(handle)) // it has gone with the host's frame, which owned it
        CreateAnew();
    const MControl* owner = control->GetTopLevel().GetOwner();
    if (const MSystemWindow* above = owner != nullptr ? owner->GetTopLevel().GetSystemWindow() : nullptr) {
        const HWND frame = GetAncestor(static_cast<HWND>(above->GetSystemHandle()), GA_ROOT);
        const bool isOnDesktop = GetAncestor(frame, GA_PARENT) == GetDesktopWindow(); // a closed editor isn't
        SetOwnerHandle(handle, isOnDesktop ? frame : nullptr);
    }
    ChooseLayer();
    askedForFocusAt = GetTickCount64();
    ShowWindow(handle, SW_SHOWNORMAL);
}

void MWin32Window::Hide()
{
    const HWND window = handle; // those who get the focus may destroy this object
    // Hide it first: Windows activates the owner of a window that goes, and without one perhaps another program's.
    ShowWindow(window, SW_HIDE);
    SetOwnerHandle(window, nullptr);
}

bool MWin32Window::IsVisible() const
{
    return IsWindowVisible(handle);
}

void MWin32Window::Minimize()
{
    ShowWindow(handle, SW_MINIMIZE);
}

bool MWin32Window::IsMinimized() const
{
    return IsIconic(handle);
}

void MWin32Window::Activate()
{
    askedForFocusAt = GetTickCount64();
    TakeFocus();
}

void MWin32Window::TakeFocus()
{
    const HWND window = handle; // those who lose the focus may destroy this object
    system.activatedWindow = window;
    system.SetCapturingWindow(nullptr);
    SetForegroundWindow(GetAncestor(window, GA_ROOT));
    SetFocus(window);
}

void MWin32Window::InvalidateRectangle(const MRect& area)
{
    const RECT invalid = ToRECT(area);
    InvalidateRect(handle, &invalid, FALSE);
}

void MWin32Window::UpdateWindow()
{
    ::UpdateWindow(handle);
}

void MWin32Window::SetCapture(bool captured)
{
    if (captured || GetCapture() == handle)
        system.SetCapturingWindow(captured ? handle : nullptr);
}

void MWin32Window::TrackMouse()
{
    TRACKMOUSEEVENT request = { sizeof request, TME_LEAVE, handle, 0 };
    TrackMouseEvent(&request);
}

void MWin32Window::SetCursor(MStdCursor id, const MCursor& cursor)
{
    system.ShowCursor(id, cursor);
}

void MWin32Window::SetAcceptsFiles(bool accepts)
{
    DragAcceptFiles(handle, accepts);
}

void MWin32Window::SetTimer(MControlRef target, int milliseconds)
{
    if (milliseconds >= 1) {
        timers[target.GetId()] = milliseconds;
        ::SetTimer(handle, target.GetId(), milliseconds, nullptr);
    } else {
        timers.erase(target.GetId());
        KillTimer(handle, target.GetId());
    }
}
