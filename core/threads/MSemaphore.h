#pragma once

#include "core/threads/MSynchronizer.h"
#include "platform/os/MSystemSemaphore.h"

// A counting semaphore that starts at 0. Any thread may release it; a release before the wait lets that wait through.
class MSemaphore final : public MSynchronizer {
public:
    int Wait(int timeout) { return semaphore.Wait(timeout) ? 0 : 1; }
    void Release() { semaphore.Release(); }

private:
    int Lock(int timeout) override { return Wait(timeout); }
    void Unlock() override { Release(); }

    MSystemSemaphore semaphore;
};
