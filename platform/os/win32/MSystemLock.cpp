#include "platform/os/MSystemLock.h"

#include "platform/os/win32/WindowsHeader.h"

struct MSystemLock::State {
    CRITICAL_SECTION section;

    // Most holds are far shorter than going to sleep and waking up again.
    State() { InitializeCriticalSectionAndSpinCount(&section, 2000); }
    ~State() { DeleteCriticalSection(&section); }
};

MSystemLock::MSystemLock()
    : state(new State)
{
}
MSystemLock::~MSystemLock() = default;

void MSystemLock::Lock()
{
    EnterCriticalSection(&state->section);
}

bool MSystemLock::TryLock()
{
    return TryEnterCriticalSection(&state->section);
}

void MSystemLock::Unlock()
{
    LeaveCriticalSection(&state->section);
}
