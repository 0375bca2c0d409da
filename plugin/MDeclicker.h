#pragma once

#include "dsp/MChannelLayout.h"
#include "dsp/MFade.h"

#include <array>

// Hides a break in the audio: the last sample before it fades to silence, and the new audio fades in. For the audio
// thread only.
class MDeclicker {
public:
    // Marks a break. The fade-in starts after `latency` samples, when the new audio arrives.
    void BreakOff(double sampleRate, int latency);

    // Every block of the main bus goes through here, also the silent ones. Channels may be null.
    void Process(float* const* channels, int channelCount, int count);

private:
    std::array<float, busStride> last{}, held{};
    MFade release, entry;
};
