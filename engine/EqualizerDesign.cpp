#include "engine/EqualizerDesign.h"

#include "values/BandWidth.h"

#include <algorithm>
#include <cmath>

using namespace ValtrixProcessorFilters;

namespace {

// Multiples of a frequency lie ever closer together on the ear's scale, so each of them is narrower than the last one.
void MakeNarrower(BandShape& shape)
{
    const double q = shape.q + 0.1 * (20 - shape.q);
    shape.width = std::max(0.0, shape.width * shape.q / q);
    shape.q = q;
}

double GetHarmonicFrequency(const BandPoint& band, double fundamental, int index)
{
    const double ratio = std::exp2(band.harmonics.semitones / 12);
    return fundamental * (band.harmonics.isLinear ? std::pow(index + 1, ratio - 1) : std::pow(ratio, index));
}

// What the user leaves to the band follows from its frequency: low sounds need time to show their level.
MEnvelopeFollower::Settings GetTimes(const BandPoint& band, double sampleRate)
{
    MEnvelopeFollower::Settings times{ .sampleRate = sampleRate };
    times.attack = band.dynamics.attack;
    if (times.attack <= 0) {
        const bool actsBelow = band.type == FilterType::LowShelfHO || band.type == FilterType::LowShelf
            || band.type == FilterType::LowSlope;
        times.attack = 1 / std::clamp(std::pow(10, band.frequency) / (actsBelow ? 2 : 1), 40.0, 1000.0);
    }
    times.release = band.dynamics.release;
    if (times.release <= 0) {
        times.release = 5 * std::max(times.attack, 0.001);
        times.isReleaseAdaptive = true;
    }
    return times;
}

} // namespace

void EqualizerDesign::Design(const EqualizerSettings& settings, double newSampleRate)
{
    sampleRate = newSampleRate;
    wetAmount = settings.wetAmount;
    records.clear();

    const BandListening& listening = settings.listening;
    const int solo = std::min(listening.soloBand, EqualizerSettings::bandCount - 1);
    const int monitored = listening.monitoredBand;
    meteredSlot = listening.meteredBand * recordsPerBand;
    isMonitoring = monitored >= 0 && !listening.isAtPosition && (solo < 0 || solo == monitored);
    isHighPassOn = isLowPassOn = false;

    if (listening.isAtPosition)
        return DesignPosition(listening);
    if (solo < 0)
        DesignPasses(settings);
    if (isMonitoring)
        return DesignMonitor(settings.bands[monitored], monitored);
    if (wetAmount <= 0)
        return;
    if (solo >= 0)
        return DesignSolo(settings.bands[solo], solo);
    for (int i = 0; i < EqualizerSettings::bandCount; ++i)
        DesignBand(settings.bands[i], i);
}

void EqualizerDesign::DesignPasses(const EqualizerSettings& settings)
{
    // They are off at the ends of their ranges.
    const double lowest = std::pow(10, settings.highPass), highest = std::pow(10, settings.lowPass);
    isHighPassOn = lowest >= 21;
    isLowPassOn = highest <= 19999;
    if (isHighPassOn)
        highPass.DesignHighPass(lowest, sampleRate, settings.highPassOrder);
    if (isLowPassOn)
        lowPass.DesignLowPass(highest, sampleRate, settings.lowPassOrder);
}

BandShape EqualizerDesign::GetShape(const BandPoint& band) const
{
    return { std::pow(10, band.frequency), sampleRate, GetQFromWidth(band.width), band.width,
        static_cast<double>(band.order) };
}

void EqualizerDesign::DesignBand(const BandPoint& band, int index)
{
    const FilterKind kind = GetTraits(band.type).kind;
    const bool hasGain = GetTraits(kind).hasGain;
    double gain = wetAmount * band.gain;
    double depth = hasGain && band.dynamics.isEnabled ? wetAmount * band.dynamics.depth : 0;
    if (!band.isEnabled || (hasGain && gain == 0 && depth == 0))
        return;
    // The harmonics of filters without a gain fade as gains do.
    if (!hasGain)
        gain = 0.01;

    MEnvelopeComputer& gainCurve = gainCurves[index];
    if (depth != 0 && band.dynamics.gainShape.isEnabled)
        gainCurve.Prepare(band.dynamics.gainShape.curve);
    const MEnvelopeFollower::Settings times = GetTimes(band, sampleRate);

    BandShape shape = GetShape(band);
    const double fundamental = shape.frequency;
    const int harmonicCount = std::min(band.harmonics.maximalCount, BandPoint::Harmonics::limit);
    for (int i = 0; i <= harmonicCount; ++i) {
        if (i > 0) {
            gain *= band.harmonics.depth;
            depth *= band.harmonics.depth;
            shape.frequency = GetHarmonicFrequency(band, fundamental, i);
            if (band.harmonics.isLinear)
                MakeNarrower(shape);
            const bool isAudible = std::abs(gain) >= 0.001 || std::abs(depth) >= 0.001;
            if (!isAudible || shape.frequency >= sampleRate / 2)
                return;
            if (!band.harmonics.areOn[i - 1])
                continue;
        }
        BandRecord& record = records.emplace_back();
        record.slot = index * recordsPerBand + i;
        record.gain = gain;
        record.filter.DesignHighOrder(kind, gain, shape);
        record.isLeft = band.isLeft;
        record.isRight = band.isRight;
        record.isDynamic = depth != 0;
        if (record.isDynamic) {
            record.detector.Design(band, shape, depth, gainCurve);
            record.detector.SetTimes(times);
        }
    }
}

// The user hears what the band changes.
void EqualizerDesign::DesignSolo(const BandPoint& band, int index)
{
    if (!band.isEnabled)
        return;
    BandRecord& record = records.emplace_back();
    record.slot = index * recordsPerBand;
    record.filter.DesignDetector(GetTraits(band.type).kind, wetAmount * band.gain, GetShape(band));
}

// A band can be monitored while it is off or flat: that is when its detector is set up.
void EqualizerDesign::DesignMonitor(const BandPoint& band, int index)
{
    BandRecord& record = records.emplace_back();
    record.slot = index * recordsPerBand;
    record.isDynamic = true;
    record.detector.Design(band, GetShape(band), 0, gainCurves[index]);
}

void EqualizerDesign::DesignPosition(const BandListening& position)
{
    const double q = GetQFromWidth(position.width);
    records.emplace_back().filter.DesignHighOrder(
        FilterKind::ResonantBandPass, 0, { position.frequency, sampleRate, q, position.width, 1 });
}
