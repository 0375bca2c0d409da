/*
 * Runs a thread's body and steers it by two signals: the flag `stop` says that the body has to
 * return, and the semaphore `wake` cuts a Pause short so that it notices. Start creates the
 * system's thread if needed and resumes it; Run then executes the body, stores its result,
 * announces the end and may delete the object.
 */
#include "core/threads/MThread.h"

#include "core/MGuard.h"
#include "core/text/Translate.h"

#include <chrono>
#include <thread>

void MThread::Create()
{
    const MLocker held(mutex);
    if (!thread.IsCreated() && thread.Create(Run, this))
        throw MException(Translate("Could not create system thread."));
}

void MThread::SetPriority(Priority priority)
{
    const MLocker held(mutex);
    // Takes the mutex a second time, which works only because it is recursive.
    Create();
    if (thread.SetPriority(priority))
        throw MException(Translate("Could not set thread priority."));
}

void MThread::Start()
{
    const MLocker held(mutex);
    stop = false;
    Create();
    thread.Resume();
}

void MThread::RequestStop()
{
    // Set before the wake-up, so that the Pause which this ends already returns false.
    stop = true;
    Wake();
}

bool MThread::Wait(int timeout)
{
    if (!thread.IsCreated())
        return true;
    if (!thread.Wait(timeout))
        return false;
    exitCode = -2;
    stop = false;
    return true;
}

void MThread::Stop()
{
    if (!thread.IsCreated())
        return;
    RequestStop();
    thread.Resume(); // one that was never started has to run to its end, too
    Wait();
}

void MThread::Sleep(int milliseconds)
{
    std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds));
}

bool MThread::Pause(int milliseconds)
{
    if (wake.Wait(milliseconds) == 0 && !isWakeConsumed)
        wake.Release();
    return !stop;
}

int MThread::Run(void* argument)
{
    MThread& own = *static_cast<MThread*>(argument);
    // Stopped before it began: neither the body nor OnThreadEnd runs, and nothing is posted.
    if (own.stop)
        return 0;
    // The local copy is what gets returned, since `own` may be deleted by then.
    const int exitCode = MGuard("MThreadProc", -1, [&] { return own.Thread(); });
    own.exitCode = exitCode;
    return MGuard("MThreadProc", -1, [&] {
        own.OnThreadEnd();
        if (own.eventProcessor != nullptr)
            own.onEnd.Post(*own.eventProcessor, { .thread = &own });
        if (own.autoDelete) {
            {
                // The inner scope unlocks the mutex before the delete, which destroys it.
                const MLocker started(own.mutex); // Start may not have returned yet
                own.thread.Detach();
            }
            delete &own;
        }
        return exitCode;
    });
}
