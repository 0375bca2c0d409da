#pragma once

#include "dsp/MChannelLayout.h"

#include <array>
#include <atomic>

// The loudest sample of each channel of a bus since somebody last looked. The audio thread measures, the window thread
// looks.
class MMeterLevels {
public:
    void Measure(const float* const* channels, int channelCount, int count);
    // Starts again from silence.
    float Take(int channel) { return peaks[channel].exchange(0, std::memory_order_relaxed); }

private:
    std::array<std::atomic<float>, busStride> peaks = {};
};
