#pragma once

#include "core/threads/MSynchronizer.h"

class MModule;

// What a library hands over to another one on the same framework that it has loaded. The lock makes their objects one
// world: events of the one may be connected to objects of the other.
struct MLibraryInitContext {
    MSynchronizer* objectLock = nullptr;
};

// Exported by every library of the framework. The module stays until the library is unloaded; null when there is none.
extern "C" MModule* MLibraryDLLInitialize(const MLibraryInitContext* context);
