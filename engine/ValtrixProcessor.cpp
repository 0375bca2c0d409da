#include "engine/ValtrixProcessor.h"

#include "core/Decibels.h"
#include "dsp/SampleBlocks.h"
#include "platform/signal/MFlushDenormals.h"
#include "platform/signal/Vector.h"

#include <algorithm>

void ValtrixProcessor::Prepare(int newChannelCount, double newSampleRate)
{
    stations.Prepare(newChannelCount, newSampleRate);
    channelCount = newChannelCount;
    sampleRate = newSampleRate;
    Reset();
}

void ValtrixProcessor::Reserve(std::span<const BandPoint> bands)
{
    // Room for more than there are: a point that the user adds then takes none, on whatever thread it arrives.
    constexpr std::size_t sparePoints = 32;
    for (const BandPoint& band : bands)
        if (const std::size_t count = band.dynamics.gainShape.curve.points.size(); count >= reservedPoints) {
            path.Reserve(count + sparePoints);
            stations.Reserve(count + sparePoints);
            reservedPoints = count + sparePoints;
        }
}

void ValtrixProcessor::UpdateBands(const EqualizerSettings& settings)
{
    Reserve(settings.bands);
    path.SetTarget(settings);
}

int ValtrixProcessor::CountRecords() const
{
    int count = 0;
    for (int band = 0; band < EqualizerSettings::bandCount; ++band)
        count += BandDesign::CountRecords(path.GetTarget(), band, sampleRate);
    return count;
}

void ValtrixProcessor::Process(
    const float* const* inputs, const float* const* sideChains, float* const* outputs, int count)
{
    if (count <= 0)
        return;
    const MFlushDenormals flush;
    if (isSilent)
        Start();
    for (int channel = 0; channel < channelCount; ++channel)
        CopyFinite(outputs[channel], inputs[channel], count);

    Readings readings{};
    Slice slice;
    for (int start = 0; start < count; start += slice.count) {
        if (!fade.IsRunning() && !path.HasArrived())
            BeginStep(count - start);
        slice.count = entry.Limit(fade.Limit(std::min(count - start, BandProcessor::sliceLength)));
        for (int channel = 0; channel < channelCount; ++channel) {
            slice.sound[channel] = outputs[channel] + start;
            slice.sideChains[channel] = sideChains[channel] ? sideChains[channel] + start : nullptr;
        }
        ProcessSlice(slice);
        const Readings next = stations.TakeReadings();
        for (std::size_t i = 0; i < readings.size(); ++i)
            readings[i] = start == 0 ? next[i] : readings[i].Join(next[i]);
    }
    Publish(readings);

    // Extreme boosts can leave the range of numbers. The filters would stay there.
    const auto isFinite = [count](const float* samples) { return VectorIsFinite(samples, count); };
    if (!std::all_of(outputs, outputs + channelCount, isFinite)) {
        for (int channel = 0; channel < channelCount; ++channel)
            std::fill_n(outputs[channel], count, 0.0f);
        Reset();
    }
}

void ValtrixProcessor::Start()
{
    isSilent = false;
    fade.Stop();
    entry.Stop();
    path.Arrive();
    stations.Clear();
    stations.Redesign(path.GetSettings(), { .changed = Station::Set().set(), .leaping = {} });
    UpdateFactors();
}

void ValtrixProcessor::BeginStep(int remainingCount)
{
    const int shortest = MFade::GetShortestLength(sampleRate);
    const SettingsPath::Step step = path.Advance(std::max(1, remainingCount / shortest));
    stations.Redesign(path.GetSettings(), step);
    UpdateFactors();
    isLeaping = step.leaping.any();
    int delay = 0;
    if (isLeaping) {
        // Low and narrow filters take seconds to settle, and would sound as a knob that doesn't work. Those behind the
        // stations that leap need a moment, too.
        const double settlingTime = std::clamp<double>(stations.GetSettlingTime(), shortest, 5 * shortest);
        entry.Start(static_cast<int>(settlingTime * 0.4));
        delay = static_cast<int>(settlingTime * 1.2);
    }
    fade.Start(std::max(shortest, remainingCount / step.remainingSteps - delay), delay);
}

void ValtrixProcessor::UpdateFactors()
{
    const EqualizerLevels& levels = path.GetLevels();
    const auto toFactor = [](double gain) { return gain == 0 ? 1 : static_cast<float>(ToAmplitude(gain)); };
    oldFactors = factors;
    factors = { toFactor(levels.inputGain), toFactor(levels.outputGain * path.GetSettings().wetAmount),
        levels.softSaturation };
}

void ValtrixProcessor::ProcessSlice(const Slice& slice)
{
    const bool isFading = fade.IsRunning();
    const MRamp share = fade.GetShare();
    fade.Advance(slice.count);
    if (isFading && isLeaping)
        return Leap(slice, share);

    const Factors& from = isFading ? oldFactors : factors;
    ProcessInput(slice, from, factors, share);
    if (isFading)
        stations.Glide(slice, share);
    else
        stations.Process(slice);
    ProcessOutput(slice, from, factors, share);
}

void ValtrixProcessor::Leap(const Slice& slice, MRamp share)
{
    const Slice old = stations.Fork(slice);
    ProcessInput(old, oldFactors, oldFactors, share);
    stations.ProcessOld(old);
    ProcessOutput(old, oldFactors, oldFactors, share);

    ProcessInput(slice, factors, factors, share);
    if (entry.IsRunning())
        stations.Enter(slice, entry.GetShare());
    else
        stations.Process(slice);
    entry.Advance(slice.count);
    ProcessOutput(slice, factors, factors, share);
    stations.Join(old, slice, share);
}

void ValtrixProcessor::ProcessInput(const Slice& slice, const Factors& from, const Factors& to, MRamp share) const
{
    const MRamp gain = share.Between(from.input, to.input);
    for (int channel = 0; channel < channelCount; ++channel)
        CopyWithGainRamp(slice.sound[channel], slice.sound[channel], slice.count, gain.start, gain.step);
}

void ValtrixProcessor::ProcessOutput(const Slice& slice, const Factors& from, const Factors& to, MRamp share) const
{
    const MRamp gain = share.Between(from.output, to.output);
    const double way = to.saturation - from.saturation;
    for (int channel = 0; channel < channelCount; ++channel) {
        if (from.saturation > 0 || to.saturation > 0)
            Saturate(slice.sound[channel], slice.count, from.saturation + way * share.start, way * share.step);
        CopyWithGainRamp(slice.sound[channel], slice.sound[channel], slice.count, gain.start, gain.step);
    }
}

void ValtrixProcessor::Saturate(float* samples, int count, double amount, double step) const
{
    for (int i = 0; i < count; ++i) {
        const double sample = samples[i], bent = saturation.Apply(sample);
        // What the curve changes bends once more, upwards on both sides: that adds even harmonics.
        const double warm = bent + 0.5 * (bent - sample) * (bent - sample);
        samples[i] = static_cast<float>(sample + (amount + i * step) * (warm - sample));
    }
}

void ValtrixProcessor::Publish(const Readings& readings)
{
    stations.PublishGains();
    for (std::size_t i = 0; i < meters.size(); ++i) {
        meters[i].level = readings[i].level;
        meters[i].lowestGain = readings[i].lowestGain;
        meters[i].highestGain = readings[i].highestGain;
    }
}
