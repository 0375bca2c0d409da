#include "platform/os/MSystemLock.h"

#include "platform/os/win32/WindowsHeader.h"

#include <new>

struct MSystemLock::State {
    CRITICAL_SECTION section;

    // Most holds are far shorter than going to sleep and waking up again.
    State() { InitializeCriticalSectionAndSpinCount(&section, 2000); }
    ~State() { DeleteCriticalSection(&section); }
};

MSystemLock::MSystemLock()
{
    static_assert(sizeof(State) <= sizeof place && alignof(State) <= alignof(void*));
    new (place) State;
}

MSystemLock::~MSystemLock()
{
    GetState().~State();
}

MSystemLock::State& MSystemLock::GetState()
{
    return *std::launder(reinterpret_cast<State*>(place));
}

void MSystemLock::Lock()
{
    EnterCriticalSection(&GetState().section);
}

bool MSystemLock::TryLock()
{
    return TryEnterCriticalSection(&GetState().section);
}

void MSystemLock::Unlock()
{
    LeaveCriticalSection(&GetState().section);
}
