#pragma once

#include "dsp/Delay.h"
#include "dsp/MChannelLayout.h"
#include "dsp/MFade.h"

#include <array>

// What sounds while the plugin is switched off: the input, bit for bit, as late as the plugin makes it otherwise.
// Switching is a short cross-fade.
class MBypass {
public:
    // The first block afterwards needs no fade.
    void Prepare(const MChannelLayout& newLayout, int latency, double sampleRate);

    // At the beginning of each block. A fade that is running ends first.
    void Switch(bool on);
    // Nothing of the processed sound is heard in this block.
    bool IsOn() const { return isOn && !fade.IsRunning(); }

    // Otherwise the outputs hold the processed sound. After a pause that takes the latency to arrive, and until then
    // the input sounds on, so that there is no gap.
    void Process(const float* const* inputs, float* const* outputs, int count);

private:
    void ProcessChannel(int slot, const float* input, float* output, int count);

    MChannelLayout layout;
    std::array<MAudioFilters::Delay, maximalChannels> delays;
    bool isOn = false;
    bool hasSounded = false;
    int fadeLength = 1;
    MFade fade; // towards what `isOn` says
};
