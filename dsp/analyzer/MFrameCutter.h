#pragma once

#include <span>
#include <vector>

// Cuts a stream of samples into overlapping frames. However much they overlap, a sample is moved only once.
class MFrameCutter {
public:
    MFrameCutter(int frameSize, int hop);

    // Consumes samples from the front of the span until a frame is complete, and returns it; null if they run out
    // first.
    const float* TakeFrame(std::span<const float>& samples);
    // Drops the buffered samples, so that the next frame holds only new ones.
    void Restart() { missing = frameSize; }

private:
    int frameSize;
    int hop;
    std::vector<float> buffer; // two frames long
    int filled = 0;
    int missing; // samples still needed for the next frame
};
