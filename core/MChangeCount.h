#pragma once

#include <atomic>
#include <cstdint>

// A version counter by which readers notice, without a lock, that their copy of some data is out of date. Writers call
// Count after a change, or while they still hold the data's lock; readers call Get before they copy. Any thread may do
// either, and neither waits.
class MChangeCount {
public:
    void Count() { ++count; }
    std::uint64_t Get() const { return count; }

private:
    std::atomic<std::uint64_t> count = 0;
};
