#pragma once

#include "dsp/Delay.h"
#include "dsp/MChannelLayout.h"
#include "dsp/MFade.h"

#include <array>

// The bypass: passes the input on bit for bit, delayed by the plugin's latency. Switching is a short cross-fade.
class MBypass {
public:
    // The first Switch after Prepare takes effect at once, without a fade.
    void Prepare(const MChannelLayout& newLayout, int latency, double sampleRate);

    void Clear(); // forgets the delayed input
    // Call it at the start of each block. The call is ignored while a fade is running.
    void Switch(bool on);
    // Whether the block is fully bypassed, so that the effect needn't run.
    bool IsOn() const { return isOn && !fade.IsRunning(); }

    // Unless IsOn, the outputs have to hold the processed sound, into which the delayed input is faded. When the bypass
    // ends, the fade waits for the latency, so that there is no gap.
    void Process(const float* const* inputs, float* const* outputs, int count);

private:
    void ProcessChannel(int slot, const float* input, float* output, int count);

    MChannelLayout layout;
    std::array<MAudioFilters::Delay, maximalChannels> delays;
    bool isOn = false;
    bool hasSounded = false;
    int fadeLength = 1;
    MFade fade; // the fade towards the state `isOn`
};
