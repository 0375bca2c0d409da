#include "platform/os/MSystemThread.h"

#include "platform/os/posix/PosixError.h"
#include "platform/os/posix/PosixWait.h"

#include <dlfcn.h>
#include <sys/resource.h>
#include <thread>
#include <unistd.h>

namespace {

// Programs may unload this library while threads of it run. Their code stays until the program ends.
void KeepLibrary()
{
    Dl_info info;
    if (dladdr(reinterpret_cast<void*>(&KeepLibrary), &info) != 0)
        dlopen(info.dli_fname, RTLD_NOW | RTLD_NOLOAD | RTLD_NODELETE);
}

} // namespace

struct MSystemThread::State {
    std::mutex guard;
    std::condition_variable changed;
    std::thread thread;
    pid_t id = 0;
    bool resumed = false;
    bool ended = false;
    int exitCode = 0;

    static void Run(std::shared_ptr<State> own, Body body, void* argument)
    {
        {
            std::unique_lock held(own->guard);
            own->id = gettid();
            own->changed.notify_all();
            own->changed.wait(held, [&] { return own->resumed; });
        }
        const int result = body(argument);
        std::lock_guard held(own->guard);
        own->exitCode = result;
        own->ended = true;
        own->changed.notify_all();
    }
};

MSystemThread::MSystemThread() = default;

MSystemThread::~MSystemThread()
{
    Detach();
}

void MSystemThread::Detach()
{
    if (state)
        state->thread.detach();
    state.reset();
}

std::error_code MSystemThread::Create(Body body, void* argument)
{
    KeepLibrary();
    auto created = std::make_shared<State>();
    std::unique_lock held(created->guard);
    try {
        created->thread = std::thread(State::Run, created, body, argument);
    } catch (const std::system_error& error) {
        return error.code();
    }
    created->changed.wait(held, [&] { return created->id != 0; });
    held.unlock();
    state = std::move(created);
    return {};
}

void MSystemThread::Resume()
{
    std::lock_guard held(state->guard);
    state->resumed = true;
    state->changed.notify_all();
}

std::error_code MSystemThread::SetPriority(MThreadPriority priority)
{
    // On POSIX any thread may lower its priority, but only a privileged user's may raise it.
    constexpr int niceness[] = { 19, 10, 5, 0, -5, -10, -20 };
    return PosixResult(setpriority(PRIO_PROCESS, state->id, niceness[static_cast<int>(priority)]) == 0);
}

bool MSystemThread::Wait(int timeout, int* exitCode)
{
    if (!state)
        return true;
    {
        std::unique_lock held(state->guard);
        if (!WaitUntil(state->changed, held, timeout, [this] { return state->ended; }))
            return false;
    }
    state->thread.join();
    if (exitCode != nullptr)
        *exitCode = state->exitCode;
    state.reset();
    return true;
}
