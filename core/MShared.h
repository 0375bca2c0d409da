#pragma once

#include <atomic>

// A number with relaxed atomic access, for a setting that the audio thread reads while windows and hosts change it. It
// is as cheap as a plain number, and orders no other memory access: several numbers that have to agree need a lock.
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
