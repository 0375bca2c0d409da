#pragma once

#include <span>
#include <vector>

// Cuts a stream of samples into overlapping frames. However much they overlap, a sample is moved only once.
class MFrameCutter {
public:
    MFrameCutter(int frameSize, int hop);

    // Takes samples from the front until a frame is complete, and gives it; null when they run out first.
    const float* TakeFrame(std::span<const float>& samples);
    // The next frame holds nothing from before.
    void Restart() { missing = frameSize; }

private:
    int frameSize;
    int hop;
    std::vector<float> buffer; // of two frames
    int filled = 0;
    int missing; // for the next frame
};
