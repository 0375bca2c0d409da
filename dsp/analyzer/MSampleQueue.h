#pragma once

#include <atomic>
#include <cstdint>
#include <vector>

// Hands samples from one thread to another, and neither ever waits. When it runs full, it takes nothing more until the
// reader has emptied it and noticed the gap: sound from before and after is never taken for one piece.
class MSampleQueue {
public:
    static constexpr int capacity = 1 << 17;

    // For the thread that gives.
    void Write(const float* source, int count);

    // For the thread that takes. Prepare empties the queue; its first call takes the memory, before any Write.
    void Prepare();
    int GetWaiting() const { return static_cast<int>(written - read); }
    int Read(float* destination, int mostCount);
    // True, once, when samples were lost between those read so far and the next ones.
    bool PassGap();

private:
    std::vector<float> samples;
    std::atomic<std::uint32_t> written = 0, read = 0; // they wrap around
    std::atomic<bool> hasOverflowed = false;
};
