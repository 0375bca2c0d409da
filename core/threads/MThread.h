#pragma once

#include "core/events/MEvent.h"
#include "core/threads/MMutex.h"
#include "core/threads/MSemaphore.h"
#include "platform/os/MSystemThread.h"

#include <atomic>

class MThread;

struct MOnThreadNotifyParams {
    MEventProcessor* processor = nullptr;
    MThread* thread = nullptr;
};

// A thread with a body of its own, which works until it is asked to stop:
//
//     int Thread() override
//     {
//         do
//             Work();
//         while (Pause(50));
//         return 0;
//     }
//
// A subclass whose body uses members of the subclass calls Stop in its destructor. Static objects own no threads: a
// thread keeps the library loaded until it has ended.
class MThread : public MObject {
public:
    using Priority = MThreadPriority;

    MThread() = default;
    ~MThread() override { Stop(); }
    MThread(const MThread&) = delete;
    MThread& operator=(const MThread&) = delete;

    // Creates the system's thread, which waits for Start.
    void Create();
    void SetPriority(Priority priority); // may be called before Start
    void Start();

    // Ends the thread's current Pause, or else its next one. Never waits.
    void Wake() { wake.Release(); }
    // Asks the thread to stop and wakes it; doesn't wait for it to end.
    void RequestStop();
    // Waits for the thread to end, for `timeout` milliseconds or with -1 without limit. True when it has ended; it can
    // then be started again.
    bool Wait(int timeout = -1);
    void Stop();

    static void Sleep(int milliseconds);

    // The result of the body, -1 when it raised an exception; -2 while there is no result.
    int GetExitCode() const { return exitCode; }

    // Posted through eventProcessor, if one is set, when the body has ended.
    MEvent<MOnThreadNotifyParams> onEnd;
    MEventProcessor* eventProcessor = nullptr;

    // When set, the object deletes itself after the body's end. Nobody may own it, or wait for it.
    bool autoDelete = false;
    // When cleared, a wake-up is never used up: it ends every later Pause too. Set it before Start.
    bool isWakeConsumed = true;

protected:
    virtual int Thread() { return 0; }
    virtual void OnThreadEnd() { }

    // Sleeps until the time has passed or Wake is called. Returns false when the body has to return.
    bool Pause(int milliseconds);

private:
    static int Run(void* argument);

    std::atomic<int> exitCode = -2;
    std::atomic<bool> stop = false;
    MSemaphore wake;
    MMutex mutex; // guards creation, start and end
    MSystemThread thread;
};
