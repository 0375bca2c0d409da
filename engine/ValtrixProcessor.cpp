#include "engine/ValtrixProcessor.h"

#include "core/Decibels.h"
#include "dsp/CopyFinite.h"
#include "dsp/GainRamps.h"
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
    // Reserve spare points, so that adding one doesn't allocate, on whatever thread it arrives.
    constexpr std::size_t sparePoints = 32;
    for (const BandPoint& band : bands)
        if (const std::size_t count = band.dynamics.gainShape.curve.points.size(); count >= reservedPoints) {
            path.Reserve(count + sparePoints);
            stations.Reserve(count + sparePoints);
            tailDesign.Reserve(count + sparePoints);
            reservedPoints = count + sparePoints;
        }
}

void ValtrixProcessor::UpdateBands(const EqualizerSettings& settings)
{
    Reserve(settings.bands);
    path.SetTarget(settings);
}

int ValtrixProcessor::ComputeTail(const EqualizerSettings& settings)
{
    double slowest = 0, sum = 0;
    for (int station = 0; station < Station::count; ++station) {
        tailDesign.DesignStation(settings, station, sampleRate);
        for (const BandRecord& record : tailDesign.GetRecords())
            for (const auto& section : record.filter.GetSections()) {
                const double timeConstant = section.GetTimeConstant();
                slowest = std::max(slowest, timeConstant);
                sum += timeConstant;
            }
    }
    // One section needs 7 time constants, and each that is as slow delays the end by 2 more.
    return static_cast<int>(std::min(5 * slowest + 2 * sum, 10 * sampleRate));
}

void ValtrixProcessor::Process(
    const float* const* inputs, const float* const* sideChains, float* const* outputs, int count)
{
    if (count <= 0)
        return;
    const MFlushDenormals flush;
    // Before the start, which takes over at once what has changed while nothing was processed.
    isChanging = fade.IsRunning() || levelFade.IsRunning() || !path.HasArrived();
    if (isSilent)
        Start();
    for (int channel = 0; channel < channelCount; ++channel)
        CopyFinite(outputs[channel], inputs[channel], count);

    Readings readings{};
    Slice slice;
    for (int start = 0; start < count; start += slice.count) {
        if (!levelFade.IsRunning() && !path.HasArrived()) {
            if (fade.IsRunning())
                MoveLevelsDuringLeap(count - start);
            else
                BeginStep(count - start);
        }
        slice.count = levelFade.Limit(entry.Limit(fade.Limit(std::min(count - start, BandProcessor::sliceLength))));
        for (int channel = 0; channel < channelCount; ++channel) {
            slice.sound[channel] = outputs[channel] + start;
            slice.sideChains[channel] = sideChains[channel] ? sideChains[channel] + start : nullptr;
        }
        ProcessSlice(slice);
        const Readings next = stations.TakeReadings();
        for (std::size_t i = 0; i < readings.size(); ++i)
            readings[i] = start == 0 ? next[i] : readings[i].Join(next[i]);
    }
    Publish(readings, count);

    // Extreme boosts can overflow to infinity, from which the filters would never recover.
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
    levelFade.Stop();
    path.Arrive();
    stations.Clear();
    stations.Redesign(path.GetSettings(), { .changed = Station::Set().set() });
    levels.MoveTo(path.GetLevels(), path.GetSettings().wetAmount);
    levels.Rest();
}

void ValtrixProcessor::BeginStep(int remainingCount)
{
    const int shortest = MFade::GetShortestLength(sampleRate);
    const SettingsPath::Step step = path.Advance(std::max(1, remainingCount / shortest));
    stations.Redesign(path.GetSettings(), step);
    const int length = std::max(shortest, remainingCount / step.remainingSteps);
    const double wetAmount = path.GetSettings().wetAmount;
    isLeaping = step.isLeap;
    if (!isLeaping) {
        levels.MoveTo(path.GetLevels(), wetAmount);
        levelFade.Start(length);
        return fade.Start(length);
    }

    // Dry/wet scales the output gain, and belongs to the filters: each of the two equalizers keeps its own.
    oldLevels = levels;
    levels.MoveTo(step.areLevelsFree ? levels.target : path.GetLevels(), wetAmount);
    levels.Rest();
    if (levels.target != path.GetLevels()) {
        oldLevels.MoveTo(path.GetLevels(), oldLevels.wetAmount);
        levels.MoveTo(path.GetLevels(), wetAmount);
        levelFade.Start(length);
    }

    // The settling time is limited: low and narrow filters would take seconds, and the knob would seem dead. The
    // stations after those that leap need a moment, too.
    const double settlingTime = std::clamp<double>(stations.GetSettlingTime(), shortest, 5 * shortest);
    entry.Start(step.leaping.any() ? static_cast<int>(settlingTime * 0.4) : 0);
    const int delay = step.settling.any() ? static_cast<int>(settlingTime * 1.2) : 0;
    fade.Start(std::max(2 * shortest, remainingCount - delay), delay);
}

// The old equalizer's gains move by as much as the new one's, so that what they differ by stays for the fade.
void ValtrixProcessor::MoveLevelsDuringLeap(int remainingCount)
{
    if (!path.AdvanceLevels())
        return;
    const EqualizerLevels& wanted = path.GetLevels();
    oldLevels.MoveTo(
        { oldLevels.target.inputGain + wanted.inputGain - levels.target.inputGain,
            oldLevels.target.outputGain + wanted.outputGain - levels.target.outputGain, wanted.softSaturation },
        oldLevels.wetAmount);
    levels.MoveTo(wanted, levels.wetAmount);
    levelFade.Start(std::max(MFade::GetShortestLength(sampleRate), remainingCount));
}

void ValtrixProcessor::Levels::MoveTo(const EqualizerLevels& newTarget, double newWetAmount)
{
    const auto toFactor = [](double gain) { return gain == 0 ? 1 : static_cast<float>(ToAmplitude(gain)); };
    target = newTarget;
    wetAmount = newWetAmount;
    from = to;
    to = { toFactor(target.inputGain), toFactor(target.outputGain * wetAmount), target.softSaturation };
}

void ValtrixProcessor::ProcessSlice(const Slice& slice)
{
    const bool isFading = fade.IsRunning();
    const MRamp share = fade.GetShare(), levelShare = levelFade.GetShare();
    if (isFading && isLeaping) {
        Leap(slice, share, levelShare);
    } else {
        ProcessInput(slice, levels, levelShare);
        if (isFading)
            stations.Glide(slice, share);
        else
            stations.Process(slice);
        ProcessOutput(slice, levels, levelShare);
    }
    fade.Advance(slice.count);
    levelFade.Advance(slice.count);
    if (!levelFade.IsRunning()) {
        levels.Rest();
        oldLevels.Rest();
    }
}

void ValtrixProcessor::Leap(const Slice& slice, MRamp share, MRamp levelShare)
{
    const Slice old = stations.Fork(slice);
    ProcessInput(old, oldLevels, levelShare);
    stations.ProcessOld(old);
    ProcessOutput(old, oldLevels, levelShare);

    ProcessInput(slice, levels, levelShare);
    if (entry.IsRunning())
        stations.Enter(slice, entry.GetShare());
    else
        stations.Process(slice);
    entry.Advance(slice.count);
    ProcessOutput(slice, levels, levelShare);
    for (int channel = 0; channel < channelCount; ++channel)
        CrossFadeSmoothly(slice.sound[channel], old.sound[channel], slice.sound[channel], slice.count, share);
}

void ValtrixProcessor::ProcessInput(const Slice& slice, const Levels& around, MRamp share) const
{
    const MRamp gain = share.Between(around.from.input, around.to.input);
    for (int channel = 0; channel < channelCount; ++channel)
        CopyWithGainRamp(slice.sound[channel], slice.sound[channel], slice.count, gain.start, gain.step);
}

void ValtrixProcessor::ProcessOutput(const Slice& slice, const Levels& around, MRamp share) const
{
    const Factors &from = around.from, &to = around.to;
    const MRamp gain = share.Between(from.output, to.output);
    const double delta = to.saturation - from.saturation;
    for (int channel = 0; channel < channelCount; ++channel) {
        if (from.saturation > 0 || to.saturation > 0)
            Saturate(slice.sound[channel], slice.count, from.saturation + delta * share.start, delta * share.step);
        CopyWithGainRamp(slice.sound[channel], slice.sound[channel], slice.count, gain.start, gain.step);
    }
}

void ValtrixProcessor::Saturate(float* samples, int count, double amount, double step) const
{
    for (int i = 0; i < count; ++i) {
        const double sample = samples[i], bent = saturation.Apply(sample);
        // Adding the square of what the curve has changed bends both half waves upwards, which adds even harmonics.
        // From +6 dBFS on it stays the same, or it would outgrow the sample.
        const double warm = bent + 0.5 * std::min(1.0, (bent - sample) * (bent - sample));
        samples[i] = static_cast<float>(sample + (amount + i * step) * (warm - sample));
    }
}

void ValtrixProcessor::Publish(const Readings& readings, int count)
{
    stations.PublishGains();
    const int meteredChannels = std::min(channelCount, int(readings.size()));
    for (int channel = 0; channel < meteredChannels; ++channel) {
        meters.level.Raise(channel, readings[channel].level);
        meters.attenuation.Raise(channel, -readings[channel].lowestGain);
        meters.boost.Raise(channel, readings[channel].highestGain);
    }
    for (MMeterLevels* levels : { &meters.level, &meters.attenuation, &meters.boost })
        levels->Advance(meteredChannels, count, sampleRate);
}
