/*
 * Tests the thread, lock, mutex, semaphore and clock wrappers with short real waits. Helper
 * threads are joined at once, so the steps run in a fixed order and only ownership differs between
 * them.
 */
#include "platform/os/MSystemThread.h"

#include "platform/os/MSystemClock.h"
#include "platform/os/MSystemLock.h"
#include "platform/os/MSystemMutex.h"
#include "platform/os/MSystemSemaphore.h"

#include <atomic>
#include <gtest/gtest.h>
#include <thread>

TEST(MSystemThread, RunsOnlyAfterItIsResumed)
{
    std::atomic<bool> ran = false;
    MSystemThread thread;
    EXPECT_TRUE(thread.Wait()) << "there is nothing to wait for";
    ASSERT_FALSE(thread.Create(
        [](void* argument) {
            *static_cast<std::atomic<bool>*>(argument) = true;
            return -7;
        },
        &ran));
    EXPECT_FALSE(thread.SetPriority(MThreadPriority::Idle));
    // The thread hasn't been resumed, so this wait has to run out.
    EXPECT_FALSE(thread.Wait(30));
    EXPECT_FALSE(ran);

    thread.Resume();
    int exitCode = 0;
    EXPECT_TRUE(thread.Wait(-1, &exitCode));
    EXPECT_EQ(exitCode, -7);
    // A successful wait also gives up the thread, while the one that timed out above left it
    // usable.
    EXPECT_FALSE(thread.IsCreated());
}

TEST(MSystemLock, IsRecursiveAndNeverWaitsToTry)
{
    MSystemLock lock;
    lock.Lock();
    EXPECT_TRUE(lock.TryLock());
    lock.Unlock();
    // Only another thread can see that one of the two locks is still held, as the owner would
    // always get in.
    std::thread([&] { EXPECT_FALSE(lock.TryLock()); }).join();
    lock.Unlock();
    std::thread([&] {
        EXPECT_TRUE(lock.TryLock());
        lock.Unlock();
    }).join();
}

TEST(MSystemMutex, IsFreeAgainWhenItsOwnerHasEnded)
{
    MSystemMutex mutex;
    // Ends without Unlock on purpose, and the mutex must not stay locked for good.
    std::thread([&] { EXPECT_TRUE(mutex.Lock()); }).join();
    EXPECT_TRUE(mutex.Lock());
    EXPECT_TRUE(mutex.Lock());
    std::thread([&] { EXPECT_FALSE(mutex.Lock(20)); }).join();
    mutex.Unlock();
    mutex.Unlock();
    std::thread([&] {
        EXPECT_TRUE(mutex.Lock(1000));
        mutex.Unlock();
    }).join();
}

TEST(MSystemSemaphore, CountsReleases)
{
    MSystemSemaphore semaphore;
    EXPECT_FALSE(semaphore.Wait(0));
    semaphore.Release();
    semaphore.Release();
    EXPECT_TRUE(semaphore.Wait(0));
    EXPECT_TRUE(semaphore.Wait());
    EXPECT_FALSE(semaphore.Wait(10));
}

TEST(MSystemClock, CanBeSetByTests)
{
    const MSystemTime utc = MSystemClock::GetUtc();
    EXPECT_GE(utc.year, 2020);
    const std::uint32_t before = MSystemClock::GetMilliseconds();
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
    // Unsigned subtraction stays right when the counter wraps round. The 5 ms of slack allow for a
    // coarse clock.
    EXPECT_GE(MSystemClock::GetMilliseconds() - before, 15u);

    MSystemClock::Reading reading = { 5, { 2009, 3, 7, 14, 5, 9, 250 }, { 2009, 3, 7, 15, 5, 9, 250 } };
    MSystemClock::Replace(&reading);
    // Replace keeps the pointer, so later changes show at once. The reading must live until
    // Replace(nullptr) brings the real clock back.
    reading.milliseconds = 6;
    EXPECT_EQ(MSystemClock::GetMilliseconds(), 6u);
    EXPECT_EQ(MSystemClock::GetUtc().hour, 14);
    EXPECT_EQ(MSystemClock::GetLocal().hour, 15);
    MSystemClock::Replace(nullptr);
    EXPECT_GE(MSystemClock::GetLocal().year, 2020);
}
