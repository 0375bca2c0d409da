#pragma once

#include "core/threads/MSynchronizer.h"

// One lock for the whole process: it guards who is connected to which event, and what is posted. Take it last, hold it
// for bookkeeping only, and never call handlers or the host with it.
class GlobalObjectLock {
public:
    static MSynchronizer& Get();

    // Switches to the lock of the module that loaded this library. Neither lock may be held during the call, and the
    // new one must outlive this library.
    static void Replace(MSynchronizer& lock);
};
