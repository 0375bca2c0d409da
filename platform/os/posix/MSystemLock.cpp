#include "platform/os/MSystemLock.h"

#include <mutex>

struct MSystemLock::State {
    std::recursive_mutex mutex;
};

MSystemLock::MSystemLock()
    : state(new State)
{
}
MSystemLock::~MSystemLock() = default;

void MSystemLock::Lock()
{
    state->mutex.lock();
}

bool MSystemLock::TryLock()
{
    return state->mutex.try_lock();
}

void MSystemLock::Unlock()
{
    state->mutex.unlock();
}
