/*
 * Adapts the system lock to MSynchronizer's result: 0 when acquired, otherwise 1.
 */
#include "core/threads/MLock.h"

int MLock::Lock(int timeout)
{
    if (timeout == 0)
        return lock.TryLock() ? 0 : 1;
    lock.Lock();
    return 0;
}
