#pragma once

#include "core/threads/MSynchronizer.h"
#include "platform/os/MSystemMutex.h"

// A recursive lock, slower than MLock, that honours time-outs and is released when its owner's thread ends. If the
// system could not create it, Lock always fails.
class MMutex final : public MSynchronizer {
public:
    int Lock(int timeout) override { return mutex.Lock(timeout) ? 0 : 1; }
    void Unlock() override { mutex.Unlock(); }

private:
    MSystemMutex mutex;
};
