#pragma once

#include "core/threads/MSynchronizer.h"

// Holds a lock for a scope, or raises an exception when it can't be taken.
class MLocker {
public:
    explicit MLocker(MSynchronizer& lock, int timeout = -1)
        : MLocker(&lock, timeout)
    {
    }
    explicit MLocker(MSynchronizer* lock, int timeout = -1); // null: holds nothing
    ~MLocker();

    MLocker(const MLocker&) = delete;
    MLocker& operator=(const MLocker&) = delete;

private:
    MSynchronizer* lock;
};
