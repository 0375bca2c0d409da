#pragma once

#include <memory>

// A counter that starts at 0. Waiting takes one from it, as soon as there is one.
class MSystemSemaphore {
public:
    MSystemSemaphore();
    ~MSystemSemaphore();

    // Milliseconds; below 0 without limit. False when the time has passed.
    bool Wait(int timeout = -1);
    void Release();

private:
    struct State;
    std::unique_ptr<State> state;
};
