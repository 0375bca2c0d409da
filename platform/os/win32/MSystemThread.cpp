#include "platform/os/MSystemThread.h"

#include "platform/os/win32/WindowsError.h"
#include "platform/os/win32/WindowsTimeout.h"

struct MSystemThread::State {
    Body body;
    void* argument;
    HMODULE library = nullptr;
    HANDLE thread = nullptr;

    ~State() { CloseHandle(thread); }

    static DWORD WINAPI Run(void* parameter)
    {
        int exitCode;
        HMODULE library;
        {
            const std::unique_ptr<std::shared_ptr<State>> own(static_cast<std::shared_ptr<State>*>(parameter));
            exitCode = (*own)->body((*own)->argument);
            library = (*own)->library;
        }
        FreeLibraryAndExitThread(library, static_cast<DWORD>(exitCode));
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
    // Hosts may unload this library while threads of it run. Each one holds on to the code that it needs.
    GetModuleHandleExW(
        GET_MODULE_HANDLE_EX_FLAG_FROM_ADDRESS, reinterpret_cast<const wchar_t*>(&State::Run), &created->library);
    created->thread = CreateThread(nullptr, 0, State::Run, own.get(), CREATE_SUSPENDED, nullptr);
    if (created->thread == nullptr) {
        const std::error_code error = WindowsResult(false);
        FreeLibrary(created->library);
        return error;
    }
    own.release(); // the thread owns it now
    state = std::move(created);
    return {};
}

void MSystemThread::Resume()
{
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
