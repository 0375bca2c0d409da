#include "platform/os/MSystemThread.h"

#include "platform/os/win32/WindowsPath.h"
#include "platform/os/win32/WindowsTimeout.h"

#include <atomic>

struct MSystemThread::State {
    Body body;
    void* argument;
    HANDLE thread = nullptr;
    bool resumed = false;
    std::atomic<bool> returned = false;

    ~State() { CloseHandle(thread); }

    static DWORD WINAPI Run(void* parameter)
    {
        int exitCode;
        {
            const std::unique_ptr<std::shared_ptr<State>> own(static_cast<std::shared_ptr<State>*>(parameter));
            exitCode = (*own)->body((*own)->argument);
            (*own)->returned = true;
        }
        return static_cast<DWORD>(exitCode);
    }
};

MSystemThread::MSystemThread() = default;
MSystemThread::~MSystemThread() = default;

void MSystemThread::Detach()
{
    state.reset();
}

std::error_code MSystemThread::Create(Body body, void* argument)
{
    auto created = std::make_shared<State>();
    created->body = body;
    created->argument = argument;
    auto own = std::make_unique<std::shared_ptr<State>>(created);
    created->thread = CreateThread(nullptr, 0, State::Run, own.get(), CREATE_SUSPENDED, nullptr);
    if (created->thread == nullptr)
        return WindowsResult(false);
    own.release(); // the thread's now
    state = std::move(created);
    return {};
}

void MSystemThread::Resume()
{
    state->resumed = true;
    ResumeThread(state->thread);
}

std::error_code MSystemThread::SetPriority(MThreadPriority priority)
{
    constexpr int priorities[] = { THREAD_PRIORITY_IDLE, THREAD_PRIORITY_LOWEST, THREAD_PRIORITY_BELOW_NORMAL,
        THREAD_PRIORITY_NORMAL, THREAD_PRIORITY_ABOVE_NORMAL, THREAD_PRIORITY_HIGHEST, THREAD_PRIORITY_TIME_CRITICAL };
    return WindowsResult(SetThreadPriority(state->thread, priorities[static_cast<int>(priority)]));
}

bool MSystemThread::Wait(int timeout, int* exitCode)
{
    if (!state)
        return true;
    if (WaitForSingleObject(state->thread, ToWindowsTimeout(timeout)) != WAIT_OBJECT_0)
        return false;
    DWORD result = 0;
    GetExitCodeThread(state->thread, &result);
    if (exitCode != nullptr)
        *exitCode = static_cast<int>(result);
    state.reset();
    return true;
}

// The system holds its loader lock while it unloads a library, and a thread needs that lock to start and to end. A
// thread whose body has returned only waits for the lock and must be left alone: killed there, it would take the lock
// with it.
void MSystemThread::End()
{
    if (!state)
        return;
    constexpr int patience = 1000;
    for (int i = 0; i < patience && state->resumed && !state->returned; ++i)
        if (WaitForSingleObject(state->thread, 1) == WAIT_OBJECT_0) // at the end of the process all are dead already
            break;
    if (state->returned)
        Sleep(1); // lets it take its last steps in this library's code
    else
        TerminateThread(state->thread, static_cast<DWORD>(-1));
    state.reset();
}
