#pragma once

#include "platform/signal/MBiquad.h"

#include <complex>

namespace ValtrixProcessorFilters {

enum class SectionType {
    Peak,
    LowShelf,
    HighShelf,
    LowPass,
    HighPass,
    OnePoleLowPass,
    OnePoleHighPass,
    BandPass,
    Notch,
    AllPass,
    OnePoleAllPass,
};

// Peaks and shelves: the sections whose coefficients move with the gain.
constexpr bool CarriesGain(SectionType type)
{
    return type <= SectionType::HighShelf;
}

// A frequency as an angle on the unit circle, computed once for all sections at that frequency. Designs become unstable
// at half the sample rate, so the frequency is limited to 1 Hz below it.
struct FilterFrequency {
    FilterFrequency(double frequency, double sampleRate);

    double angle;
    double cosine;
    double sine;
};

// The design of one second-order section. It holds no state: the coefficients serve any number of channels (MBiquad.h).
class Filter {
public:
    // The gain is in dB and matters only to peaks and shelves.
    void Set(SectionType newType, double gain, double frequency, double sampleRate, double q);
    // Like the overload above, with the gain as the linear amplitude 10^(gain / 40).
    void Set(SectionType newType, const FilterFrequency& frequency, double q, double amplitude = 1);

    // Moves a peak or shelf to another gain; the costly terms of frequency and Q are kept.
    void SetAmplitude(double amplitude);
    // Like SetAmplitude for a gain that moves from sample to sample: writes one set of coefficients for each amplitude.
    void ComputeCoefficients(const float* amplitudes, MBiquadCoefficients* moving, int count) const;

    SectionType GetType() const { return type; }
    // The complex frequency response at one frequency. `delay` is z^-1 = e^(-j * angle) for that frequency's angle.
    std::complex<double> GetResponse(std::complex<double> delay) const;
    // How many samples the filter takes to ring down to 1/e.
    double GetTimeConstant() const;

    MBiquadCoefficients coefficients;

private:
    SectionType type = SectionType::Peak;
    double cosine = 1;
    double alpha = 0;
};

} // namespace ValtrixProcessorFilters
