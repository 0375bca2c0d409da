#pragma once

#include <memory>
#include <system_error>

enum class MThreadPriority { Idle, Lowest, Low, Normal, High, Highest, Critical };

// A native thread. Destroying this object detaches the thread.
class MSystemThread {
public:
    using Body = int (*)(void* argument); // the result is the exit code

    MSystemThread();
    ~MSystemThread();

    // The new thread runs nothing before Resume.
    std::error_code Create(Body body, void* argument);
    bool IsCreated() const { return state != nullptr; }
    void Resume();
    std::error_code SetPriority(MThreadPriority priority);

    // Lets the thread run on without this object.
    void Detach();
    // Waits for the thread to end, for `timeout` milliseconds or, if negative, without limit. True when it has ended;
    // the object is then empty again.
    bool Wait(int timeout = -1, int* exitCode = nullptr);

private:
    struct State;
    std::shared_ptr<State> state;
};
