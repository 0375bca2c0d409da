#include "platform/os/MSystemSemaphore.h"

#include "platform/os/posix/PosixWait.h"

struct MSystemSemaphore::State {
    std::mutex guard;
    std::condition_variable released;
    int count = 0;
};

MSystemSemaphore::MSystemSemaphore()
    : state(new State)
{
}
MSystemSemaphore::~MSystemSemaphore() = default;

bool MSystemSemaphore::Wait(int timeout)
{
    std::unique_lock held(state->guard);
    if (!WaitUntil(state->released, held, timeout, [this] { return state->count > 0; }))
        return false;
    --state->count;
    return true;
}

void MSystemSemaphore::Release()
{
    std::lock_guard held(state->guard);
    ++state->count;
    state->released.notify_one();
}
