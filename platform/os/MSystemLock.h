#pragma once

#include <cstddef>

// The fastest recursive lock of the system, for use within one process. Making one takes no memory and never fails.
class MSystemLock {
public:
    MSystemLock();
    ~MSystemLock();
    MSystemLock(const MSystemLock&) = delete;
    MSystemLock& operator=(const MSystemLock&) = delete;

    void Lock();
    bool TryLock(); // never waits
    void Unlock();

private:
    struct State;
    State& GetState();

    alignas(void*) std::byte place[40]; // where the State is
};
