#pragma once

#include <chrono>
#include <condition_variable>

// Waits for a condition; a time-out below 0 milliseconds sets no limit.
template <typename Condition>
bool WaitUntil(std::condition_variable& changed, std::unique_lock<std::mutex>& held, int timeout, Condition condition)
{
    if (timeout >= 0)
        return changed.wait_for(held, std::chrono::milliseconds(timeout), condition);
    changed.wait(held, condition);
    return true;
}
