#include "platform/os/MSystemLock.h"

#include <mutex>
#include <new>

struct MSystemLock::State {
    std::recursive_mutex mutex;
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
    GetState().mutex.lock();
}

bool MSystemLock::TryLock()
{
    return GetState().mutex.try_lock();
}

void MSystemLock::Unlock()
{
    GetState().mutex.unlock();
}
