#include "dsp/MIIRCascadeDouble.h"

#include <algorithm>
#include <cmath>

using ValtrixProcessorFilters::Filter;
using ValtrixProcessorFilters::FilterFrequency;
using ValtrixProcessorFilters::SectionType;

void MIIRCascadeDouble::DesignLowPass(double frequency, double sampleRate, int slope)
{
    Design(SectionType::OnePoleLowPass, SectionType::LowPass, { frequency, sampleRate }, slope);
}

void MIIRCascadeDouble::DesignHighPass(double frequency, double sampleRate, int slope)
{
    Design(SectionType::OnePoleHighPass, SectionType::HighPass, { frequency, sampleRate }, slope);
}

void MIIRCascadeDouble::Design(SectionType onePole, SectionType twoPoles, const FilterFrequency& frequency, int slope)
{
    if (slope <= 0) {
        sections[0].Set(onePole, frequency, 1);
        sectionCount = 1;
        return;
    }
    sectionCount = 0;
    for (const double q : GetButterworthRow(slope))
        sections[sectionCount++].Set(twoPoles, frequency, q);
}

void MIIRCascadeDouble::DesignLoudnessPrefilter(double sampleRate)
{
    sections[0].Set(SectionType::HighShelf, 4, 1501.5, sampleRate, 0.7072);
    sections[1].Set(SectionType::HighPass, 0, 38.05, sampleRate, 0.5);
    sectionCount = 2;

    // A slight make-up gain, for full level where the ear is most sensitive.
    const double gain = std::pow(10, 0.00216);
    MBiquadCoefficients& coefficients = sections[1].coefficients;
    coefficients.b0 *= gain;
    coefficients.b1 *= gain;
    coefficients.b2 *= gain;
}

void MIIRCascadeDouble::ProcessBlock(
    Memory& memory, const float* const* in, float* const* out, int channelCount, int count) const
{
    std::array<MBiquadStage, maximalButterworthSections> stages;
    for (int i = 0; i < sectionCount; ++i)
        stages[i] = { &sections[i].coefficients, memory[i].data() };
    if (sectionCount > 0)
        ProcessBiquads({ stages.data(), static_cast<std::size_t>(sectionCount) }, in, out, channelCount, count);
    // A steeper filter that comes back later must not ring from old sound.
    std::fill(memory.begin() + sectionCount, memory.end(), Memory::value_type());
}

std::complex<double> MIIRCascadeDouble::GetResponse(std::complex<double> delay) const
{
    std::complex<double> response = 1;
    for (int i = 0; i < sectionCount; ++i)
        response *= sections[i].GetResponse(delay);
    return response;
}
