#pragma once

#include <memory>
#include <system_error>

enum class MThreadPriority { Idle, Lowest, Low, Normal, High, Highest, Critical };

// One thread of the system. Destroying this object leaves the thread to itself.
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

    // Leaves the thread to itself.
    void Detach();
    // Milliseconds; below 0 without limit. True when the thread has ended; the object is empty again then.
    bool Wait(int timeout = -1, int* exitCode = nullptr);

private:
    struct State;
    std::shared_ptr<State> state;
};
