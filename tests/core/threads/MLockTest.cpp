/*
 * Checks that the scoped holders release at the end of their scope, raise an MException when the
 * lock isn't to be had in time, and accept a null lock. The last test swaps the global lock for
 * another implementation and back.
 */
#include "core/threads/MLock.h"

#include "core/MException.h"
#include "core/threads/GlobalObjectLock.h"
#include "core/threads/MLocker.h"
#include "core/threads/MSemaphore.h"
#include "core/threads/MSynchronizationGuard.h"

#include <gtest/gtest.h>
#include <thread>

TEST(MLock, IsTakenForAScopeOrRaises)
{
    MLock lock;
    {
        const MLocker held(lock), again(lock);
        std::thread([&] { EXPECT_THROW(MLocker(lock, 0), MException); }).join();
    }
    std::thread([&] { EXPECT_NO_THROW(MLocker(lock, 0)); }).join();
    EXPECT_NO_THROW(MLocker(static_cast<MSynchronizer*>(nullptr), 0));
}

TEST(MLock, ReadWriteLockIsTakenForAScopeOrRaises)
{
    MERWLock lock;
    const MSynchronizationGuard held(&lock, MLockMode::Write);
    std::thread([&] { EXPECT_THROW(MSynchronizationGuard(&lock, MLockMode::Read, 0), MException); }).join();
    EXPECT_NO_THROW(MSynchronizationGuard(nullptr, MLockMode::Read, 0));
}

TEST(GlobalObjectLock, CanBeSharedByAnotherModule)
{
    struct Foreign final : MSynchronizer {
        // The comma returns 0, which MLocker takes as success; the depth shows whether the calls
        // are paired.
        int Lock(int) override { return ++depth, 0; }
        void Unlock() override { --depth; }
        int depth = 0;
    } foreign;
    MSynchronizer& own = GlobalObjectLock::Get();
    GlobalObjectLock::Replace(foreign);
    {
        const MLocker held(GlobalObjectLock::Get());
        EXPECT_EQ(foreign.depth, 1);
    }
    EXPECT_EQ(foreign.depth, 0);
    // The foreign lock is a local object, so the global one must be back before it goes.
    GlobalObjectLock::Replace(own);
}
