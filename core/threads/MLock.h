#pragma once

#include "core/threads/MSynchronizer.h"
#include "platform/os/MSystemLock.h"

// The everyday lock; it is recursive.
class MLock final : public MSynchronizer {
public:
    // A time-out of 0 only tries; any other time-out waits without limit.
    int Lock(int timeout) override;
    void Unlock() override { lock.Unlock(); }

private:
    MSystemLock lock;
};
