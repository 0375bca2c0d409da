#pragma once

#include <memory>

// A recursive lock that can be waited for with a time-out, and that is free again when the thread holding it has ended.
class MSystemMutex {
public:
    MSystemMutex();
    ~MSystemMutex();

    // Milliseconds; below 0 without limit. False when the time has passed, or the system had no mutex left.
    bool Lock(int timeout = -1);
    void Unlock();

private:
    struct State;
    std::unique_ptr<State> state;
};
