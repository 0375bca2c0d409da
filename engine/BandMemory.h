#pragma once

#include "dsp/MIIRCascadeDouble.h"
#include "engine/BandRecord.h"
#include "engine/SectionMemory.h"

// What the sound leaves in one band or harmonic.
struct BandMemory {
    static constexpr int mostChannels = MIIRCascadeDouble::mostChannels;

    SectionMemory filter;
    SectionMemory detector;
    std::array<MEnvelopeFollower::Channel, mostChannels> followers;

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
