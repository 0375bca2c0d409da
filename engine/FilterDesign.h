#pragma once

#include "dsp/Butterworth.h"
#include "dsp/Filter.h"
#include "engine/FilterKind.h"

#include <array>
#include <span>

namespace ValtrixProcessorFilters {

// Where a band stands and how wide it is.
struct BandShape {
    double frequency;
    double sampleRate;
    double q; // of the resonant kinds
    double width; // for the other kinds: 0 (narrow or steep) to 1
    double order; // 0 to 10: how steep the kinds are that show a slope
};

// The sections of one band's filter. Designing allocates nothing, so that bands can be redesigned while they sound.
class FilterDesign {
public:
    // A band shelf has two slopes, and each can blend nine sections with ten.
    static constexpr int maximalSections = 2 * (2 * maximalButterworthSections - 1);

    struct Section : Filter {
        // How a peak or shelf follows the band's gain in dB: its amplitude is 10^(weight * gain / 40). With a weight of
        // 0 it takes the amplitude of the peak or shelf before it.
        double weight = 0;
        // Identifies the section across similar designs, in which its index may differ as sections are added or
        // dropped.
        int role = 0;
    };

    // Designs the filter that the band applies to the sound.
    void DesignHighOrder(FilterKind kind, double gain, const BandShape& band);
    // Designs the band's detector filter, which passes the part of the spectrum that the band changes.
    void DesignDetector(FilterKind kind, double gain, const BandShape& band);
    // Moves what DesignHighOrder made to another gain, at a fraction of its cost.
    void SetGain(double gain);

    void Clear() { count = 0; }
    void Assign(std::span<const Filter> filters);
    // Inserts a filter at the front, as for a detector's key filters.
    void Prepend(const Filter& filter);

    std::span<const Section> GetSections() const { return { sections.data(), static_cast<std::size_t>(count) }; }
    std::complex<double> GetResponse(double frequency, double sampleRate) const;

private:
    void AddSection(SectionType type, const FilterFrequency& frequency, double q, double weight = 1);
    void SetRoles(int firstSection, int firstRole);
    void AddButterworthSections(SectionType type, const FilterFrequency& frequency, int sectionCount, double weight);
    void AddResonantSections(SectionType type, const BandShape& band);
    void AddSlope(SectionType type, const FilterFrequency& frequency, double slope, double weight = 1);
    void AddUpperEdge(SectionType type, const BandShape& band, double frequency, double slope, double weight = 1);
    void AddBandPass(const BandShape& band, double slope);
    void AddOctaveShelves(SectionType type, double lowest, double sampleRate, int octaves, double weight);
    void DesignLowSlope(double gain, const BandShape& band);
    void DesignHighSlope(double gain, const BandShape& band);
    void ReachGainAt(double frequency, double gain, double sampleRate);
    void ScaleInput(double factor);
    void SubtractDirectSound();

    std::array<Section, maximalSections> sections;
    int count = 0;
};

} // namespace ValtrixProcessorFilters
