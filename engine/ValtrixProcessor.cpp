#include "engine/ValtrixProcessor.h"
#include "dsp/SampleBlocks.h"
#include "platform/signal/MFlushDenormals.h"
#include <algorithm>
#include <cmath>

namespace {

float ToFactor(double decibels)
{
    return static_cast<float>(std::pow(10, decibels / 20));
}

// The first block after a silence has its gain from the start.
void ApplyGain(float* const* sound, int channelCount, int count, std::optional<float>& last, float factor)
{
    const float start = last.value_or(factor);
    const float step = (factor - start) / static_cast<float>(count);
    for (int channel = 0; channel < channelCount; ++channel)
        CopyWithGainRamp(sound[channel], sound[channel], count, start, step);
    last = factor;
}

} // namespace

void ValtrixProcessor::Prepare(int newChannelCount, double newSampleRate)
{
    channelCount = newChannelCount;
    sampleRate = newSampleRate;
    for (FilterPath& path : paths)
        path.Prepare(channelCount);
    fadeLength = static_cast<int>(sampleRate / 50);
    Reset();
}

void ValtrixProcessor::Reset()
{
    inputFactor = outputFactor = {};
    fadeLeft = 0;
    hasSound = false;
    paths[currentPath].Reset();
    paths[currentPath].SetDesign(designs.GetTaken());
}

void ValtrixProcessor::UpdateBands(const Settings& settings)
{
    EqualizerDesign& design = designs.GetNext();
    design.Design(settings, sampleRate);
    recordCount = static_cast<int>(design.GetRecords().size());
    designs.Send();
}

void ValtrixProcessor::TakeDesign()
{
    if (fadeLeft > 0 || !designs.Receive())
        return;
    if (hasSound && !designs.GetTaken().Continues(designs.GetPrevious())) {
        const int next = 1 - currentPath;
        paths[next].Continue(paths[currentPath]);
        currentPath = next;
        fadeLeft = fadeLength;
    }
    paths[currentPath].SetDesign(designs.GetTaken());
}

void ValtrixProcessor::Process(
    const float* const* inputs, const float* const* sideChains, float* const* outputs, int count)
{
    if (count <= 0)
        return;
    const MFlushDenormals flush;
    TakeDesign();

    for (int channel = 0; channel < channelCount; ++channel)
        CopyFinite(outputs[channel], inputs[channel], count);
    ApplyGain(outputs, channelCount, count, inputFactor, ToFactor(levels.inputGain));

    const BandProcessor::Readings readings = Filter(sideChains, outputs, count);
    for (std::size_t i = 0; i < meters.size(); ++i) {
        meters[i].level = readings[i].level;
        meters[i].lowestGain = readings[i].lowestGain;
        meters[i].highestGain = readings[i].highestGain;
    }

    if (levels.softSaturation > 0)
        for (int channel = 0; channel < channelCount; ++channel)
            Saturate(outputs[channel], count);
    ApplyGain(
        outputs, channelCount, count, outputFactor, ToFactor(levels.outputGain * designs.GetTaken().GetWetAmount()));

    hasSound = true;
    // Extreme boosts can leave the range of numbers. The filters would stay there.
    const auto isFinite = [count](const float* samples) { return IsFinite(samples, count); };
    if (!std::all_of(outputs, outputs + channelCount, isFinite)) {
        for (int channel = 0; channel < channelCount; ++channel)
            std::fill_n(outputs[channel], count, 0.0f);
        Reset();
    }
}

BandProcessor::Readings ValtrixProcessor::Filter(const float* const* sideChains, float* const* sound, int count)
{
    BandProcessor::Readings readings{};
    for (int start = 0; start < count; start += BandProcessor::SliceLength) {
        std::array<const float*, MaximalChannels> keys{};
        std::array<float*, MaximalChannels> slice{};
        for (int channel = 0; channel < channelCount; ++channel) {
            keys[channel] = sideChains[channel] ? sideChains[channel] + start : nullptr;
            slice[channel] = sound[channel] + start;
        }
        const int length = std::min(count - start, BandProcessor::SliceLength);
        const BandProcessor::Readings next = fadeLeft > 0
            ? GoOver(keys.data(), slice.data(), length)
            : paths[currentPath].Process(keys.data(), slice.data(), length);
        for (std::size_t i = 0; i < readings.size(); ++i)
            readings[i] = start == 0 ? next[i] : readings[i].Join(next[i]);
    }
    return readings;
}

// New filters start from silence, so the old ones sound on until the new ones have settled.
BandProcessor::Readings ValtrixProcessor::GoOver(const float* const* sideChains, float* const* sound, int count)
{
    std::array<std::array<float, BandProcessor::SliceLength>, MaximalChannels> old;
    std::array<float*, MaximalChannels> oldSound{};
    for (int channel = 0; channel < channelCount; ++channel) {
        oldSound[channel] = old[channel].data();
        std::copy_n(sound[channel], count, oldSound[channel]);
    }
    paths[1 - currentPath].Process(sideChains, oldSound.data(), count);
    const BandProcessor::Readings readings = paths[currentPath].Process(sideChains, sound, count);

    for (int i = 0; i < count && fadeLeft > 0; ++i, --fadeLeft) {
        const float left = static_cast<float>(fadeLeft) / static_cast<float>(fadeLength);
        const float share = left * left * (3 - 2 * left);
        for (int channel = 0; channel < channelCount; ++channel)
            sound[channel][i] += (oldSound[channel][i] - sound[channel][i]) * share;
    }
    return readings;
}

void ValtrixProcessor::Saturate(float* samples, int count) const
{
    const double amount = levels.softSaturation;
    for (int i = 0; i < count; ++i) {
        const double sample = samples[i], bent = saturation.Apply(sample);
        // What the curve changes bends once more, upwards on both sides: that adds even harmonics.
        const double warm = bent + 0.5 * (bent - sample) * (bent - sample);
        samples[i] = static_cast<float>(sample + amount * (warm - sample));
    }
}
