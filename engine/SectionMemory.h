#pragma once

#include "platform/signal/MBiquad.h"

#include <algorithm>
#include <vector>

// What the sound of all channels leaves in the sections of a filter.
class SectionMemory {
public:
    void Prepare(int maximalSections, int newChannelCount)
    {
        channelCount = newChannelCount;
        memories.resize(static_cast<std::size_t>(maximalSections * channelCount));
        sectionCount = 0;
    }

    // Sections that stay go on, so that a filter can move without a click; further ones start from silence.
    void Fit(int newSectionCount)
    {
        for (int section = sectionCount; section < newSectionCount; ++section)
            std::fill_n(GetChannels(section), channelCount, MBiquadMemory());
        sectionCount = newSectionCount;
    }

    MBiquadMemory* GetChannels(int section) { return &memories[static_cast<std::size_t>(section * channelCount)]; }

private:
    int channelCount = 0;
    int sectionCount = 0;
    std::vector<MBiquadMemory> memories;
};
