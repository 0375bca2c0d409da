#pragma once

#include "engine/EqualizerResponse.h"
#include "gui/graphs/MFunctionGraph.h"

// The ranges of all graphs of the equalizer: decimal logarithms of hertz, and dB.
constexpr MGraphRanges equalizerRanges{ audibleLogFrequencies, { -BandPoint::maximalGain, BandPoint::maximalGain } };

// The response of the equalizer on one channel.
class EqShapeGraph final : public MFunctionGraph {
public:
    explicit EqShapeGraph(int channel);

    // Updates the curve, and repaints only if it has changed. While both channels are filtered alike, or only one is
    // processed, only the first is shown.
    void Show(const EqualizerSettings& settings, int channelCount, double sampleRate,
        const EqualizerResponse::GainShifts& shifts);

private:
    void ComputeValues(const MGraphTransform& transform, std::span<double> values) override;

    EqualizerResponse response;
    EqualizerResponse::Frequencies computedFor; // reset after a change
};
