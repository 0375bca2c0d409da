#pragma once

#include <memory>

// A counting semaphore that starts at 0.
class MSystemSemaphore {
public:
    MSystemSemaphore();
    ~MSystemSemaphore();

    // The time-out is in milliseconds, negative for none. False when it has passed.
    bool Wait(int timeout = -1);
    void Release();

private:
    struct State;
    std::unique_ptr<State> state;
};
