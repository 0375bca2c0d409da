#include "platform/os/MSystemSemaphore.h"
#include "platform/os/MSystemThread.h"

// A library with a thread that works until it is told to stop, also when the library has been unloaded meanwhile.
static MSystemSemaphore* stop;
static MSystemSemaphore* stopped;

extern "C" void StartSleeper(MSystemSemaphore& newStop, MSystemSemaphore& newStopped)
{
    stop = &newStop;
    stopped = &newStopped;
    MSystemThread thread;
    const auto sleep = [](void*) {
        stop->Wait();
        stopped->Release();
        return 0;
    };
    if (!thread.Create(sleep, nullptr))
        thread.Resume();
}
