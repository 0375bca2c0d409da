#pragma once

#include "plugin/Delay.h"
#include "plugin/MChannelLayout.h"

#include <array>

// What sounds while the plugin is switched off: the input, bit for bit, as late as the plugin makes it otherwise.
class MBypass {
public:
    void Prepare(const MChannelLayout& newLayout, int latency);

    void Process(const float* const* inputs, float* const* outputs, int count);
    // While the plugin is on. It keeps up, so that switching it off leaves no gap and repeats nothing.
    void Skip(const float* const* inputs, int count);

private:
    MChannelLayout layout;
    std::array<MAudioFilters::Delay, maximalChannels> delays;
};
