#include "tools/host/screen/Desktop.h"

#include <windows.h>

#include <stdexcept>
#include <utility>

namespace host::desktop {

void MoveMouse(Point onScreen)
{
    SetCursorPos(onScreen.x, onScreen.y);
    mouse_event(MOUSEEVENTF_MOVE, 0, 0, 0, 0);
}

void MoveButton(Button button, Move move)
{
    const DWORD down = button == Button::left ? MOUSEEVENTF_LEFTDOWN : MOUSEEVENTF_RIGHTDOWN;
    const DWORD up = button == Button::left ? MOUSEEVENTF_LEFTUP : MOUSEEVENTF_RIGHTUP;
    mouse_event(move == Move::down ? down : up, 0, 0, 0, 0);
}

void TurnWheel(int notches)
{
    mouse_event(MOUSEEVENTF_WHEEL, 0, 0, static_cast<DWORD>(notches * WHEEL_DELTA), 0);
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
    SendKey(code, 0, move == Move::up ? KEYEVENTF_KEYUP : 0);
}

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
    info.bmiHeader = { sizeof(info.bmiHeader), size.width, -size.height, 1, 32, BI_RGB, 0, 0, 0, 0, 0 };

    const HDC screen = GetDC(nullptr);
    const HDC memory = CreateCompatibleDC(screen);
    const HBITMAP copy = CreateCompatibleBitmap(screen, size.width, size.height);
    SelectObject(memory, copy);
    const bool copied = BitBlt(memory, 0, 0, size.width, size.height, screen, corner.x, corner.y, SRCCOPY);
    DeleteDC(memory);
    const int rows = GetDIBits(screen, copy, 0, size.height, picture.pixels.data(), &info, DIB_RGB_COLORS);
    DeleteObject(copy);
    ReleaseDC(nullptr, screen);
    if (!copied || rows != size.height)
        throw std::runtime_error("The screen can't be read.");

    for (std::uint32_t& pixel : picture.pixels)
        pixel |= 0xFF000000;
    return picture;
}

// A timer, because every loop dispatches it, and only after input and painting.
void Serve(const std::function<bool()>& tick)
{
    static const std::function<bool()>* running;
    static std::exception_ptr failure;
    running = &tick;
    const UINT_PTR timer = SetTimer(nullptr, 0, USER_TIMER_MINIMUM, [](HWND, UINT, UINT_PTR, DWORD) {
        // A step that serves windows itself must not meet the next one.
        static bool isInStep;
        if (std::exchange(isInStep, true))
            return;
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
        TranslateMessage(&message);
        DispatchMessageW(&message);
    }
    KillTimer(nullptr, timer);
    running = nullptr;
    if (failure)
        std::rethrow_exception(std::exchange(failure, nullptr));
}

static const wchar_t* GetWindowClass()
{
    static const ATOM registered = [] {
        WNDCLASSW description{};
        description.lpfnWndProc = DefWindowProcW;
        description.hbrBackground = GetSysColorBrush(COLOR_APPWORKSPACE);
        description.lpszClassName = L"SmallHost";
        return RegisterClassW(&description);
    }();
    return MAKEINTATOM(registered);
}

Window::Window(Size size)
    : handle(CreateWindowExW(0, GetWindowClass(), L"Small host", WS_POPUP | WS_CLIPCHILDREN | WS_VISIBLE, Corner().x,
        Corner().y, size.width, size.height, nullptr, nullptr, nullptr, nullptr))
{
    if (!handle)
        throw std::runtime_error("The host can't open a window.");
}

Window::~Window()
{
    DestroyWindow(static_cast<HWND>(handle));
}

Size Window::GetSize() const
{
    RECT area{};
    GetClientRect(static_cast<HWND>(handle), &area);
    return { area.right, area.bottom };
}

void Window::SetSize(Size size)
{
    SetWindowPos(
        static_cast<HWND>(handle), nullptr, 0, 0, size.width, size.height, SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE);
}

} // namespace host::desktop
