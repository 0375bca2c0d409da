#pragma once

#include "core/MShared.h"
#include "dsp/MChannelLayout.h"

#include <array>
#include <atomic>

// The highest level of each channel since somebody last looked, and how much sound that was. The audio thread measures,
// the window thread looks.
class MMeterLevels {
public:
    // The loudest samples of a block.
    void Measure(const float* const* channels, int channelCount, int count, double sampleRate);
    // The same in two steps, for levels that are known. One that is infinite or no number is ignored.
    void Raise(int channel, float level);
    void Advance(int channelCount, int count, double sampleRate);

    // Both start again from 0.
    float Take(int channel) { return peaks[channel].exchange(0, std::memory_order_relaxed); }
    double TakeSeconds() { return double(samples.exchange(0, std::memory_order_relaxed)) / rate; }
    int GetChannelCount() const { return measuredChannels; }

private:
    std::array<std::atomic<float>, busStride> peaks = {};
    std::atomic<std::int64_t> samples = 0;
    MShared<double> rate = 44100;
    MShared<int> measuredChannels = 2;
};
