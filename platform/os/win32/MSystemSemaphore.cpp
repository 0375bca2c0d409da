#include "platform/os/MSystemSemaphore.h"

#include "platform/os/win32/WindowsTimeout.h"

#include <climits>

struct MSystemSemaphore::State {
    HANDLE semaphore = CreateSemaphoreW(nullptr, 0, LONG_MAX, nullptr);
    ~State() { CloseHandle(semaphore); }
};

MSystemSemaphore::MSystemSemaphore()
    : state(new State)
{
}
MSystemSemaphore::~MSystemSemaphore() = default;

bool MSystemSemaphore::Wait(int timeout)
{
    return WaitForSingleObject(state->semaphore, ToWindowsTimeout(timeout)) == WAIT_OBJECT_0;
}

void MSystemSemaphore::Release()
{
    ReleaseSemaphore(state->semaphore, 1, nullptr);
}
