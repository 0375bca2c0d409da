#pragma once

#include "engine/BandVoice.h"

#include <optional>
#include <utility>

// Runs a slice of sound through voices, one after the other. What the sound leaves behind stays in them.
class BandProcessor {
public:
    static constexpr int mostChannels = BandVoice::mostChannels;

    // Blocks are processed in slices, so that everything stays in the fastest memory and no block is too long.
    static constexpr int sliceLength = 256;
    using Samples = std::array<float, sliceLength>;
    struct Slice {
        std::array<float*, mostChannels> sound{};
        std::array<const float*, mostChannels> sideChains{}; // null for silence
        int count = 0;
    };

    // What the metered band did to the first two channels since the last call.
    using Readings = std::array<BandDetector::Reading, 2>;
    Readings TakeReadings() { return std::exchange(readings, {}); }

    // All memory is taken here.
    void Prepare(int newChannelCount);

    // Neighbours without dynamics run side by side, which costs little more than one of them. So they are only
    // collected here, and the sound has passed them after Finish.
    void Process(BandVoice& voice, const Slice& slice);
    // The same with a cross-fade between two voices. There is one share for all until Finish.
    void Fade(BandVoice& from, BandVoice& to, MRamp share, const Slice& slice);
    // For a voice that starts from silence: only a share of the sound runs through it, and the rest passes by. A sound
    // that began at once would make it ring.
    void Enter(BandVoice& voice, MRamp share, const Slice& slice);
    void Finish(const Slice& slice);

    // A copy of the sound, for the old side of a cross-fade; there is room for one.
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

    std::array<Samples, mostChannels> forked, passing, powers;
    Samples totalPower, bandGains, amplitudes;
    std::array<MBiquadCoefficients, sliceLength> coefficients;
};
