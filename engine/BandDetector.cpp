/*
 * Sets up how a dynamic band listens and turns the levels it hears into gains in dB. Design
 * chooses the filters, threshold, curve and depth, and SetTimes configures the follower.
 * ScaleDepth may lower the result afterwards, but not before, because Design overwrites depth and
 * limit. ComputeGains then takes each block through the follower, the threshold, the optional
 * curve, the depth and the limit, in that order.
 */
#include "engine/BandDetector.h"

#include "core/Decibels.h"
#include "platform/signal/Vector.h"
#include "values/descriptions/BandWidth.h"

#include <algorithm>
#include <cmath>

using namespace ValtrixProcessorFilters;

// Maps the range from `low` to `high` linearly to 0 to 1.
static void NormalizeRange(float* destination, const float* source, int count, float low, float high)
{
    // `high` must differ from `low`. From -4 to 0, a value of -1 becomes 0.75.
    const float scale = 1 / (high - low);
    for (int i = 0; i < count; ++i)
        destination[i] = (source[i] - low) * scale;
}

namespace {

// The less a detector filter lets through, the lower the level it detects. These factors on the depth make up for that.

double GetLowPassCompensation(double frequency)
{
    // The frequency is a decimal logarithm. The factor is 1 three decades above the lowest
    // frequency and grows by 0.3 for each decade below that: 1.3 at two decades, 1.9 at the
    // bottom.
    return 1 + 0.3 * (3 - (frequency - BandPoint::lowestFrequency));
}

double GetHighPassCompensation(double frequency)
{
    // The opposite case: 1 at the lowest frequency, and 0.45 more for each decade that the edge
    // moves up.
    return 1 + 0.45 * (frequency - BandPoint::lowestFrequency);
}

double GetCompensation(FilterType type, const BandShape& shape)
{
    switch (type) {
    case FilterType::Peak:
        // Narrow peaks let less through: a q of 1 gives 2, and a q of 4 gives 4. The floor keeps
        // the factor from falling below 1.
        return 2 * std::sqrt(std::max(shape.q, 0.25));
    case FilterType::LowShelfHO:
    case FilterType::LowShelf:
    case FilterType::LowSlope:
        return GetLowPassCompensation(std::log10(shape.frequency));
    case FilterType::HighShelfHO:
    case FilterType::HighShelf:
    case FilterType::HighSlope:
        return GetHighPassCompensation(std::log10(shape.frequency));
    default:
        return 1;
    }
}

// Converts the threshold setting, which is the square root of an amplitude, to the units of the shape.
float GetThreshold(MDynamicBandEqShape shape, double root)
{
    // ComputeGains takes the root or the logarithm of the level before comparing, so the threshold
    // must be converted alike. A setting of 0.5 becomes 0.25 for Linear, 0.5 for Squared and ln
    // 0.25, about -1.39, for Logarithmic.
    switch (shape) {
    case MDynamicBandEqShape::Linear:
        return static_cast<float>(root * root);
    case MDynamicBandEqShape::Squared:
        return static_cast<float>(root);
    case MDynamicBandEqShape::Logarithmic:
        break;
    }
    // From -200 dB to just below full level, so that there is always a range to follow.
    return static_cast<float>(std::log(std::clamp(root * root, 1e-10, 1 - 1e-5)));
}

} // namespace

void BandDetector::Design(
    const BandPoint& band, const BandShape& bandShape, double newDepth, MEnvelopeComputer& newGainCurve)
{
    const BandPoint::Dynamics& dynamics = band.dynamics;
    usesSideChain = dynamics.usesSideChain;
    link = dynamics.linkChannels;
    // Taken before the factors below raise the depth: -6 dB with a factor of 2 gives a depth of
    // -12 but a limit of 6.
    limit = static_cast<float>(std::abs(newDepth));

    if (dynamics.mode == MDynamicBandEqMode::EntireSpectrum)
        filter.Clear();
    else
        filter.DesignDetector(GetTraits(band.type).kind, 0, bandShape);
    if (dynamics.mode == MDynamicBandEqMode::FilteredCompensated)
        newDepth *= GetCompensation(band.type, bandShape);

    if (const auto& filters = dynamics.filters; filters.isEnabled) {
        // A key filter at the end of the frequency range counts as off. Those in use raise the
        // depth in every mode, and their factors multiply with each other and with that of the
        // band's filter.
        if (filters.lowPass < BandPoint::highestFrequency) {
            AddKeyFilter(SectionType::LowPass, filters.lowPass, bandShape.sampleRate, filters.lowPassWidth);
            newDepth *= GetLowPassCompensation(filters.lowPass);
        }
        if (filters.highPass > BandPoint::lowestFrequency) {
            AddKeyFilter(SectionType::HighPass, filters.highPass, bandShape.sampleRate, filters.highPassWidth);
            newDepth *= GetHighPassCompensation(filters.highPass);
        }
    }
    depth = static_cast<float>(newDepth);

    levelGain = static_cast<float>(ToAmplitude(dynamics.levelGain));
    shape = dynamics.shape;
    threshold = GetThreshold(shape, dynamics.threshold);
    // Only the address is kept, so the curve must outlive this design and may be prepared later,
    // as long as that happens before ComputeGains.
    gainCurve = dynamics.gainShape.isEnabled ? &newGainCurve : nullptr;
    gainShift = static_cast<float>(dynamics.gainShape.shift);
    gainScale = static_cast<float>(dynamics.gainShape.scale);
}

void BandDetector::ScaleDepth(double factor)
{
    // Both are scaled, so that a harmonic at half depth also stops at half the limit. The factor
    // mustn't be negative, or the clamp's bounds would change places.
    depth *= static_cast<float>(factor);
    limit *= static_cast<float>(factor);
}

void BandDetector::AddKeyFilter(SectionType type, double frequency, double sampleRate, double width)
{
    Filter keyFilter;
    keyFilter.Set(type, 0, std::pow(10, frequency), sampleRate, GetQFromWidth(width));
    // Key filters go in front of the band's own filter, which stays last.
    filter.Prepend(keyFilter);
}

void BandDetector::SetTimes(const MEnvelopeFollower::Settings& times)
{
    follower.SetSettings(times);
    // Times are in seconds: 0.01 at 48 kHz makes 480 samples.
    attackLength = times.attack * times.sampleRate;
}

BandDetector::Reading BandDetector::Reading::Join(const Reading& next) const
{
    return { std::max(level, next.level), std::min(lowestGain, next.lowestGain),
        std::max(highestGain, next.highestGain) };
}

void BandDetector::ComputeGains(MEnvelopeFollower::Channel& channel, float* block, int count, Reading* reading) const
{
    // A level that became infinite would never fall again.
    VectorClamp(block, count, 0, 1e12f);
    // The method is const because the follower's memory is in `channel`. Each signal therefore
    // needs its own channel, and its blocks must come in order.
    follower.Process(channel, block, count);
    if (levelGain != 1)
        VectorMultiply(block, count, levelGain);
    // Measured after the level gain but before the threshold, so the meter shows the level that
    // the threshold is compared with.
    if (reading)
        reading->level = VectorMaximum(block, count);

    if (shape == MDynamicBandEqShape::Logarithmic) {
        // Levels are above 0 already.
        VectorLogarithm(block, block, count);
        // The threshold maps to 0 and full level to 1. With a setting of 0.1 the threshold is ln
        // 0.01, about -4.6, so a level of 0.1, about -2.3, becomes 0.5 and yields half the depth.
        NormalizeRange(block, block, count, threshold, 0);
        VectorClamp(block, count, 0, 1);
    } else {
        if (shape == MDynamicBandEqShape::Squared)
            VectorSquareRoot(block, block, count);
        if (threshold > 0) {
            // What remains is the excess over the threshold, or 0 below it: with 0.25, a level of
            // 0.75 gives 0.5. It isn't stretched back to 1, so full level gives 0.75.
            VectorAdd(block, count, -threshold);
            VectorRaiseTo(block, count, 0);
        }
    }

    if (gainCurve)
        for (int i = 0; i < count; ++i)
            block[i] = (static_cast<float>(gainCurve->ComputeAt(block[i])) + gainShift) * gainScale;

    VectorMultiply(block, count, depth);
    // With a depth of 12 and a limit of 6, a value of 0.75 would give 9 dB and is held at 6.
    VectorClamp(block, count, -limit, limit);
    if (reading) {
        reading->lowestGain = VectorMinimum(block, count);
        reading->highestGain = VectorMaximum(block, count);
    }
}
