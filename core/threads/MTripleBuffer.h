#pragma once

#include <array>
#include <atomic>

// Hands a large value from one thread to another, and neither ever waits: one thread fills the next value while the
// other still uses the last one. Values that were replaced before they were taken are never seen.
template <typename T>
class MTripleBuffer {
public:
    // For the thread that gives. The value is an old one, whose memory can be used again.
    T& GetNext() { return values[next]; }
    void Send() { next = sent.exchange(next | isNew, std::memory_order_acq_rel) & ~isNew; }

    // For the thread that takes. Says whether there is a new value; what was taken before is lost then.
    bool Receive()
    {
        if (!(sent.load(std::memory_order_relaxed) & isNew))
            return false;
        taken = sent.exchange(taken, std::memory_order_acq_rel) & ~isNew;
        return true;
    }
    T& GetTaken() { return values[taken]; }

private:
    static constexpr int isNew = 4;

    std::array<T, 3> values;
    int next = 0;
    int taken = 1;
    std::atomic<int> sent = 2;
};
