#pragma once

#include "engine/EqualizerResponse.h"
#include "gui/graphs/MFunctionGraph.h"

// Decimal logarithms of hertz and dB, for all graphs of the equalizer.
constexpr MGraphRanges equalizerRanges{ audibleLogFrequencies, { -BandPoint::maximalGain, BandPoint::maximalGain } };

// The response of the equalizer on one channel.
class EqShapeGraph final : public MFunctionGraph {
public:
    explicit EqShapeGraph(int channel);

    // Paints only when the curve is another one. While the channels are filtered alike, the first stands for both.
    void Show(const EqualizerSettings& settings, double sampleRate, const EqualizerResponse::GainShifts& shifts);

private:
    void ComputeValues(const MGraphTransform& transform, std::span<double> values) override;

    EqualizerResponse response;
    EqualizerResponse::Frequencies computedFor; // none after a change
};
