#pragma once

#include "core/MShared.h"
#include "engine/BandMemory.h"
#include "engine/EqualizerDesign.h"

// Runs sound through the bands of a design, one after the other, and keeps what the sound leaves in them.
class BandProcessor {
public:
    static constexpr int mostChannels = BandMemory::mostChannels;

    // All memory is taken here.
    void Prepare(int newChannelCount);
    void Reset();
    // Call it for every new design before sound runs through it, and after every reset.
    void Fit(const EqualizerDesign& design);

    // What the metered band did, for the first two channels.
    using Readings = std::array<BandDetector::Reading, 2>;
    // The side chains are read only by bands that listen to them.
    Readings Process(const EqualizerDesign& design, const float* const* sideChains, float* const* sound, int count);

    // Any thread may read it: the gain in dB that a dynamic band has reached, its own included.
    float GetGain(int slot, int channel) const { return gains[slot][channel]; }

private:
    // Blocks are processed in slices, so that everything stays in the fastest memory and no block is too long.
    static constexpr int sliceLength = 256;
    using Samples = std::array<float, sliceLength>;

    struct Slice {
        std::array<float*, mostChannels> sound{};
        const float* const* sideChains; // of the whole block
        int start;
        int count;
    };
    struct ChannelRange {
        int first, count;
    };

    Readings ProcessSlice(const EqualizerDesign& design, const Slice& slice);
    Readings Monitor(const BandRecord& band, const Slice& slice);
    void FilterStatic(std::span<const BandRecord> bands, const Slice& slice);
    void FilterStatic(std::span<const BandRecord> bands, ChannelRange range, const Slice& slice);
    Readings FilterDynamic(const BandRecord& band, const Slice& slice);

    // The channels on which the gain of a dynamic band acts.
    ChannelRange GetDynamicRange(const BandRecord& band) const;

    void Listen(const BandRecord& band, const Slice& slice, float* const* heard);
    void MeasurePowers(const BandRecord& band, const Slice& slice);
    BandDetector::Reading FollowPower(const BandRecord& band, int channel, int count);
    void ApplyGains(const BandRecord& band, ChannelRange range, const Slice& slice);

    int channelCount = 0;
    std::vector<BandMemory> memories; // by slot
    std::vector<MBiquadStage> stages;
    std::array<Samples, mostChannels> powers;
    Samples totalPower, bandGains, amplitudes;
    std::array<MBiquadTaps, sliceLength> taps;
    std::array<std::array<MShared<float>, 2>, EqualizerDesign::maximalRecords> gains;
};
