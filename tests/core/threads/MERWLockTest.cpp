/*
 * Checks a lock that lets many threads read or one write, and that a thread may take again while
 * it holds it. OtherGets probes from a fresh thread, since the lock answers its present holder
 * differently from a stranger. The first test walks through the modes in order; the others run
 * threads against each other and watch flags or a counter for a write that overlapped.
 */
#include "core/threads/MERWLock.h"

#include <atomic>
#include <gtest/gtest.h>
#include <thread>
#include <vector>

namespace {

// Tries the lock on another thread.
bool OtherGets(MERWLock& lock, MLockMode mode, int timeout = 0)
{
    bool acquired = false;
    std::thread([&] {
        acquired = lock.Acquire(mode, timeout);
        // A probe that got in releases on its own thread, so it leaves no hold behind.
        if (acquired)
            lock.Release(mode);
    }).join();
    return acquired;
}

} // namespace

TEST(MERWLock, LetsManyReadOrOneWrite)
{
    MERWLock lock;
    ASSERT_TRUE(lock.Acquire(MLockMode::Read));
    EXPECT_TRUE(OtherGets(lock, MLockMode::Read));
    EXPECT_FALSE(OtherGets(lock, MLockMode::Write));
    EXPECT_TRUE(OtherGets(lock, MLockMode::Read)) << "a writer that gave up holds nobody back";

    ASSERT_TRUE(lock.Acquire(MLockMode::Write, 0)) << "the only reader may write";
    EXPECT_FALSE(OtherGets(lock, MLockMode::Read, 10));
    EXPECT_TRUE(lock.Acquire(MLockMode::Read, 0)) << "a writer may read";
    lock.Release(MLockMode::Read);
    lock.Release(MLockMode::Write);
    EXPECT_FALSE(OtherGets(lock, MLockMode::Write)) << "still read";
    lock.Release(MLockMode::Read);
    EXPECT_TRUE(OtherGets(lock, MLockMode::Write));
}

TEST(MERWLock, WaitingWriterHoldsBackNewReadersOnly)
{
    MERWLock lock;
    ASSERT_TRUE(lock.Acquire(MLockMode::Read));
    std::atomic<bool> written = false;
    std::thread writer([&] {
        lock.Acquire(MLockMode::Write);
        written = true;
        lock.Release(MLockMode::Write);
    });
    // A refused read shows that the writer waits, as this thread merely reads and keeps no other
    // reader out.
    while (OtherGets(lock, MLockMode::Read))
        std::this_thread::yield(); // until the writer waits
    // The waiting writer needs this thread to stop reading, so holding back its second read could
    // leave both stuck.
    EXPECT_TRUE(lock.Acquire(MLockMode::Read, 0));
    lock.Release(MLockMode::Read);
    EXPECT_FALSE(written);
    lock.Release(MLockMode::Read);
    writer.join();
    EXPECT_TRUE(OtherGets(lock, MLockMode::Read));
}

TEST(MERWLock, ReadersThatAllWantToWriteTakeTurns)
{
    MERWLock lock;
    int counter = 0;
    std::vector<std::thread> threads;
    for (int i = 0; i < 8; ++i)
        threads.emplace_back([&] {
            for (int turn = 0; turn < 10'000; ++turn) {
                lock.Acquire(MLockMode::Read);
                // Several threads can read here and ask to write, each waiting for the others to
                // stop reading. Unless one may write beside such waiting readers, none gets on.
                lock.Acquire(MLockMode::Write);
                ++counter;
                lock.Release(MLockMode::Write);
                lock.Release(MLockMode::Read);
            }
        });
    for (std::thread& thread : threads)
        thread.join();
    EXPECT_EQ(counter, 80'000);
}

TEST(MERWLock, ReaderWhoseTimeIsUpNeverReadsBesideAWriter)
{
    MERWLock lock;
    std::atomic<bool> reading = false, writing = false, hasLeft = false;
    ASSERT_TRUE(lock.Acquire(MLockMode::Read));
    std::thread other([&] {
        lock.Acquire(MLockMode::Read);
        reading = true;
        if (lock.Acquire(MLockMode::Write, 50))
            lock.Release(MLockMode::Write);
        // Whether or not the time ran out, this thread still reads, so Acquire may not come back
        // in the middle of the main thread's write.
        EXPECT_FALSE(writing);
        lock.Release(MLockMode::Read);
        hasLeft = true;
    });
    // Until the other one waits for this thread to stop reading. A busy machine may miss that moment.
    while (!reading || (!hasLeft && OtherGets(lock, MLockMode::Read)))
        std::this_thread::yield();
    ASSERT_TRUE(lock.Acquire(MLockMode::Write));
    writing = true;
    std::this_thread::sleep_for(std::chrono::milliseconds(100));
    writing = false;
    lock.Release(MLockMode::Write);
    lock.Release(MLockMode::Read);
    other.join();
}
