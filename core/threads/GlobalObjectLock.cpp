#include "core/threads/GlobalObjectLock.h"

#include "core/threads/MLock.h"

#include <atomic>

namespace {

std::atomic<MSynchronizer*>& GetShared()
{
    // Never destroyed: static events still take it while the library is being unloaded.
    static std::atomic<MSynchronizer*> shared = new MLock;
    return shared;
}

} // namespace

MSynchronizer& GlobalObjectLock::Get()
{
    return *GetShared();
}

void GlobalObjectLock::Replace(MSynchronizer& lock)
{
    GetShared() = &lock;
}
