#pragma once

#include "core/MShared.h"
#include "dsp/MChannelLayout.h"

#include <array>
#include <atomic>

// The peak level of each channel since the meter last read it, and how much audio that covers. The audio thread writes,
// the GUI thread reads.
class MMeterLevels {
public:
    // Raises each channel's peak to the block's loudest sample.
    void Measure(const float* const* channels, int channelCount, int count, double sampleRate);
    // Measure in two steps, for levels that are already known. Infinite and NaN levels are ignored.
    void Raise(int channel, float level);
    void Advance(int channelCount, int count, double sampleRate);

    // These two return what has accumulated and reset it to 0.
    float Take(int channel) { return peaks[channel].exchange(0, std::memory_order_relaxed); }
    double TakeSeconds() { return double(samples.exchange(0, std::memory_order_relaxed)) / rate; }
    int GetChannelCount() const { return measuredChannels; }

private:
    std::array<std::atomic<float>, busStride> peaks = {};
    std::atomic<std::int64_t> samples = 0;
    MShared<double> rate = 44100;
    MShared<int> measuredChannels = 2;
};
