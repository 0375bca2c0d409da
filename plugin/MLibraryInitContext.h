#pragma once

#include "core/text/MString.h"
#include "core/threads/MSynchronizer.h"

class MModule;

struct MMemoryTable {
    void* (*allocate)(std::size_t size);
    void (*free)(void* memory);
    void* (*reallocate)(void* memory, std::size_t size);
    void (*hooks[2])();
};

// Passed by a library to another library of this framework that it loads; the layout is fixed. The two then share one
// object lock, so that events of the one may be connected to objects of the other.
struct MLibraryInitContext {
    const MMemoryTable* memory = nullptr; // this library keeps to the C runtime's heap, which all of them share
    MSynchronizer* objectLock = nullptr;
    MString libraryName; // as the loader opened it
};

// Exported by every library of the framework. The module stays until the library is unloaded; null when there is none.
extern "C" MModule* MLibraryDLLInitialize(const MLibraryInitContext* context);
