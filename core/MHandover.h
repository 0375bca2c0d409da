#pragma once

#include <array>
#include <atomic>

// Hands a large value from one thread to another, and neither ever waits: one thread fills the next value while the
// other still uses the last ones. Values that were replaced before they were taken are never seen.
template <typename T>
class MHandover {
public:
    // For the thread that gives. The value is an old one, whose memory can be used again.
    T& GetNext() { return values[next]; }
    void Send() { next = sent.exchange(next | IsNew, std::memory_order_acq_rel) & ~IsNew; }

    // For the thread that takes. Says whether there is a new value; what was taken before stays as the previous one.
    bool Receive()
    {
        if (!(sent.load(std::memory_order_relaxed) & IsNew))
            return false;
        const int received = sent.exchange(previous, std::memory_order_acq_rel) & ~IsNew;
        previous = taken;
        taken = received;
        return true;
    }
    T& GetTaken() { return values[taken]; }
    T& GetPrevious() { return values[previous]; }

private:
    static constexpr int IsNew = 4;

    std::array<T, 4> values;
    int next = 0;
    int taken = 1;
    int previous = 2;
    std::atomic<int> sent = 3;
};
