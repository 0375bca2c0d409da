#pragma once

#include "dsp/MChannelLayout.h"
#include "dsp/MFade.h"

#include <array>

// Where the sound has to break off and start anew, it sinks from its last sample to silence, and the new one fades in.
// It belongs to the audio thread alone.
class MDeclicker {
public:
    // The new sound arrives after the latency.
    void BreakOff(double sampleRate, int latency);

    // Every block of the main bus goes through here, also the silent ones. Channels may be null.
    void Process(float* const* channels, int channelCount, int count);

private:
    std::array<float, busStride> last{}, held{};
    MFade release, entry;
};
