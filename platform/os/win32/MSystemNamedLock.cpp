#include "platform/os/MSystemNamedLock.h"

#include "platform/os/win32/WindowsError.h"

MSystemNamedLock::~MSystemNamedLock()
{
    if (handle == none)
        return;
    ReleaseMutex(reinterpret_cast<HANDLE>(handle));
    CloseHandle(reinterpret_cast<HANDLE>(handle));
}

std::error_code MSystemNamedLock::Lock(const std::string& name, int timeout)
{
    const std::wstring fullName = L"Global\\" + std::wstring(name.begin(), name.end());
    const ULONGLONG end = GetTickCount64() + timeout;

    // The mutex of another user's program can't be opened, but it exists only while that one holds it or waits for it.
    HANDLE mutex;
    while (!(mutex = CreateMutexW(nullptr, FALSE, fullName.c_str()))) {
        if (GetLastError() != ERROR_ACCESS_DENIED || GetTickCount64() >= end)
            return WindowsResult(false);
        Sleep(1);
    }

    const ULONGLONG now = GetTickCount64();
    const DWORD result = WaitForSingleObject(mutex, now < end ? static_cast<DWORD>(end - now) : 0);
    if (result != WAIT_OBJECT_0 && result != WAIT_ABANDONED) {
        CloseHandle(mutex);
        return std::make_error_code(std::errc::timed_out);
    }
    handle = reinterpret_cast<std::intptr_t>(mutex);
    return {};
}
