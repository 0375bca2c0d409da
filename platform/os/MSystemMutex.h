#pragma once

#include <memory>

// A recursive lock that can be waited for with a time-out, and that is free again when the thread holding it has ended.
class MSystemMutex {
public:
    MSystemMutex();
    ~MSystemMutex();

    bool IsValid() const { return state != nullptr; } // false when the system had none left
    // Milliseconds; below 0 without limit. False when the time has passed, and always for an invalid mutex.
    bool Lock(int timeout = -1);
    void Unlock();

private:
    struct State;
    std::unique_ptr<State> state;
};
