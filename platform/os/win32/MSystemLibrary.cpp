#include "platform/os/MSystemLibrary.h"

#include "platform/os/win32/WindowsError.h"
#include "platform/os/win32/WindowsPath.h"

std::error_code MSystemLibrary::Open(std::u16string_view path)
{
    Close();
    // Libraries that this one needs may lie beside it.
    handle = LoadLibraryExW(ToBackslashes(path).c_str(), nullptr, LOAD_WITH_ALTERED_SEARCH_PATH);
    return WindowsResult(handle != nullptr);
}

void MSystemLibrary::Close()
{
    if (handle != nullptr)
        FreeLibrary(static_cast<HMODULE>(handle));
    handle = nullptr;
}

void* MSystemLibrary::FindAddress(const char* name) const
{
    return reinterpret_cast<void*>(GetProcAddress(static_cast<HMODULE>(handle), name));
}
