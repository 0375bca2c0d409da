#pragma once

#include <atomic>

// A number that one thread may write while others read it, each access whole: a setting that the audio thread uses
// while windows and hosts change it. It costs what a plain number costs. It orders nothing else: what belongs to
// several numbers at once needs a lock.
template <typename T>
class MShared {
public:
    MShared(T value = {})
        : value(value)
    {
    }
    MShared(const MShared& other)
        : value(other)
    {
    }
    MShared& operator=(const MShared& other) { return *this = static_cast<T>(other); }
    MShared& operator=(T newValue)
    {
        value.store(newValue, std::memory_order_relaxed);
        return *this;
    }
    operator T() const { return value.load(std::memory_order_relaxed); }

private:
    std::atomic<T> value;
};
