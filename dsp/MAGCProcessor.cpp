#include "dsp/MAGCProcessor.h"

#include "dsp/GainRamps.h"
#include "platform/signal/Vector.h"

#include <algorithm>
#include <cmath>

void MAGCProcessor::Prepare(double sampleRate, int newChannelCount, int latency, int blockSize, double window)
{
    channelCount = std::min(newChannelCount, busStride);
    loudness.DesignLoudnessPrefilter(sampleRate);
    for (Side* side : { &input, &output }) {
        side->mean.SetLength(static_cast<int>(std::lround(sampleRate * window)));
        side->memory = {};
    }
    for (MAudioFilters::Delay& delay : delays)
        delay.SetDelay(latency);
    buffers.Ensure(1 + channelCount, blockSize);
    holdOff = static_cast<int>(2 * sampleRate);
    gain = measuredGain = 0;
    rise = 1;
    fade.Stop();
    shortestFade = MFade::GetShortestLength(sampleRate);
    outputLatency = latency / 2; // up-sampling takes as long on the way in as on the way out
}

void MAGCProcessor::HandOver(double factor)
{
    // From here on, everything is as if the effect had always had its new gain.
    output.mean.Scale(factor * factor);
    for (auto& section : output.memory)
        for (MBiquadMemory& channel : section)
            channel = { channel.s1 * factor, channel.s2 * factor };
    gain /= factor;
    measuredGain /= factor;
    rise *= static_cast<float>(factor);
}

void MAGCProcessor::AnticipateRise(float* const* channels, int count)
{
    if (rise != 1 && !fade.IsRunning())
        fade.Start(std::max(shortestFade, count), outputLatency);
    for (int start = 0, piece; start < count && fade.IsRunning(); start += piece) {
        piece = fade.Limit(count - start);
        const MRamp risen = fade.GetShare().Between(1, rise);
        for (int channel = 0; channel < channelCount; ++channel)
            for (int i = 0; i < piece; ++i)
                channels[channel][start + i] *= rise / risen.At(i);
        fade.Advance(piece);
    }
    if (!fade.IsRunning())
        rise = 1;
}

double MAGCProcessor::Measure(Side& side, const float* const* channels, MAudioFilters::Delay* delays, int count)
{
    buffers.Ensure(1 + channelCount, count);
    float* weighted[busStride];
    for (int channel = 0; channel < channelCount; ++channel) {
        weighted[channel] = buffers[1 + channel];
        if (delays != nullptr)
            delays[channel].Process(channels[channel], weighted[channel], count);
    }
    loudness.ProcessBlock(side.memory, delays != nullptr ? weighted : channels, weighted, channelCount, count);

    float* power = buffers[0];
    VectorFill(power, count, 0);
    for (int channel = 0; channel < channelCount; ++channel) {
        // A NaN would stay in the filter's state for ever.
        if (!std::isfinite(weighted[channel][count - 1]))
            side.memory = {};
        VectorSquare(weighted[channel], weighted[channel], count);
        VectorAdd(power, power, weighted[channel], count);
    }
    VectorMultiply(power, count, 1.0f / static_cast<float>(std::max(channelCount, 1)));
    // NaN and absurdly loud samples count as silence.
    constexpr float maximalPower = 1e12f;
    for (int i = 0; i < count; ++i)
        power[i] = power[i] <= maximalPower ? power[i] : 0;
    side.mean.Process(power, count);
    return side.mean.GetMean();
}

void MAGCProcessor::ProcessInput(const float* const* channels, int count)
{
    inputPower = Measure(input, channels, delays.data(), count);
    // Measure leaves the power of each sample there.
    hasInput = VectorSum(buffers[0], count) >= silence * count;
}

void MAGCProcessor::ProcessOutput(float* const* channels, int count)
{
    AnticipateRise(channels, count);
    const double outputPower = Measure(output, channels, nullptr, count);
    double newGain = outputPower < silence ? 1 : std::clamp(std::sqrt(inputPower / outputPower), 0.01, 100.0);
    measuredGain = inputPower < silence || outputPower < silence ? 0 : newGain;
    if (holdOff > 0) {
        newGain = std::min(newGain, 1.0);
        holdOff -= std::min(holdOff, count);
    }
    const double step = (newGain - gain) / count;
    for (int channel = 0; channel < channelCount; ++channel)
        CopyWithGainRamp(
            channels[channel], channels[channel], count, static_cast<float>(gain), static_cast<float>(step));
    gain = newGain;
}
