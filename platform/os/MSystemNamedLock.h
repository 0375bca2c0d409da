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
    ~MSystemNamedLock(); // releases it, on the thread that took it

    // Once for an object. The name is short and plain; the time-out, in milliseconds, gives std::errc::timed_out.
    std::error_code Lock(const std::string& name, int timeout);

private:
    static constexpr std::intptr_t none = -1;
    std::intptr_t handle = none;
};
