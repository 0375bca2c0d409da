#pragma once

#include "core/threads/MSynchronizer.h"
#include "platform/os/MSystemLock.h"

// The everyday lock. The thread that holds it may take it again.
class MLock final : public MSynchronizer {
public:
    // Tries for a time-out of 0 and waits without limit for every other one.
    int Lock(int timeout) override;
    void Unlock() override { lock.Unlock(); }

private:
    MSystemLock lock;
};
