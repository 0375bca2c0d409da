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

    // A filter that keeps its number of sections goes on, so that it can move without a click. Any other starts from
    // silence.
    void Fit(int newSectionCount)
    {
        if (sectionCount != newSectionCount)
            std::fill_n(memories.begin(), newSectionCount * channelCount, MBiquadMemory());
        sectionCount = newSectionCount;
    }

    // Takes over the sound of another memory that was prepared alike.
    void Continue(const SectionMemory& other)
    {
        sectionCount = other.sectionCount;
        std::copy_n(other.memories.begin(), sectionCount * channelCount, memories.begin());
    }

    MBiquadMemory* GetChannels(int section) { return &memories[static_cast<std::size_t>(section * channelCount)]; }

private:
    int channelCount = 0;
    int sectionCount = 0;
    std::vector<MBiquadMemory> memories;
};
