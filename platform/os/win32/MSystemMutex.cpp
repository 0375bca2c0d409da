#include "platform/os/MSystemMutex.h"

#include "platform/os/win32/WindowsTimeout.h"

struct MSystemMutex::State {
    HANDLE mutex;
    ~State() { CloseHandle(mutex); }
};

MSystemMutex::MSystemMutex()
{
    if (const HANDLE created = CreateMutexW(nullptr, FALSE, nullptr))
        state.reset(new State{ created });
}

MSystemMutex::~MSystemMutex() = default;

bool MSystemMutex::Lock(int timeout)
{
    if (!state)
        return false;
    const DWORD result = WaitForSingleObject(state->mutex, ToWindowsTimeout(timeout));
    return result == WAIT_OBJECT_0 || result == WAIT_ABANDONED;
}

void MSystemMutex::Unlock()
{
    if (state)
        ReleaseMutex(state->mutex);
}
