#pragma once

#include "core/threads/MERWLock.h"

// Holds a read/write lock for a scope, or raises an exception when it can't be taken in time.
class MSynchronizationGuard {
public:
    // A null lock holds nothing: a control without a window has none.
    MSynchronizationGuard(MERWLock* lock, MLockMode mode, int timeout = -1);
    ~MSynchronizationGuard();

    MSynchronizationGuard(const MSynchronizationGuard&) = delete;
    MSynchronizationGuard& operator=(const MSynchronizationGuard&) = delete;

private:
    MERWLock* lock;
    MLockMode mode;
};
