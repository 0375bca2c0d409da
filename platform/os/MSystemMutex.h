#pragma once

#include <memory>

// A recursive lock that can be waited for with a time-out, and that is free again when the thread holding it has ended.
class MSystemMutex {
public:
    MSystemMutex();
    ~MSystemMutex();

    // The time-out is in milliseconds, negative for none. False when it has passed, or the mutex could not be created.
    bool Lock(int timeout = -1);
    void Unlock();

private:
    struct State;
    std::unique_ptr<State> state;
};
