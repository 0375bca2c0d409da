#pragma once

#include "dsp/Butterworth.h"
#include "dsp/Filter.h"

#include <array>

// A cascade of biquad sections. A slope is an index: 0 is 6 dB/oct (one pole), k from 1 to 10 is a Butterworth filter
// of 12 k dB/oct.
class MIIRCascadeDouble {
public:
    static constexpr int maximalBusChannels = 8;

    void DesignLowPass(double frequency, double sampleRate, int slope);
    void DesignHighPass(double frequency, double sampleRate, int slope);
    // Designs the K-weighting filter of loudness measurement: it boosts the highs and cuts the lowest frequencies.
    void DesignLoudnessPrefilter(double sampleRate);

    // The filter state of every section and channel. It outlasts a new design, so that a moving filter doesn't click.
    using Memory = std::array<std::array<MBiquadMemory, maximalBusChannels>, maximalButterworthSections>;

    // `out` may be `in`. Without any section nothing is written.
    void ProcessBlock(Memory& memory, const float* const* in, float* const* out, int channelCount, int count) const;

    std::span<const ValtrixProcessorFilters::Filter> GetSections() const
    {
        return std::span(sections).first(sectionCount);
    }
    std::complex<double> GetResponse(std::complex<double> delay) const;

private:
    void Design(ValtrixProcessorFilters::SectionType onePole, ValtrixProcessorFilters::SectionType twoPoles,
        const ValtrixProcessorFilters::FilterFrequency& frequency, int slope);

    std::array<ValtrixProcessorFilters::Filter, maximalButterworthSections> sections;
    int sectionCount = 0;
};
