#pragma once

#include "engine/BandVoice.h"

#include <optional>
#include <utility>

// Runs a slice of audio through voices, one after the other. The filter state is kept in the voices.
class BandProcessor {
public:
    static constexpr int maximalBusChannels = BandVoice::maximalBusChannels;

    // Blocks are processed in slices of this length, so that the work buffers stay in the cache and blocks may be any
    // size.
    static constexpr int sliceLength = 256;
    using Samples = std::array<float, sliceLength>;
    struct Slice {
        std::array<float*, maximalBusChannels> sound{};
        std::array<const float*, maximalBusChannels> sideChains{}; // null for silence
        int count = 0;
    };

    // Level and gain of the metered band in the first two channels since the last call.
    using Readings = std::array<BandDetector::Reading, 2>;
    Readings TakeReadings() { return std::exchange(readings, {}); }

    // Allocates all memory.
    void Prepare(int newChannelCount);

    // Runs the slice through a voice. Consecutive voices without dynamics are only collected here and then filtered
    // together, which costs little more than one of them; so the slice is complete only after Finish.
    void Process(BandVoice& voice, const Slice& slice);
    // Like Process, with a cross-fade between two voices. All fades up to the next Finish use the same `share`.
    void Fade(BandVoice& from, BandVoice& to, MRamp share, const Slice& slice);
    // Like Process, for a voice that starts from silence: only `share` of the audio runs through it, and the rest
    // bypasses it. An abrupt start would make it ring.
    void Enter(BandVoice& voice, MRamp share, const Slice& slice);
    void Finish(const Slice& slice);

    // Fork copies the slice for the old side of a cross-fade, one at a time; Join mixes the two again.
    Slice Fork(const Slice& slice);
    void Join(const Slice& fork, const Slice& slice, MRamp share) const;

private:
    struct ChannelRange {
        int first, count;
    };

    void Collect(BandVoice& voice, int record, BandVoice* from, const Slice& slice);
    void FilterCollected(ChannelRange range, const Slice& slice);

    void Monitor(BandVoice& voice, const Slice& slice);
    void FilterDynamic(BandVoice& voice, int record, const Slice& slice);
    // The channels on which the gain of a dynamic band acts.
    ChannelRange GetDynamicRange(const BandDesign& design) const;
    void Listen(BandVoice& voice, int record, const Slice& slice, float* const* heard);
    void MeasurePowers(BandVoice& voice, int record, const Slice& slice);
    void FollowPower(BandVoice& voice, int record, int channel, int count);
    void ApplyGains(BandVoice& voice, int record, ChannelRange range, const Slice& slice);

    int channelCount = 0;
    Readings readings{};

    // The sections that are collected, and what they have in common.
    std::vector<MBiquadStage> stages;
    bool isLeft = true, isRight = true;
    std::optional<MRamp> fade;

    std::array<Samples, maximalBusChannels> forked, passing, powers;
    Samples totalPower, bandGains, amplitudes;
    std::array<MBiquadCoefficients, sliceLength> coefficients;
};
