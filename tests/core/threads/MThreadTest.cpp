/*
 * Runs small workers through start, pause, wake-up, stop and deletion, and checks what is left to
 * see after each. Worker counts its passes and ends in atomics, which the tests poll from outside.
 * Its end also reaches a Listener, but only once the test's thread processes the posted events.
 */
#include "core/threads/MThread.h"

#include <gtest/gtest.h>

namespace {

struct Worker : MThread {
    // Stopping has to happen here: the body uses members of Worker, which are gone when the base
    // destructor runs.
    ~Worker() override { Stop(); }
    int Thread() override
    {
        do
            ++passes;
        while (Pause(60'000));
        if (fails)
            throw MException("The body fails.");
        return 7;
    }
    void OnThreadEnd() override { ++ends; }

    std::atomic<int> passes = 0, ends = 0;
    bool fails = false;
};

struct Listener : MEventTarget {
    void OnEnd(const MOnThreadNotifyParams& params) { exitCode = params.thread->GetExitCode(); }
    int exitCode = 0;
};

} // namespace

TEST(MThread, RunsUntilItIsAskedToStop)
{
    MEventProcessor processor;
    Listener listener;
    Worker worker;
    worker.eventProcessor = &processor;
    worker.onEnd.Connect(&listener, &Listener::OnEnd);
    EXPECT_TRUE(worker.Wait()) << "it never ran";

    worker.SetPriority(MThread::Priority::Lowest);
    EXPECT_FALSE(worker.Wait(10)) << "created, but not started";
    EXPECT_EQ(worker.passes, 0);

    for (const bool fails : { false, true }) {
        worker.fails = fails;
        worker.passes = worker.ends = 0;
        worker.Start();
        while (worker.passes == 0)
            MThread::Sleep(1);
        worker.RequestStop(); // wakes it from a pause of a minute
        while (worker.ends == 0)
            MThread::Sleep(1);
        // OnThreadEnd has run but Wait hasn't, so the body's result can still be read: 7, or -1
        // after an exception. After Wait it is -2.
        EXPECT_EQ(worker.GetExitCode(), fails ? -1 : 7);
        EXPECT_TRUE(worker.Wait());
        EXPECT_EQ(worker.GetExitCode(), -2);
        // Set to 0 so that the -2 below can only come from the handler, which runs inside
        // ProcessPosted and thus after Wait.
        listener.exitCode = 0;
        processor.ProcessPosted();
        EXPECT_EQ(listener.exitCode, -2) << "the end is announced";
    }
}

TEST(MThread, EndsWithItsObject)
{
    Worker running, neverStarted;
    running.Start();
    neverStarted.Create();
    neverStarted.Stop();
    EXPECT_EQ(neverStarted.passes, 0);
    EXPECT_EQ(neverStarted.ends, 0);
}

TEST(MThread, MayDeleteItself)
{
    // A local class can't use its function's automatic variables, hence static; the reset below
    // serves repeated runs.
    static std::atomic<bool> deleted;
    struct Once : MThread {
        ~Once() override { deleted = true; }
    };
    deleted = false;
    auto* thread = new Once;
    thread->autoDelete = true;
    thread->Start();
    while (!deleted)
        MThread::Sleep(1);
}

TEST(MThread, CanKeepAWakeUpForAllLaterPauses)
{
    Worker worker;
    worker.isWakeConsumed = false;
    worker.Start();
    worker.Wake();
    // Each pause would last a minute, so five passes within some ten seconds show that one Wake
    // ended them all.
    for (int tries = 0; tries < 10'000 && worker.passes < 5; ++tries)
        MThread::Sleep(1);
    EXPECT_GE(worker.passes, 5);
}
