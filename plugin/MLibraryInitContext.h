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

// What a library passes to another library of this framework when it loads it; the layout is fixed. Both then share one
// object lock, so that events of the one may be connected to objects of the other.
struct MLibraryInitContext {
    const MMemoryTable* memory = nullptr; // this library keeps to the C runtime's heap, which all of them share
    MSynchronizer* objectLock = nullptr;
    MString libraryName; // as the loader opened it
};

// Exported by every library of the framework. The module stays until the library is unloaded; null when there is none.
extern "C" MModule* MLibraryDLLInitialize(const MLibraryInitContext* context);
