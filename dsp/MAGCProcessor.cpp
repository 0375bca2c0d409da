#include "dsp/MAGCProcessor.h"

#include "dsp/GainRamps.h"
#include "platform/signal/Vector.h"

#include <algorithm>
#include <cmath>
#include <utility>

void MAGCProcessor::Prepare(double sampleRate, int newChannelCount, int latency, int blockSize, double window)
{
    channelCount = std::min(newChannelCount, busStride);
    loudness.DesignLoudnessPrefilter(sampleRate);
    inputMemory = outputMemory = {};
    for (MAudioFilters::Delay& delay : delays) {
        delay.SetDelay(latency);
        delay.Clear(); // the output begins with silence, too
    }
    buffers.Ensure(2 + channelCount, blockSize);
    matcher.Prepare(sampleRate, window);
    rise = 1;
    fade.Stop();
    shortestFade = MFade::GetShortestLength(sampleRate);
    held = 0;
    isExpectingChange = false;
    outputLatency = latency / 2; // up-sampling takes as long on the way in as on the way out
}

void MAGCProcessor::HandOver(double factor)
{
    for (auto& section : outputMemory)
        for (MBiquadMemory& channel : section)
            channel = { channel.s1 * factor, channel.s2 * factor };
    matcher.HandOver(factor);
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

void MAGCProcessor::Weigh(MIIRCascadeDouble::Memory& memory, const float* const* channels, MAudioFilters::Delay* delays,
    float* powers, int count)
{
    float* weighted[busStride];
    for (int channel = 0; channel < channelCount; ++channel) {
        weighted[channel] = buffers[2 + channel];
        if (delays != nullptr)
            delays[channel].Process(channels[channel], weighted[channel], count);
    }
    loudness.ProcessBlock(memory, delays != nullptr ? weighted : channels, weighted, channelCount, count);

    VectorFill(powers, count, 0);
    for (int channel = 0; channel < channelCount; ++channel) {
        // A NaN would stay in the filter's state for ever.
        if (!std::isfinite(weighted[channel][count - 1]))
            memory = {};
        VectorSquare(weighted[channel], weighted[channel], count);
        VectorAdd(powers, powers, weighted[channel], count);
    }
    VectorMultiply(powers, count, 1.0f / static_cast<float>(std::max(channelCount, 1)));
    // NaN and absurdly loud samples count as silence.
    constexpr float maximalPower = 1e12f;
    for (int i = 0; i < count; ++i)
        powers[i] = powers[i] <= maximalPower ? powers[i] : 0;
}

void MAGCProcessor::ProcessInput(const float* const* channels, int count)
{
    buffers.Ensure(2 + channelCount, count);
    Weigh(inputMemory, channels, delays.data(), buffers[0], count);
    hasInput = VectorSum(buffers[0], count) >= silence * count;
}

void MAGCProcessor::ProcessNoInput(int count)
{
    buffers.Ensure(2 + channelCount, count);
    VectorFill(buffers[0], count, 0.05f);
}

void MAGCProcessor::Apply(const MLoudnessMatcher::Gains& gains, float* const* channels, int start, int count)
{
    // A jump takes 1 ms, or bass notes would tick. What is over 6 dB too loud can't wait for that, nor can a hit whose
    // gain was lowered by what rings before it.
    const double from = gains.former < gains.first / 2 ? gains.first : std::min(gains.former, 2 * gains.first);
    const int jumpLength = from != gains.first ? std::min(count, shortestFade / 5) : 0;
    const double step = (gains.last - gains.first) / count;
    for (int channel = 0; channel < channelCount; ++channel) {
        float* const samples = channels[channel] + start;
        if (jumpLength > 0) {
            float* const before = buffers[2];
            CopyWithGainRamp(before, samples, jumpLength, static_cast<float>(from / gains.first), 0);
            CrossFadeSmoothly(samples, before, samples, jumpLength, { 0, 1 / static_cast<float>(jumpLength) });
        }
        CopyWithGainRamp(samples, samples, count, static_cast<float>(gains.first), static_cast<float>(step));
    }
}

void MAGCProcessor::ProcessOutput(float* const* channels, int count)
{
    AnticipateRise(channels, count);
    Weigh(outputMemory, channels, nullptr, buffers[1], count);

    if (std::exchange(isExpectingChange, false))
        matcher.ExpectChange(count);
    // In short steps, or a long block would be faded in as a whole, and its end would decide how it begins.
    for (int start = 0, piece; start < count; start += piece) {
        piece = matcher.Limit(count - start);
        const auto getMeans = [&](int length) -> MLoudnessMatcher::Powers { // of the piece's end, with silence before
            const int available = std::min(piece, length), first = start + piece - available;
            return { VectorSum(buffers[0] + first, available) / length,
                VectorSum(buffers[1] + first, available) / length };
        };
        const MLoudnessMatcher::Gains gains
            = held > 0 ? matcher.Keep(piece) : matcher.Match(getMeans(piece), getMeans(1 + shortestFade / 4), piece);
        Apply(gains, channels, start, piece);
    }
    // Bands are heard alone while they are edited, so the whole sound may come back with other settings.
    if (held > 0 && held <= count)
        Forget();
    held -= std::min(held, count);
}
