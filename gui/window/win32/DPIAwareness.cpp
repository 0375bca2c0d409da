#include "gui/window/win32/DPIAwareness.h"

namespace {

// Calls a function that older versions of Windows lack. Linking to it would keep the library from being loaded there.
template <typename Result, typename... Arguments>
Result CallUser32(const char* name, Result otherwise, Arguments... arguments)
{
    using Function = Result(WINAPI*)(Arguments...);
    const FARPROC found = GetProcAddress(GetModuleHandleW(L"user32.dll"), name);
    return found != nullptr ? reinterpret_cast<Function>(reinterpret_cast<void*>(found))(arguments...) : otherwise;
}

HANDLE GetContext(HWND window)
{
    return CallUser32("GetWindowDpiAwarenessContext", HANDLE(), window);
}

} // namespace

HANDLE DPIAwareness::Adopt(HWND window)
{
    const HANDLE context = GetContext(window);
    return context != nullptr ? CallUser32("SetThreadDpiAwarenessContext", HANDLE(), context) : nullptr;
}

void DPIAwareness::Restore(HANDLE former)
{
    if (former != nullptr)
        CallUser32("SetThreadDpiAwarenessContext", HANDLE(), former);
}

bool DPIAwareness::IsThatOf(HWND window)
{
    return CallUser32("AreDpiAwarenessContextsEqual", BOOL(TRUE), GetContext(window),
        CallUser32("GetThreadDpiAwarenessContext", HANDLE()));
}
