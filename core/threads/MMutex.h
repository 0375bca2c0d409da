#pragma once

#include "core/threads/MSynchronizer.h"
#include "platform/os/MSystemMutex.h"

// A slower lock than MLock that keeps to time-outs and comes free when its owner's thread ends. The thread that holds
// it may take it again. One that the system could not create is never acquired.
class MMutex final : public MSynchronizer {
public:
    int Lock(int timeout) override { return mutex.Lock(timeout) ? 0 : 1; }
    void Unlock() override { mutex.Unlock(); }

private:
    MSystemMutex mutex;
};
