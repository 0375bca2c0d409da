#pragma once

#include "dsp/MEnvelopeComputer.h"
#include "dsp/MEnvelopeFollower.h"
#include "engine/BandPoint.h"
#include "engine/FilterDesign.h"

// Turns the level that a dynamic band detects into the gain that it adds. It holds no audio state: the caller keeps the
// sections' memories and the follower's channels.
class BandDetector {
public:
    static constexpr int maximalSections = 2 + 2 * maximalButterworthSections; // key filters and two edges

    // `depth` is the gain in dB at full level. `gainCurve` has to be prepared from the band's gain shape.
    void Design(const BandPoint& band, const ValtrixProcessorFilters::BandShape& shape, double depth,
        MEnvelopeComputer& gainCurve);
    void ScaleDepth(double factor);
    void SetTimes(const MEnvelopeFollower::Settings& times);
    double GetAttackLength() const { return attackLength; } // samples

    bool UsesSideChain() const { return usesSideChain; }
    // The channel link: from 0, where each channel uses its own level, to 1, where all use their common level.
    double GetLink() const { return link; }

    // The filters through which the band listens.
    std::span<const ValtrixProcessorFilters::FilterDesign::Section> GetSections() const { return filter.GetSections(); }

    struct Reading {
        float level = 0;
        float lowestGain = 0; // dB
        float highestGain = 0;

        Reading Join(const Reading& next) const;
    };
    // Replaces a block of powers by gains in dB. Powers are scaled so that a sine's is its squared amplitude. `reading`
    // may be null.
    void ComputeGains(MEnvelopeFollower::Channel& channel, float* block, int count, Reading* reading) const;

private:
    void AddKeyFilter(ValtrixProcessorFilters::SectionType type, double frequency, double sampleRate, double width);

    bool usesSideChain = false;
    double link = 1;
    ValtrixProcessorFilters::FilterDesign filter;

    MEnvelopeFollower follower;
    double attackLength = 0;
    float levelGain = 1;
    MDynamicBandEqShape shape = MDynamicBandEqShape::Linear;
    float threshold = 0; // in the units of the shape
    MEnvelopeComputer* gainCurve = nullptr;
    float gainShift = 0;
    float gainScale = 1;
    float depth = 0;
    // The most dB that the gain moves, up or down: compensation raises `depth`, and a shifted curve leads past 0 dB.
    float limit = 0;
};
