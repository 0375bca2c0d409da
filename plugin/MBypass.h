#pragma once

#include "plugin/Delay.h"
#include "plugin/MChannelLayout.h"

#include <array>

// What sounds while the plugin is switched off: the input, bit for bit, as late as the plugin makes it otherwise.
// Switching fades from one to the other, so that it doesn't click.
class MBypass {
public:
    void Prepare(const MChannelLayout& newLayout, int latency, double sampleRate);

    // At the beginning of each block.
    void Switch(bool on);
    // Nothing of the processed sound is heard in this block, so there is no need to process any.
    bool IsAlone() const { return isOn && processedPart == 0; }

    // The outputs hold the processed sound, if there is any.
    void Process(const float* const* inputs, float* const* outputs, int count);

private:
    void Mix(MAudioFilters::Delay& delay, const float* in, float* out, int count) const;

    MChannelLayout layout;
    std::array<MAudioFilters::Delay, maximalChannels> delays;
    bool isNew = true; // since Prepare, nothing has sounded that a fade could begin with
    bool isOn = false;
    int fadeLength = 1;
    int processedPart = 0; // of the fade's length
    int missing = 0; // samples until the processed sound arrives, which begins anew after a pause
};
