#pragma once

#include <memory>

// The fastest recursive lock of the system, for use within one process.
class MSystemLock {
public:
    MSystemLock();
    ~MSystemLock();

    void Lock();
    bool TryLock(); // never waits
    void Unlock();

private:
    struct State;
    std::unique_ptr<State> state;
};
