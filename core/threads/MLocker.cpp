#include "core/threads/MLocker.h"

#include "core/MException.h"

// When this throws, the destructor doesn't run, so a lock that wasn't taken is never unlocked.
MLocker::MLocker(MSynchronizer* lock, int timeout)
    : lock(lock)
{
    if (lock != nullptr && lock->Lock(timeout) != 0)
        throw MException("Could not acquire mutex.");
}

MLocker::~MLocker()
{
    if (lock != nullptr)
        lock->Unlock();
}
