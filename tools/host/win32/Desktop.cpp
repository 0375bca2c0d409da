/*
 * Works the Windows desktop for the host: it sends mouse and key input, reads the screen, runs the
 * message loop and owns the frames that editors open in. The input functions share a set of held
 * keys, which MoveKey maintains and the mouse functions use to press keys again that the system
 * has lost. Serve dispatches messages while its timer runs the caller's steps. HandleMessage finds
 * the Window object through a pointer that the constructor stores in the window.
 */
#include "tools/host/screen/Desktop.h"

#include <windows.h>

#include <cmath>
#include <set>
#include <stdexcept>
#include <utility>

// Newer versions of Windows have them, and so the headers don't tell of them.
extern "C" HANDLE WINAPI SetThreadDpiAwarenessContext(HANDLE);
extern "C" HANDLE WINAPI GetWindowDpiAwarenessContext(HWND);

namespace host::desktop {

// Key codes pressed by MoveKey and not yet released. Type doesn't enter its characters, since it
// releases each at once.
static std::set<int> heldKeys;

// Whenever the pointer or the focus moves, Wine asks its display which keys are down, and that knows nothing of ours.
static void KeepKeysHeld()
{
    if (heldKeys.empty())
        return;
    Sleep(20); // for the display's answer
    // The state is negative while a key is down, so 0 or more means that it was lost. MoveKey
    // inserts a code that is already in the set, which leaves this loop undisturbed.
    for (const int code : heldKeys)
        if (GetAsyncKeyState(code) >= 0)
            MoveKey(code, Move::down);
}

void MoveMouse(Point onScreen)
{
    KeepKeysHeld();
    SetCursorPos(onScreen.x, onScreen.y);
    // Once more, because the move just made can itself lose the keys.
    KeepKeysHeld();
    mouse_event(MOUSEEVENTF_MOVE, 0, 0, 0, 0);
}

void MoveMouseBy(Point delta)
{
    POINT pointer{};
    GetCursorPos(&pointer);
    MoveMouse(Point{ pointer.x, pointer.y } + delta); // relative input would be accelerated
}

void MoveButton(Button button, Move move)
{
    // Indexed by the values of Button and Move, so rows and columns must keep the order of those
    // two enums.
    constexpr DWORD flags[][2] = { { MOUSEEVENTF_LEFTDOWN, MOUSEEVENTF_LEFTUP },
        { MOUSEEVENTF_RIGHTDOWN, MOUSEEVENTF_RIGHTUP }, { MOUSEEVENTF_MIDDLEDOWN, MOUSEEVENTF_MIDDLEUP } };
    KeepKeysHeld();
    mouse_event(flags[static_cast<int>(button)][static_cast<int>(move)], 0, 0, 0, 0);
}

void TurnWheel(double notches)
{
    KeepKeysHeld();
    // One notch is 120, so half a notch sends 60. Turning back gives a negative number, which
    // wraps in the DWORD as Windows expects.
    mouse_event(MOUSEEVENTF_WHEEL, 0, 0, static_cast<DWORD>(std::lround(notches * WHEEL_DELTA)), 0);
}

static void SendKey(int code, WORD scan, DWORD flags)
{
    INPUT input{};
    input.type = INPUT_KEYBOARD;
    input.ki = { static_cast<WORD>(code), scan, flags, 0, 0 };
    SendInput(1, &input, sizeof(input));
}

void MoveKey(int code, Move move)
{
    // The set changes before the input goes out; a released key must leave it, or KeepKeysHeld
    // would press it again.
    if (move == Move::down)
        heldKeys.insert(code);
    else
        heldKeys.erase(code);
    SendKey(code, 0, move == Move::up ? KEYEVENTF_KEYUP : 0);
}

// Sends UTF-16 units and not keys, so the keyboard layout doesn't matter. A character beyond 16
// bits goes out as its two halves, one after the other.
void Type(std::u16string_view text)
{
    for (const char16_t character : text) {
        SendKey(0, character, KEYEVENTF_UNICODE);
        SendKey(0, character, KEYEVENTF_UNICODE | KEYEVENTF_KEYUP);
    }
}

Picture ReadScreen(Point corner, Size size)
{
    Picture picture{ size, std::vector<std::uint32_t>(static_cast<std::size_t>(size.width) * size.height) };
    BITMAPINFO info{};
    // The negative height asks for rows from top to bottom. At 32 bits a row needs no padding, so
    // the pixels fill the vector exactly.
    info.bmiHeader = { sizeof(info.bmiHeader), size.width, -size.height, 1, 32, BI_RGB, 0, 0, 0, 0, 0 };

    const HDC screen = GetDC(nullptr);
    const HDC memory = CreateCompatibleDC(screen);
    const HBITMAP copy = CreateCompatibleBitmap(screen, size.width, size.height);
    SelectObject(memory, copy);
    const bool copied = BitBlt(memory, 0, 0, size.width, size.height, screen, corner.x, corner.y, SRCCOPY);
    // Must come before GetDIBits, which needs a bitmap that is not selected into a device context.
    DeleteDC(memory);
    const int rows = GetDIBits(screen, copy, 0, size.height, picture.pixels.data(), &info, DIB_RGB_COLORS);
    DeleteObject(copy);
    ReleaseDC(nullptr, screen);
    // Tested after the handles are freed, so the exception leaks none of them.
    if (!copied || rows != size.height)
        throw std::runtime_error("The screen can't be read.");

    // Makes the pixels opaque, since a screen copy has no useful alpha: 0x00336699 becomes
    // 0xFF336699.
    for (std::uint32_t& pixel : picture.pixels)
        pixel |= 0xFF000000;
    return picture;
}

// A timer, because every loop dispatches it, and only after input and painting.
void Serve(const std::function<bool()>& tick, const std::function<bool(int code)>& takesKey)
{
    // Static because the timer's callback is a plain function that can't capture. A null pointer
    // ends the loop.
    static const std::function<bool()>* running;
    static std::exception_ptr failure;
    running = &tick;
    const UINT_PTR timer = SetTimer(nullptr, 0, USER_TIMER_MINIMUM, [](HWND, UINT, UINT_PTR, DWORD) {
        // A step that serves windows itself must not meet the next one.
        static bool isInStep;
        if (std::exchange(isInStep, true))
            return;
        // An exception must not pass through Windows' own code, so it is kept here and thrown
        // again after the loop.
        try {
            if (running && !(*running)())
                running = nullptr;
        } catch (...) {
            failure = std::current_exception();
            running = nullptr;
        }
        isInStep = false;
    });
    for (MSG message; running && GetMessageW(&message, nullptr, 0, 0) > 0;) {
        // Text sent by Type arrives as VK_PACKET and is not offered to takesKey. A key that
        // takesKey accepts is not dispatched.
        const bool isKey = message.message == WM_KEYDOWN && message.wParam != VK_PACKET;
        if (isKey && takesKey && takesKey(static_cast<int>(message.wParam)))
            continue;
        TranslateMessage(&message);
        DispatchMessageW(&message);
    }
    KillTimer(nullptr, timer);
    // A timer message may still be queued after KillTimer; with no step to run it does nothing.
    running = nullptr;
    if (failure)
        std::rethrow_exception(std::exchange(failure, nullptr));
}

static LRESULT CALLBACK HandleMessage(HWND handle, UINT message, WPARAM wParam, LPARAM lParam)
{
    auto* window = reinterpret_cast<Window*>(GetWindowLongPtrW(handle, GWLP_USERDATA));
    if (window && (message == WM_KEYDOWN || message == WM_SYSKEYDOWN))
        window->onKey(static_cast<int>(wParam));
    if (window && (message == WM_KEYUP || message == WM_SYSKEYUP))
        window->onKeyRelease(static_cast<int>(wParam));
    // Closing just sets a flag and leaves the window alive for its owner to destroy. Messages sent
    // during creation find no object yet and get the default treatment.
    if (!window || message != WM_CLOSE)
        return DefWindowProcW(handle, message, wParam, lParam);
    window->isCloseWanted = true;
    return 0;
}

// There is one such variable, so only one child can be hooked at a time.
static WNDPROC hookedProcedure;

static LRESULT CALLBACK Hook(HWND child, UINT message, WPARAM wParam, LPARAM lParam)
{
    // The parent sees the key first, and then the child gets it as usual.
    if (message >= WM_KEYFIRST && message <= WM_KEYLAST)
        SendMessageW(GetParent(child), message, wParam, lParam);
    return CallWindowProcW(hookedProcedure, child, message, wParam, lParam);
}

static const wchar_t* GetWindowClass()
{
    // The class is registered on the first call, and later calls reuse the atom.
    static const ATOM registered = [] {
        WNDCLASSW description{};
        description.lpfnWndProc = HandleMessage;
        description.hbrBackground = GetSysColorBrush(COLOR_APPWORKSPACE);
        description.lpszClassName = L"SmallHost";
        return RegisterClassW(&description);
    }();
    return MAKEINTATOM(registered);
}

static DWORD GetStyle(Window::Frame frame)
{
    return WS_CLIPCHILDREN | (frame == Window::Frame::none ? WS_POPUP : WS_CAPTION | WS_SYSMENU | WS_MINIMIZEBOX);
}

// Has the thread count in the pixels of a window for a while.
class PixelsOf {
public:
    // Setting the context returns the former one, which the destructor puts back, so these objects
    // must end in reverse order.
    explicit PixelsOf(void* window)
        : former(SetThreadDpiAwarenessContext(GetWindowDpiAwarenessContext(static_cast<HWND>(window))))
    {
    }
    ~PixelsOf() { SetThreadDpiAwarenessContext(former); }

private:
    const HANDLE former;
};

static HWND CreateFrame(Window::Frame frame, Window::Scaling scaling)
{
    const auto unaware = reinterpret_cast<HANDLE>(-1);
    // A window keeps the DPI awareness that its thread has at creation, so the thread changes it
    // just for that moment. Otherwise former stays null and nothing is put back.
    const HANDLE former = scaling == Window::Scaling::system ? SetThreadDpiAwarenessContext(unaware) : nullptr;
    const HWND window = CreateWindowExW(0, GetWindowClass(), L"Small host", GetStyle(frame), Window::Corner().x,
        Window::Corner().y, 1, 1, nullptr, nullptr, nullptr, nullptr);
    if (former)
        SetThreadDpiAwarenessContext(former);
    return window;
}

Window::Window(Size size, Frame frame, Scaling scaling)
    : handle(CreateFrame(frame, scaling))
{
    if (!handle)
        throw std::runtime_error("The host can't open a window.");
    const PixelsOf own(handle);
    const auto window = static_cast<HWND>(handle);
    // Stored before the window is moved, sized and shown, so that messages from those steps reach
    // this object.
    SetWindowLongPtrW(window, GWLP_USERDATA, reinterpret_cast<LONG_PTR>(this));
    POINT inside{}; // where the editor lies, below a title bar
    ClientToScreen(window, &inside);
    // Moves the frame so that its inside lies at the corner. If the corner is at 100 and the
    // inside at 131, the frame goes to 200 - 131 = 69.
    SetWindowPos(window, nullptr, 2 * Corner().x - inside.x, 2 * Corner().y - inside.y, 0, 0,
        SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
    SetSize(size);
    ShowWindow(window, SW_SHOW);
}

Window::~Window()
{
    DestroyWindow(static_cast<HWND>(handle));
}

Size Window::GetSize() const
{
    const PixelsOf own(handle);
    RECT area{};
    GetClientRect(static_cast<HWND>(handle), &area);
    return { area.right, area.bottom };
}

void Window::SetSize(Size size)
{
    const PixelsOf own(handle);
    const auto window = static_cast<HWND>(handle);
    // The wanted size is that of the inside. AdjustWindowRect moves the left and top edges below
    // 0, hence the differences in the call.
    RECT outer{ 0, 0, size.width, size.height };
    AdjustWindowRect(&outer, GetWindowLongW(window, GWL_STYLE), FALSE);
    SetWindowPos(window, nullptr, 0, 0, outer.right - outer.left, outer.bottom - outer.top,
        SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE);
}

// Puts the hook on the first child, which must exist by now, and keeps its procedure for Hook and
// UnhookChild.
void Window::HookChild()
{
    const HWND child = GetWindow(static_cast<HWND>(handle), GW_CHILD);
    // Those hosts don't check, and call their hook from itself until the stack is gone.
    if (GetWindowLongPtrW(child, GWLP_WNDPROC) == reinterpret_cast<LONG_PTR>(&Hook))
        throw std::runtime_error("The editor's window still has the host's hook from its last opening.");
    hookedProcedure
        = reinterpret_cast<WNDPROC>(SetWindowLongPtrW(child, GWLP_WNDPROC, reinterpret_cast<LONG_PTR>(&Hook)));
}

void Window::UnhookChild()
{
    // The editor may have destroyed its window already; then there is nothing to restore.
    if (const HWND child = GetWindow(static_cast<HWND>(handle), GW_CHILD))
        SetWindowLongPtrW(child, GWLP_WNDPROC, reinterpret_cast<LONG_PTR>(hookedProcedure));
}

} // namespace host::desktop
