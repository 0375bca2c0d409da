/*
 * Turns a section type, frequency, Q and gain into biquad coefficients, and evaluates the result.
 * Set stores the cosine and alpha, which depend on frequency and Q alone; for types that carry a
 * gain, SetAmplitude and ComputeCoefficients then need just a new amplitude, without any
 * trigonometry. So Set has to come before both. The other types get their coefficients from
 * DesignFixed, once for each Set.
 */
#include "dsp/Filter.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace ValtrixProcessorFilters {

namespace {

// The formulas of the Audio EQ Cookbook, for the section types that it has.

MBiquadCoefficients Normalize(double b0, double b1, double b2, double a0, double a1, double a2)
{
    const double scale = 1 / a0;
    return { b0 * scale, b1 * scale, b2 * scale, a1 * scale, a2 * scale };
}

// At the centre frequency the gain is boost / alpha, the amplitude squared. With an amplitude of 1
// numerator and denominator are equal, and the signal passes unchanged.
inline MBiquadCoefficients DesignPeak(double cosine, double alpha, double amplitude)
{
    // The textbook terms times the amplitude, which saves a division for every sample of a moving gain.
    const double boost = alpha * amplitude * amplitude;
    const double middle = -2 * cosine * amplitude;
    return Normalize(amplitude + boost, middle, amplitude - boost, amplitude + alpha, middle, amplitude - alpha);
}

// A high shelf is the low shelf seen from the other end of the spectrum: `side` is 1 for low and -1 for high.
template <int side>
inline MBiquadCoefficients DesignShelf(double cosine, double alpha, double amplitude)
{
    const double sum = amplitude + 1;
    const double difference = amplitude - 1;
    const double slope = 2 * std::sqrt(amplitude) * alpha;
    // Mirroring the spectrum turns an angle w into pi - w, which negates the cosine and the
    // coefficients of the odd power of the delay. Hence `side` occurs here and in both middle
    // terms.
    const double mirrored = side * cosine;
    return Normalize(amplitude * (sum - difference * mirrored + slope),
        side * 2 * amplitude * (difference - sum * mirrored), amplitude * (sum - difference * mirrored - slope),
        sum + difference * mirrored + slope, side * -2 * (difference + sum * mirrored),
        sum + difference * mirrored - slope);
}

MBiquadCoefficients DesignFixed(SectionType type, const FilterFrequency& frequency, double alpha)
{
    const double cosine = frequency.cosine;
    // The one-pole types use this instead of alpha, so Q has no effect on them.
    const double pole = std::exp(-frequency.angle);
    const double a0 = 1 + alpha, a1 = -2 * cosine, a2 = 1 - alpha;
    switch (type) {
    case SectionType::LowPass:
        return Normalize((1 - cosine) / 2, 1 - cosine, (1 - cosine) / 2, a0, a1, a2);
    case SectionType::HighPass:
        return Normalize((1 + cosine) / 2, -(1 + cosine), (1 + cosine) / 2, a0, a1, a2);
    case SectionType::OnePoleLowPass:
        // The factor 1 - pole makes the gain 1 at frequency zero; the (1 + pole) / 2 of the
        // high-pass does so at half the sample rate.
        return { 1 - pole, 0, 0, -pole, 0 };
    case SectionType::OnePoleHighPass:
        return { (1 + pole) / 2, -(1 + pole) / 2, 0, -pole, 0 };
    case SectionType::BandPass:
        return Normalize(alpha, 0, -alpha, a0, a1, a2);
    case SectionType::Notch:
        return Normalize(1, a1, 1, a0, a1, a2);
    case SectionType::AllPass:
        return Normalize(a2, a1, a0, a0, a1, a2);
    case SectionType::OnePoleAllPass:
        return { pole, -1, 0, -pole, 0 };
    default:
        return {};
    }
}

} // namespace

// Frequencies end 1 Hz below half the sample rate, where the sine, and with it alpha, would reach
// 0: at 48000 Hz, 30000 becomes 23999. The cosine and sine are computed from `angle`, so it has to
// be declared before them.
FilterFrequency::FilterFrequency(double frequency, double sampleRate)
    : angle(2 * std::numbers::pi * std::min(frequency, sampleRate / 2 - 1) / sampleRate)
    , cosine(std::cos(angle))
    , sine(std::sin(angle))
{
}

void Filter::Set(SectionType newType, double gain, double frequency, double sampleRate, double q)
{
    // Dividing by 40 rather than 20 gives the square root of the gain, as the designs square it
    // again: 12 dB makes an amplitude of 1.995 and a gain of 3.98.
    Set(newType, FilterFrequency(frequency, sampleRate), q, CarriesGain(newType) ? std::pow(10, gain / 40) : 1);
}

void Filter::Set(SectionType newType, const FilterFrequency& frequency, double q, double amplitude)
{
    type = newType;
    cosine = frequency.cosine;
    // Q must not be 0.
    alpha = frequency.sine / (2 * q);
    if (CarriesGain(type))
        SetAmplitude(amplitude);
    else
        coefficients = DesignFixed(type, frequency, alpha);
}

void Filter::SetAmplitude(double amplitude)
{
    switch (type) {
    case SectionType::Peak:
        coefficients = DesignPeak(cosine, alpha, amplitude);
        break;
    case SectionType::LowShelf:
        coefficients = DesignShelf<1>(cosine, alpha, amplitude);
        break;
    case SectionType::HighShelf:
        coefficients = DesignShelf<-1>(cosine, alpha, amplitude);
        break;
    default:
        break;
    }
}

// Writes one set of coefficients for each amplitude and leaves the filter's own untouched. The
// type is looked up once for the block, since `compute` is instantiated for each design.
void Filter::ComputeCoefficients(const float* amplitudes, MBiquadCoefficients* moving, int count) const
{
    const auto compute = [&](auto design) {
        const double fixedCosine = cosine, fixedAlpha = alpha;
        for (int i = 0; i < count; ++i)
            moving[i] = design(fixedCosine, fixedAlpha, amplitudes[i]);
    };
    switch (type) {
    case SectionType::Peak:
        return compute([](double c, double a, double amplitude) { return DesignPeak(c, a, amplitude); });
    case SectionType::LowShelf:
        return compute([](double c, double a, double amplitude) { return DesignShelf<1>(c, a, amplitude); });
    case SectionType::HighShelf:
        return compute([](double c, double a, double amplitude) { return DesignShelf<-1>(c, a, amplitude); });
    default:
        std::fill_n(moving, count, coefficients);
    }
}

// `delay` stands for z^-1, a point on the unit circle for a real frequency. A value of 1 gives the
// response at frequency zero.
std::complex<double> Filter::GetResponse(std::complex<double> delay) const
{
    return (coefficients.b0 + delay * (coefficients.b1 + delay * coefficients.b2))
        / (1.0 + delay * (coefficients.a1 + delay * coefficients.a2));
}

double Filter::GetTimeConstant() const
{
    // The poles solve z^2 + a1 z + a2 = 0. A negative `spread` means a conjugate pair, both of
    // magnitude sqrt(a2); otherwise they are real, and the larger magnitude is the sum of both
    // parts.
    const double middle = std::abs(coefficients.a1) / 2, spread = middle * middle - coefficients.a2;
    const double radius = spread < 0 ? std::sqrt(coefficients.a2) : middle + std::sqrt(spread); // of the outer pole
    // In samples: a radius of 0.99 gives 99. The lower bound keeps the result finite and positive
    // when a pole lies on or outside the unit circle.
    return radius / std::max(1 - radius, 1e-9);
}

} // namespace ValtrixProcessorFilters
