#include "engine/ValtrixProcessor.h"

#include "core/Decibels.h"
#include "dsp/SampleBlocks.h"
#include "platform/signal/MFlushDenormals.h"

#include <algorithm>

namespace {

// The first block after a silence has its gain from the start.
void ApplyGain(float* const* sound, int channelCount, int count, std::optional<float>& last, double gain)
{
    const auto factor = static_cast<float>(ToAmplitude(gain));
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
    bands.Prepare(channelCount);
    Reset();
}

void ValtrixProcessor::Reset()
{
    inputFactor = outputFactor = {};
    highPassMemory = lowPassMemory = {};
    bands.Reset();
    bands.Fit(designs.GetTaken());
}

void ValtrixProcessor::UpdateBands(const EqualizerSettings& settings)
{
    EqualizerDesign& design = designs.GetNext();
    design.Design(settings, sampleRate);
    recordCount = static_cast<int>(design.GetRecords().size());
    designs.Send();
}

void ValtrixProcessor::TakeDesign()
{
    if (!designs.Receive())
        return;
    const EqualizerDesign& design = designs.GetTaken();
    if (!design.GetHighPass())
        highPassMemory = {};
    if (!design.GetLowPass())
        lowPassMemory = {};
    bands.Fit(design);
}

void ValtrixProcessor::Process(
    const float* const* inputs, const float* const* sideChains, float* const* outputs, int count)
{
    if (count <= 0)
        return;
    const MFlushDenormals flush;
    TakeDesign();
    const EqualizerDesign& design = designs.GetTaken();

    for (int channel = 0; channel < channelCount; ++channel)
        CopyFinite(outputs[channel], inputs[channel], count);
    ApplyGain(outputs, channelCount, count, inputFactor, levels.inputGain);

    ProcessPasses(outputs, count);
    const BandProcessor::Readings readings = bands.Process(design, sideChains, outputs, count);
    for (std::size_t i = 0; i < meters.size(); ++i) {
        meters[i].level = readings[i].level;
        meters[i].lowestGain = readings[i].lowestGain;
        meters[i].highestGain = readings[i].highestGain;
    }

    if (levels.softSaturation > 0)
        for (int channel = 0; channel < channelCount; ++channel)
            Saturate(outputs[channel], count);
    ApplyGain(outputs, channelCount, count, outputFactor, levels.outputGain * design.GetWetAmount());

    // Extreme boosts can leave the range of numbers. The filters would stay there.
    const auto isFinite = [count](const float* samples) { return IsFinite(samples, count); };
    if (!std::all_of(outputs, outputs + channelCount, isFinite)) {
        for (int channel = 0; channel < channelCount; ++channel)
            std::fill_n(outputs[channel], count, 0.0f);
        Reset();
    }
}

void ValtrixProcessor::ProcessPasses(float* const* sound, int count)
{
    const EqualizerDesign& design = designs.GetTaken();
    if (const MIIRCascadeDouble* highPass = design.GetHighPass())
        highPass->ProcessBlock(highPassMemory, sound, sound, channelCount, count);
    if (const MIIRCascadeDouble* lowPass = design.GetLowPass())
        lowPass->ProcessBlock(lowPassMemory, sound, sound, channelCount, count);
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
