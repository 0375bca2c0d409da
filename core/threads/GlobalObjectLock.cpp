/*
 * Keeps an atomic pointer to the lock in force. It is set up at first use, so static initializers
 * elsewhere can call Get.
 */
#include "core/threads/GlobalObjectLock.h"

#include "core/MImmortal.h"
#include "core/threads/MLock.h"

#include <atomic>

namespace {

std::atomic<MSynchronizer*>& GetShared()
{
    static const MImmortal<MLock> own;
    static std::atomic<MSynchronizer*> shared = &*own;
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
