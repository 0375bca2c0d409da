#include "engine/FilterDesign.h"

#include "core/Decibels.h"
#include "core/RoundHalfUp.h"
#include "values/AudibleRange.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace ValtrixProcessorFilters {

namespace {

constexpr double plainQ = std::numbers::sqrt2 / 2;

// A band that has two edges has them this factor below and above its frequency.
double GetEdgeRatio(const BandShape& band)
{
    return std::exp2(3 * band.width) + 0.1;
}

// Roles: groups of sections are this far apart, and the upper edge of a band lies beyond all groups.
constexpr int rolesPerGroup = maximalButterworthSections;
constexpr int rolesPerEdge = rolesPerGroup * maximalButterworthSections;

double SlopeOfWidth(double width)
{
    return (1 - width) * (1 - width) * 10;
}

} // namespace

void FilterDesign::DesignHighOrder(FilterKind kind, double gain, const BandShape& band)
{
    const FilterFrequency frequency(band.frequency, band.sampleRate);
    count = 0;
    switch (kind) {
    case FilterKind::Peak:
        AddSection(SectionType::Peak, frequency, band.q);
        break;
    case FilterKind::BandShelfA:
    case FilterKind::BandShelfB: {
        // A shelf up at the lower edge and one down at the upper edge leave the gain between them.
        const double softness = 1 - 0.7 * std::sqrt(band.width);
        const double slope = kind == FilterKind::BandShelfA ? softness * softness * 10 : band.order;
        const double ratio = GetEdgeRatio(band);
        AddSlope(SectionType::HighShelf, { band.frequency / ratio, band.sampleRate }, slope, 1);
        AddUpperEdge(SectionType::HighShelf, band, band.frequency * ratio, slope, -1);
        break;
    }
    case FilterKind::LowShelf:
        AddSlope(SectionType::LowShelf, frequency, SlopeOfWidth(band.width));
        break;
    case FilterKind::HighShelf:
        AddSlope(SectionType::HighShelf, frequency, SlopeOfWidth(band.width));
        break;
    case FilterKind::LowSlope:
        DesignLowSlope(gain, band);
        break;
    case FilterKind::HighSlope:
        DesignHighSlope(gain, band);
        break;
    case FilterKind::LowPass:
        AddSlope(SectionType::LowPass, frequency, SlopeOfWidth(band.width));
        break;
    case FilterKind::HighPass:
        AddSlope(SectionType::HighPass, frequency, SlopeOfWidth(band.width));
        break;
    case FilterKind::BandPass:
        AddBandPass(band, band.order);
        break;
    case FilterKind::ResonantLowShelf:
        AddSection(SectionType::LowShelf, frequency, band.q);
        break;
    case FilterKind::ResonantHighShelf:
        AddSection(SectionType::HighShelf, frequency, band.q);
        break;
    case FilterKind::ResonantLowPass:
        AddResonantSections(SectionType::LowPass, band);
        break;
    case FilterKind::ResonantHighPass:
        AddResonantSections(SectionType::HighPass, band);
        break;
    case FilterKind::ResonantBandPass:
        AddSection(SectionType::BandPass, frequency, band.q);
        break;
    case FilterKind::ResonantNotch:
        AddSection(SectionType::Notch, frequency, band.q);
        break;
    case FilterKind::ResonantAllPass:
        AddResonantSections(SectionType::AllPass, band);
        break;
    }
    SetGain(gain);
}

void FilterDesign::DesignDetector(FilterKind kind, double gain, const BandShape& band)
{
    const FilterFrequency frequency(band.frequency, band.sampleRate);
    // A peak or shelf of this gain is the direct sound plus what the band adds to it.
    const double withDirectSound = ToDecibels(ToAmplitude(gain) + 1);
    count = 0;
    switch (kind) {
    case FilterKind::Peak:
    case FilterKind::ResonantLowShelf:
    case FilterKind::ResonantHighShelf:
        DesignHighOrder(kind, withDirectSound, band);
        SubtractDirectSound();
        break;
    case FilterKind::BandShelfA:
    case FilterKind::BandShelfB:
        AddBandPass(band, kind == FilterKind::BandShelfA ? SlopeOfWidth(band.width) : band.order);
        ScaleInput(ToAmplitude(gain));
        break;
    case FilterKind::LowShelf:
        AddSlope(SectionType::LowPass, frequency, SlopeOfWidth(band.width));
        ScaleInput(ToAmplitude(gain));
        break;
    case FilterKind::HighShelf:
        AddSlope(SectionType::HighPass, frequency, SlopeOfWidth(band.width));
        ScaleInput(ToAmplitude(gain));
        break;
    case FilterKind::LowSlope:
        AddSection(SectionType::LowPass, frequency, plainQ);
        break;
    case FilterKind::HighSlope:
        AddSection(SectionType::HighPass, frequency, plainQ);
        break;
    case FilterKind::ResonantAllPass:
        break;
    default:
        DesignHighOrder(kind, 0, band);
    }
}

void FilterDesign::SetGain(double gain)
{
    double amplitude = 1;
    for (Section& section : std::span(sections).first(count)) {
        if (!CarriesGain(section.GetType()))
            continue;
        if (section.weight != 0)
            amplitude = std::pow(10, section.weight * gain / 40);
        section.SetAmplitude(amplitude);
    }
}

void FilterDesign::Assign(std::span<const Filter> filters)
{
    count = 0;
    for (const Filter& filter : filters)
        sections[count++] = { filter };
    SetRoles(0, 0);
}

void FilterDesign::Prepend(const Filter& filter)
{
    std::shift_right(sections.begin(), sections.begin() + ++count, 1);
    sections[0] = { filter, 0, 2 * rolesPerEdge + static_cast<int>(filter.GetType()) };
}

std::complex<double> FilterDesign::GetResponse(double frequency, double sampleRate) const
{
    const std::complex<double> delay = std::polar(1.0, -2 * std::numbers::pi * frequency / sampleRate);
    std::complex<double> response = 1;
    for (const Section& section : GetSections())
        response *= section.GetResponse(delay);
    return response;
}

void FilterDesign::AddSection(SectionType type, const FilterFrequency& frequency, double q, double weight)
{
    sections[count].Set(type, frequency, q);
    sections[count].role = 0;
    sections[count++].weight = weight;
}

void FilterDesign::SetRoles(int firstSection, int firstRole)
{
    for (int i = firstSection; i < count; ++i)
        sections[i].role = firstRole++;
}

void FilterDesign::AddButterworthSections(
    SectionType type, const FilterFrequency& frequency, int sectionCount, double weight)
{
    double groupWeight = weight / sectionCount;
    for (const double q : GetButterworthRow(sectionCount)) {
        AddSection(type, frequency, q, groupWeight);
        groupWeight = 0;
    }
    // Shelves blend two groups, of which one stays when the slope passes a whole number.
    SetRoles(count - sectionCount, CarriesGain(type) ? (sectionCount - 1) * rolesPerGroup : 0);
}

void FilterDesign::AddResonantSections(SectionType type, const BandShape& band)
{
    const FilterFrequency frequency(band.frequency, band.sampleRate);
    const int sectionCount = static_cast<int>(std::clamp(RoundHalfUp(band.order), 0.0, 9.0)) + 1;
    // The sharpest section carries the resonance; with plainQ it is the plain Butterworth filter.
    double resonance = band.q / plainQ;
    for (const double q : GetButterworthRow(sectionCount)) {
        AddSection(type, frequency, q * resonance);
        resonance = 1;
    }
    SetRoles(0, 0);
}

// A slope of n is n sections, a gentle one (below 1) a single soft section. Shelves blend neighbouring slopes, so that
// they move without steps.
void FilterDesign::AddSlope(SectionType type, const FilterFrequency& frequency, double slope, double weight)
{
    slope = std::clamp(slope, 0.0, static_cast<double>(maximalButterworthSections));
    if (const double nearest = std::round(slope); std::abs(slope - nearest) <= 1e-5)
        slope = nearest;
    const int whole = static_cast<int>(slope);
    const double rest = slope - whole;

    if (whole < 1)
        return AddSection(type, frequency, 0.38 + rest * (plainQ - 0.38), weight);
    if (!CarriesGain(type) || rest == 0)
        return AddButterworthSections(type, frequency, whole, weight);
    AddButterworthSections(type, frequency, whole, (1 - rest) * weight);
    AddButterworthSections(type, frequency, whole + 1, rest * weight);
}

// At half the sample rate an edge changes nothing that can be heard, but it would ring there for seconds.
void FilterDesign::AddUpperEdge(SectionType type, const BandShape& band, double frequency, double slope, double weight)
{
    if (frequency >= band.sampleRate / 2 - 1)
        return;
    const int first = count;
    AddSlope(type, { frequency, band.sampleRate }, slope, weight);
    for (int i = first; i < count; ++i)
        sections[i].role += rolesPerEdge;
}

void FilterDesign::AddBandPass(const BandShape& band, double slope)
{
    const double ratio = GetEdgeRatio(band);
    AddSlope(SectionType::HighPass, { band.frequency / ratio, band.sampleRate }, slope);
    AddUpperEdge(SectionType::LowPass, band, band.frequency * ratio, slope);
}

// Shelves an octave apart make a straight line. What would stand above half the sample rate is left out.
void FilterDesign::AddOctaveShelves(SectionType type, double lowest, double sampleRate, int octaves, double weight)
{
    for (int i = 0; i < octaves; ++i) {
        const double frequency = std::ldexp(lowest, i);
        if (i > 0 && frequency >= sampleRate / 2)
            break;
        AddSection(type, { frequency, sampleRate }, plainQ, i == 0 ? weight : 0);
    }
}

void FilterDesign::DesignLowSlope(double gain, const BandShape& band)
{
    double lowest = band.frequency;
    int octaves = 1;
    for (; lowest > 10; lowest /= 2)
        ++octaves;
    // The full gain is reached at 20 Hz.
    AddOctaveShelves(
        SectionType::LowShelf, lowest, band.sampleRate, octaves, 1 / (std::log2(band.frequency / 20) + 0.5));
    // Shelves come and go at the far end.
    SetRoles(0, 1 - octaves);
    if (band.frequency < 40)
        ReachGainAt(20, gain, band.sampleRate);
}

void FilterDesign::DesignHighSlope(double gain, const BandShape& band)
{
    const double top = std::min(band.sampleRate / 2, 44000.0);
    int octaves = 1;
    for (double next = band.frequency * 2; next < top; next *= 2)
        ++octaves;
    if (octaves == 1)
        return AddSection(SectionType::HighShelf, { band.frequency, band.sampleRate }, plainQ);
    // The full gain is reached at 20 kHz.
    AddOctaveShelves(SectionType::HighShelf, band.frequency, band.sampleRate, octaves,
        1 / (std::log2(highestAudibleFrequency / band.frequency) + 0.5));
    SetRoles(0, 0);
    if (band.frequency > 10000)
        ReachGainAt(highestAudibleFrequency, gain, band.sampleRate);
}

// The rule for a slope's weight is rough where the slope is short; there the response itself says what is missing.
void FilterDesign::ReachGainAt(double frequency, double gain, double sampleRate)
{
    // A dynamic band may be designed while it is flat; a small gain then serves to measure the response.
    const double probe = std::abs(gain) < 0.01 ? 0.01 : gain;
    SetGain(probe);
    sections[0].weight *= probe / ToDecibels(std::abs(GetResponse(frequency, sampleRate)));
}

void FilterDesign::ScaleInput(double factor)
{
    MBiquadCoefficients& coefficients = sections[0].coefficients;
    coefficients.b0 *= factor;
    coefficients.b1 *= factor;
    coefficients.b2 *= factor;
}

void FilterDesign::SubtractDirectSound()
{
    MBiquadCoefficients& coefficients = sections[0].coefficients;
    coefficients.b0 -= 1;
    coefficients.b1 -= coefficients.a1;
    coefficients.b2 -= coefficients.a2;
}

} // namespace ValtrixProcessorFilters
