/*
 * Takes the lock in one mode and remembers it, because Release has to lower the same count that
 * Acquire raised.
 */
#include "core/threads/MSynchronizationGuard.h"

#include "core/MException.h"

MSynchronizationGuard::MSynchronizationGuard(MERWLock* lock, MLockMode mode, int timeout)
    : lock(lock)
    , mode(mode)
{
    if (lock != nullptr && !lock->Acquire(mode, timeout))
        throw MException("Could not acquire emulated synchronization object.");
}

MSynchronizationGuard::~MSynchronizationGuard()
{
    if (lock != nullptr)
        lock->Release(mode);
}
