#include "gui/window/NativeWindows.h"

#include "gui/gdi/win32/SystemBitmaps.h"
#include "gui/window/win32/DPIAwareness.h"
#include "gui/window/win32/MWindowSystemMSWindows.h"
#include "gui/window/win32/Win32Values.h"
#include "platform/os/MSystemThread.h"

#include <objbase.h>
#include <shellapi.h>

namespace {

// Null for a window that stands on the desktop, of which GetParent would give the owner.
HWND GetFrame(HWND window)
{
    return IsChildWindow(window) ? GetParent(window) : nullptr;
}

bool HoldsDocumentWindows(HWND window)
{
    wchar_t name[32] = {};
    GetClassNameW(window, name, std::size(name));
    return FromWide(name).EqualsNoCase("MDIClient");
}

// The room that a window's own caption and borders take.
MSize GetBorders(HWND window)
{
    RECT inside = {};
    GetClientRect(window, &inside);
    return GetScreenRectangle(window).Size() - FromRECT(inside).Size();
}

void ResizeFrame(HWND frame, MSize size)
{
    SetWindowPos(frame, nullptr, 0, 0, size.width + 1, size.height + 1, SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE);
}

// Unloads the library safely. Code can't free the library that it runs in, but a thread can do so as it ends. This one
// first waits for a message to be answered by a window without any code of ours, which happens only once the host is
// back in its message loop.
class MLibraryHold final : public MObject {
public:
    MLibraryHold()
    {
        GetModuleHandleExW(
            GET_MODULE_HANDLE_EX_FLAG_FROM_ADDRESS, reinterpret_cast<const wchar_t*>(&CloseWindowAndWait), &library);
    }

    // When anything fails, the library stays for good.
    ~MLibraryHold() override
    try {
        const HWND window = CreateWindowExW(0, L"STATIC", L"", 0, 0, 0, 0, 0, HWND_MESSAGE, nullptr, nullptr, nullptr);
        if (MSystemThread thread; window != nullptr && !thread.Create(CloseWindowAndWait, window)) {
            FreeLibrary(library);
            thread.Resume();
        }
    } catch (const std::bad_alloc&) {
        return;
    }

private:
    static int CloseWindowAndWait(void* window)
    {
        return static_cast<int>(SendMessageW(static_cast<HWND>(window), WM_CLOSE, 0, 0));
    }

    HMODULE library = nullptr;
};

} // namespace

std::unique_ptr<MWindowSystem> NativeWindows::CreateWindowSystem()
{
    return std::make_unique<MWindowSystemMSWindows>();
}

void NativeWindows::ShowWarning(const MString& text)
{
    MessageBoxW(nullptr, ToWide(text).c_str(), L"", MB_OK | MB_ICONWARNING);
}

MBitmap NativeWindows::GetFileIcon(const MString& path, bool large)
{
    std::u16string name = path.ToU16();
    std::ranges::replace(name, u'/', u'\\');
    // The shell needs COM, which not every host has started on this thread.
    const HRESULT started = CoInitializeEx(nullptr, COINIT_APARTMENTTHREADED);
    SHFILEINFOW info = {};
    SHGetFileInfoW(reinterpret_cast<const wchar_t*>(name.c_str()), 0, &info, sizeof info,
        SHGFI_ICON | (large ? SHGFI_LARGEICON : SHGFI_SMALLICON));
    if (SUCCEEDED(started))
        CoUninitialize();
    const std::unique_ptr<std::remove_pointer_t<HICON>, decltype(&DestroyIcon)> icon(info.hIcon, DestroyIcon);
    return icon != nullptr ? FromIcon(icon.get()) : MBitmap();
}

NativeWindows::PixelsOf::PixelsOf(void* window)
    : former(DPIAwareness::Adopt(static_cast<HWND>(window)))
{
}

NativeWindows::PixelsOf::~PixelsOf()
{
    DPIAwareness::Restore(former);
}

// From the inside out, each frame keeps the margin that it has around the one before.
void NativeWindows::ResizeHostFrames(void* embeddedWindow, MSize size)
{
    constexpr int widestMargin = 80; // more is no frame but the host's own window
    const int bordersOfOutermost = 2 * GetSystemMetrics(SM_CYFIXEDFRAME);

    HWND frame = GetFrame(static_cast<HWND>(embeddedWindow));
    size = size + GetBorders(frame);
    MSize margin;
    while (frame != nullptr && margin.width != bordersOfOutermost) {
        const HWND outer = GetFrame(frame);
        if (outer == nullptr || HoldsDocumentWindows(outer))
            break;
        const MSize around = GetScreenRectangle(outer).Size() - GetScreenRectangle(frame).Size();
        ResizeFrame(frame, size + margin);
        margin = (margin + around).AtLeast({});
        if (margin.width > widestMargin || margin.height > widestMargin)
            return;
        frame = outer;
    }
    if (frame != nullptr)
        ResizeFrame(frame, size + margin);
}

std::unique_ptr<MObject> NativeWindows::HoldLibrary()
{
    return std::make_unique<MLibraryHold>();
}
