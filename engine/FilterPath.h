#pragma once

#include "engine/BandProcessor.h"

// The way of the sound through the filters of one design: high-pass, low-pass, bands. It keeps what the sound leaves in
// them.
class FilterPath {
public:
    // All memory is taken here.
    void Prepare(int newChannelCount);
    void Reset();
    // What comes next runs through another design. Filters that are still there go on.
    void SetDesign(const EqualizerDesign& newDesign);
    // Goes on where the other path stands.
    void Continue(const FilterPath& other);

    // Up to BandProcessor::SliceLength samples in place.
    BandProcessor::Readings Process(const float* const* sideChains, float* const* sound, int count);

    float GetGain(int slot, int channel) const { return bands.GetGain(slot, channel); }

private:
    int channelCount = 0;
    const EqualizerDesign* design = nullptr;
    MIIRCascadeDouble::Memory highPassMemory{}, lowPassMemory{};
    BandProcessor bands;
};
