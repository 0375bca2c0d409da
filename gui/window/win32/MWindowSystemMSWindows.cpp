#include "gui/window/win32/MWindowSystemMSWindows.h"

#include "core/MGuard.h"
#include "core/SystemError.h"
#include "core/text/MFormat.h"
#include "gui/gdi/win32/MWin32DC.h"
#include "gui/window/MGUIState.h"
#include "gui/window/MGUITurn.h"
#include "gui/window/win32/DPIAwareness.h"
#include "gui/window/win32/MWin32Window.h"
#include "gui/window/win32/Win32Values.h"
#include "platform/os/win32/WindowsError.h"

#include <algorithm>

namespace {

constexpr UINT wakeMessage = WM_USER + 1;
constexpr UINT_PTR tickerId = 1;
constexpr int systemSlot = 0; // in a window's extra bytes

HINSTANCE GetProgram()
{
    return GetModuleHandleW(nullptr);
}

// Whether the innermost message being handled is a key's. Only the thread that has the GUI's turn uses it.
bool isInKeyMessage = false;

// A key's message may have waited for a busy host, and its modifiers may have been released meanwhile.
bool IsKeyDown(int key)
{
    return GetAsyncKeyState(key) < 0 || (isInKeyMessage && key >= VK_SHIFT && GetKeyState(key) < 0);
}

// The name includes the time, since the class of an earlier owner at this address stays if that has abandoned a window.
std::wstring NameClass(const void* owner)
{
    LARGE_INTEGER now = {};
    QueryPerformanceCounter(&now);
    return ToWide(Format("MWindow{0x;016}-{1}", reinterpret_cast<std::intptr_t>(owner), std::int64_t(now.QuadPart)));
}

} // namespace

MWindowSystemMSWindows::WindowClass::WindowClass(const void* owner)
    : name(NameClass(owner))
{
    WNDCLASSW description = {};
    description.style = CS_VREDRAW | CS_HREDRAW | CS_DBLCLKS;
    description.lpfnWndProc = WindowProc;
    description.cbWndExtra = sizeof(LONG_PTR);
    description.hInstance = GetProgram();
    description.hIcon = LoadIconW(GetProgram(), MAKEINTRESOURCEW(1));
    description.lpszClassName = name.c_str();
    if (RegisterClassW(&description) == 0)
        RaiseSystemError("Could not create a window.", WindowsResult(false));
}

MWindowSystemMSWindows::WindowClass::~WindowClass()
{
    UnregisterClassW(name.c_str(), GetProgram());
}

MWindowSystemMSWindows::MWindowSystemMSWindows()
{
    const MGUITurn first(MGUITurn::Claim::IfFree); // or no message would be handled
    messageWindow = CreateHandle(0, 0, {}, {}, HWND_MESSAGE);
}

MWindowSystemMSWindows::~MWindowSystemMSWindows()
{
    DestroyWindow(messageWindow);
}

MWindowSystem::Description MWindowSystemMSWindows::GetDescription() const
{
    return { "Win32 native window-system", "Frameless windows of Windows, painted in software." };
}

// ---- Windows

std::unique_ptr<MSystemWindow> MWindowSystemMSWindows::CreateSystemWindow(
    MControlRef window, const MWindowSetup& setup, const MRect& rectangle)
{
    return std::make_unique<MWin32Window>(*this, window, setup, rectangle);
}

HWND MWindowSystemMSWindows::CreateHandle(
    DWORD style, DWORD extendedStyle, const MString& title, const MRect& area, HWND parent)
{
    const HWND handle = CreateWindowExW(extendedStyle, windowClass.name.c_str(), ToWide(title).c_str(), style,
        area.left, area.top, area.width, area.height, parent, nullptr, GetProgram(), nullptr);
    if (handle == nullptr)
        RaiseSystemError("Could not create a window.", WindowsResult(false));
    SetWindowLongPtrW(handle, systemSlot, reinterpret_cast<LONG_PTR>(this));
    return handle;
}

void MWindowSystemMSWindows::MoveToThisThread()
{
    // A host may open the next editor in a window that Windows scales, or no longer in one. What is open stays.
    const bool isHere = GetWindowThreadProcessId(messageWindow, nullptr) == GetCurrentThreadId();
    if (isHere && (MGUIState::Get().lastingTurns > 0 || DPIAwareness::IsThatOf(messageWindow)))
        return;
    for (MWin32Window* window : windows) {
        Abandon(static_cast<HWND>(window->GetSystemHandle()));
        window->CreateAnew();
    }
    Abandon(messageWindow.exchange(CreateHandle(0, 0, {}, {}, HWND_MESSAGE)));
    SetTicker(tickerInterval);
    SendForceExecuteEvents(); // one may have been on its way
}

bool MWindowSystemMSWindows::IsOwnHandle(HWND handle) const
{
    return GetWindowLongPtrW(handle, systemSlot) == reinterpret_cast<LONG_PTR>(this);
}

// Only a window's own thread can destroy it, and that may never pump messages. So the window is cut off from our code.
void MWindowSystemMSWindows::Abandon(HWND handle) const
{
    if (!IsOwnHandle(handle))
        return; // gone with its thread
    SetWindowLongPtrW(handle, GWLP_WNDPROC, reinterpret_cast<LONG_PTR>(&DefWindowProcW));
    PostMessageW(handle, WM_CLOSE, 0, 0);
}

MWin32Window* MWindowSystemMSWindows::FindByHandle(HWND handle) const
{
    const auto found = std::ranges::find(windows, static_cast<void*>(handle), &MWin32Window::GetSystemHandle);
    return handle != nullptr && found != windows.end() ? *found : nullptr;
}

MControlRef MWindowSystemMSWindows::FindControl(HWND handle) const
{
    const MWin32Window* window = FindByHandle(handle);
    return window != nullptr ? window->GetControl() : MControlRef();
}

MControl* MWindowSystemMSWindows::GetForegroundControl() const
{
    return FindControl(GetForegroundWindow()).Get();
}

MRect MWindowSystemMSWindows::GetWorkArea(std::optional<MPoint> point) const
{
    const auto [x, y] = point.value_or(MPoint()); // the primary monitor begins there
    MONITORINFO monitor = { sizeof monitor, {}, {}, 0 };
    GetMonitorInfoW(MonitorFromPoint({ x, y }, MONITOR_DEFAULTTONEAREST), &monitor);
    return FromRECT(monitor.rcWork);
}

void MWindowSystemMSWindows::DrawFocusFrame(const MRect& frame)
{
    MWin32DC screen = MWin32DC::ForWindow(nullptr);
    for (int i = 0; i < 4; ++i)
        screen.DrawFocusRect({ frame.left + i, frame.top + i, frame.width + 1 - 2 * i, frame.height + 1 - 2 * i });
}

// ---- Mouse and keys

MPoint MWindowSystemMSWindows::GetCursorScreenPosition() const
{
    POINT point = {};
    GetCursorPos(&point);
    return { point.x, point.y };
}

void MWindowSystemMSWindows::SetCursorScreenPosition(MPoint position)
{
    SetCursorPos(position.x, position.y);
}

MInputState MWindowSystemMSWindows::GetInputState() const
{
    // Unlike messages, this knows the buttons by where they are on the mouse.
    const bool swapped = GetSystemMetrics(SM_SWAPBUTTON) != 0;
    return { .left = IsKeyDown(swapped ? VK_RBUTTON : VK_LBUTTON),
        .right = IsKeyDown(swapped ? VK_LBUTTON : VK_RBUTTON),
        .middle = IsKeyDown(VK_MBUTTON),
        .control = IsKeyDown(VK_CONTROL),
        .alt = IsKeyDown(VK_MENU),
        .shift = IsKeyDown(VK_SHIFT) };
}

bool MWindowSystemMSWindows::IsHeld(MKey key) const
{
    return GetKeyState(static_cast<int>(key)) < 0; // while a release waits in the queue, its key is held
}

std::uint32_t MWindowSystemMSWindows::GetInputDelay() const
{
    constexpr LONG longestDelay = 10000; // or a message without a time would make the mouse quiet for good
    const DWORD passed = GetTickCount() - static_cast<DWORD>(GetMessageTime());
    return static_cast<std::uint32_t>(std::clamp<LONG>(static_cast<LONG>(passed), 0, longestDelay));
}

MString MWindowSystemMSWindows::GetTitleUnderCursor() const
{
    const auto [x, y] = GetCursorScreenPosition();
    const HWND window = WindowFromPoint({ x, y });
    wchar_t title[257] = {};
    if (IsOfThisProcess(window)) // GetWindowText would wait for the window's thread, which may be busy
        InternalGetWindowText(window, title, std::size(title));
    return FromWide(title);
}

void MWindowSystemMSWindows::SetCapturingWindow(HWND handle)
{
    capturingWindow = handle;
    if (handle != nullptr)
        SetCapture(handle);
    else
        ReleaseCapture();
}

void MWindowSystemMSWindows::ShowCursor(MStdCursor id, const MCursor& cursor)
{
    std::unique_ptr<MWin32Cursor>& known = cursors[id];
    if (known == nullptr || !known->IsMadeFrom(cursor))
        known = std::make_unique<MWin32Cursor>(cursor);
    known->Show();
}

// ---- Messages

void MWindowSystemMSWindows::SetTicker(int milliseconds)
{
    tickerInterval = milliseconds;
    if (milliseconds > 0)
        SetTimer(messageWindow, tickerId, milliseconds, nullptr);
    else
        KillTimer(messageWindow, tickerId);
}

void MWindowSystemMSWindows::SendForceExecuteEvents()
{
    PostMessageW(messageWindow, wakeMessage, 0, 0);
}

MWindowSystem::Dispatched MWindowSystemMSWindows::DispatchNext(Wait wait)
{
    MSG next = {};
    if (wait == Wait::ForMessage)
        GetMessageW(&next, nullptr, 0, 0);
    else if (!PeekMessageW(&next, nullptr, 0, 0, PM_REMOVE))
        return Dispatched::Nothing;

    if (next.message == WM_QUIT) {
        PostQuitMessage(static_cast<int>(next.wParam));
        return Dispatched::Quit;
    }
    TranslateMessage(&next);
    DispatchMessageW(&next);
    const bool inBackground = next.message == WM_PAINT || next.message == WM_TIMER || next.hwnd == messageWindow;
    return inBackground ? Dispatched::Background : Dispatched::Other;
}

void MWindowSystemMSWindows::ForgetQuit()
{
    while (true) {
        MSG next = {};
        if (!PeekMessageW(&next, nullptr, 0, 0, PM_REMOVE) || next.message == WM_QUIT)
            return;
        DispatchMessageW(&next); // posted meanwhile: Windows hands the wish to quit out last
    }
}

LRESULT CALLBACK MWindowSystemMSWindows::WindowProc(HWND handle, UINT message, WPARAM wParam, LPARAM lParam)
{
    if (const std::optional<LRESULT> result = Handle(handle, message, wParam, lParam))
        return *result;
    // This passes messages on to the host, which may unload the library then. So nothing may follow it, not even a
    // destructor: the compiler makes it a jump.
    return DefWindowProcW(handle, message, wParam, lParam);
}

[[gnu::noinline]] std::optional<LRESULT> MWindowSystemMSWindows::Handle(
    HWND handle, UINT message, WPARAM wParam, LPARAM lParam)
{
    const MGUITurn turn(MGUITurn::Claim::IfOwn);
    if (!turn)
        return std::nullopt;
    std::optional<LRESULT> result;
    const bool wasInKeyMessage = std::exchange(isInKeyMessage, message >= WM_KEYFIRST && message <= WM_KEYLAST);
    // The window has no system yet while it is being created.
    if (auto* system = reinterpret_cast<MWindowSystemMSWindows*>(GetWindowLongPtrW(handle, systemSlot)))
        MGuard("MWindowProc (messages)", [&] { result = system->Translate(handle, message, wParam, lParam); });
    isInKeyMessage = wasInKeyMessage;
    return result;
}

std::optional<LRESULT> MWindowSystemMSWindows::Translate(HWND handle, UINT message, WPARAM wParam, LPARAM lParam)
{
    if (MWin32Window* window = FindByHandle(handle))
        return window->Translate(message, wParam, lParam);
    if (handle != messageWindow || (message != wakeMessage && message != WM_TIMER))
        return std::nullopt;
    if (message == wakeMessage)
        OnWake();
    else
        OnTick();
    return 0;
}
