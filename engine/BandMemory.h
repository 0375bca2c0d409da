#pragma once

#include "dsp/MIIRCascadeDouble.h"
#include "engine/BandRecord.h"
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

    MBiquadMemory* GetChannels(int section) { return &memories[static_cast<std::size_t>(section * channelCount)]; }

private:
    int channelCount = 0;
    int sectionCount = 0;
    std::vector<MBiquadMemory> memories;
};

// What the sound leaves in one band or harmonic.
struct BandMemory {
    static constexpr int MaximalChannels = MIIRCascadeDouble::MaximalChannels;

    SectionMemory filter;
    SectionMemory detector;
    std::array<MEnvelopeFollower::Channel, MaximalChannels> followers;

    // Null for a band that doesn't sound: it starts from silence when it does again.
    void Fit(const BandRecord* record)
    {
        filter.Fit(record ? static_cast<int>(record->filter.GetSections().size()) : 0);
        const bool isDynamic = record && record->isDynamic;
        detector.Fit(isDynamic ? record->detector.GetSectionCount() : 0);
        if (!isDynamic)
            followers = {};
    }
};
