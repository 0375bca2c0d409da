#pragma once

#include "dsp/Delay.h"
#include "dsp/MChannelLayout.h"

#include <array>

// What sounds while the plugin is switched off: the input, bit for bit, as late as the plugin makes it otherwise.
class MBypass {
public:
    void Prepare(const MChannelLayout& newLayout, int latency);

    // At the beginning of each block.
    void Switch(bool on);
    bool IsOn() const { return isOn; }

    // While the plugin is on, the outputs hold the processed sound. After a pause that takes the latency to arrive, and
    // until then the input sounds on, so that there is no gap.
    void Process(const float* const* inputs, float* const* outputs, int count);

private:
    MChannelLayout layout;
    std::array<MAudioFilters::Delay, maximalChannels> delays;
    bool isOn = false;
    int missing = 0; // samples until the processed sound arrives
};
