#pragma once

#include <atomic>
#include <cstdint>
#include <vector>

// A lock-free queue of samples from one writer to one reader. After an overflow it accepts nothing until the reader has
// emptied it and called PassGap, so that samples from before and after the gap are never joined.
class MSampleQueue {
public:
    static constexpr int capacity = 1 << 17;

    // For the writing thread.
    void Write(const float* source, int count);

    // For the reading thread. Prepare empties the queue; its first call allocates, and has to precede any Write.
    void Prepare();
    int GetWaiting() const { return static_cast<int>(written - read); }
    int Read(float* destination, int maximalCount);
    // True, once, when samples were lost between those read so far and the next ones.
    bool PassGap();

private:
    std::vector<float> samples;
    std::atomic<std::uint32_t> written = 0, read = 0; // sample counters, which wrap around
    std::atomic<bool> hasOverflowed = false;
};
