#pragma once

#include "dsp/MEnvelopeComputer.h"
#include "dsp/MEnvelopeFollower.h"
#include "engine/BandPoint.h"
#include "engine/FilterDesign.h"

// Turns what a dynamic band hears into the gain that it adds. It holds no sound: what the sound leaves behind stays
// with the caller, in the memories of the sections and a channel of the follower.
class BandDetector {
public:
    static constexpr int maximalSections = 2 + 2 * maximalButterworthSections; // key filters and two edges

    // The depth is the gain in dB at full level. The curve has to be prepared from the band's gain shape.
    void Design(const BandPoint& band, const ValtrixProcessorFilters::BandShape& shape, double depth,
        MEnvelopeComputer& gainCurve);
    void SetTimes(const MEnvelopeFollower::Settings& times);
    double GetAttackLength() const { return attackLength; } // samples

    bool UsesSideChain() const { return usesSideChain; }
    // How much of the level is that of all channels, 0 to 1.
    double GetLink() const { return link; }

    // The filters through which the band listens.
    std::span<const ValtrixProcessorFilters::FilterDesign::Section> GetSections() const { return filter.GetSections(); }

    struct Reading {
        float level = 0;
        float lowestGain = 0; // dB
        float highestGain = 0;

        Reading Join(const Reading& next) const;
    };
    // Replaces powers by gains in dB. A sine has the power of its squared amplitude. The reading may be null.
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
    float limit = 0; // the gain never passes it, however deep a narrow band has to reach
};
