#pragma once

#include <cstdint>
#include <string>
#include <system_error>

// A lock that all programs on this machine know by its name. It leaves nothing on the disk, and comes free when its
// holder is killed. The thread that holds a name may take it again through another object.
class MSystemNamedLock {
public:
    MSystemNamedLock() = default;
    MSystemNamedLock(const MSystemNamedLock&) = delete;
    MSystemNamedLock& operator=(const MSystemNamedLock&) = delete;
    ~MSystemNamedLock(); // releases the lock; must run on the thread that took it

    // Call it once per object, with a short, plain name. Gives std::errc::timed_out after `timeout` milliseconds.
    std::error_code Lock(const std::string& name, int timeout);

private:
    static constexpr std::intptr_t none = -1;
    std::intptr_t handle = none;
};
