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
        side->latestPower = side->power = 0;
    }
    for (MAudioFilters::Delay& delay : delays) {
        delay.SetDelay(latency);
        delay.Clear(); // the output begins with silence, too
    }
    buffers.Ensure(2 + channelCount, blockSize);
    holdOff = static_cast<int>(2 * sampleRate);
    ceiling = 1;
    gain = measuredGain = 0;
    rise = 1;
    fade.Stop();
    shortestFade = MFade::GetShortestLength(sampleRate);
    held = changing = unsettled = 0;
    loudest = 0;
    pauseLength = 0;
    outputLatency = latency / 2; // up-sampling takes as long on the way in as on the way out
}

void MAGCProcessor::HandOver(double factor)
{
    // From here on, everything is as if the effect had always had its new gain.
    output.mean.Scale(factor * factor);
    for (auto& section : output.memory)
        for (MBiquadMemory& channel : section)
            channel = { channel.s1 * factor, channel.s2 * factor };
    for (double* power : { &output.latestPower, &output.power, &loudest })
        *power *= factor * factor;
    if (holdOff == 0)
        ceiling /= factor;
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

void MAGCProcessor::Weigh(
    Side& side, const float* const* channels, MAudioFilters::Delay* delays, float* powers, int count)
{
    float* weighted[busStride];
    for (int channel = 0; channel < channelCount; ++channel) {
        weighted[channel] = buffers[2 + channel];
        if (delays != nullptr)
            delays[channel].Process(channels[channel], weighted[channel], count);
    }
    loudness.ProcessBlock(side.memory, delays != nullptr ? weighted : channels, weighted, channelCount, count);

    VectorFill(powers, count, 0);
    for (int channel = 0; channel < channelCount; ++channel) {
        // A NaN would stay in the filter's state for ever.
        if (!std::isfinite(weighted[channel][count - 1]))
            side.memory = {};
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
    Weigh(input, channels, delays.data(), buffers[0], count);
    hasInput = VectorSum(buffers[0], count) >= silence * count;
}

void MAGCProcessor::ProcessNoInput(int count)
{
    buffers.Ensure(2 + channelCount, count);
    VectorFill(buffers[0], count, 0.05f);
}

void MAGCProcessor::ProcessOutput(float* const* channels, int count)
{
    AnticipateRise(channels, count);
    Weigh(output, channels, nullptr, buffers[1], count);

    // In short steps, or a long block would be faded in as a whole, and its end would decide how it begins.
    for (int start = 0, piece; start < count; start += piece) {
        piece = std::min(count - start, shortestFade);
        double newGain = gain == 0 ? 1 : gain;
        if (held == 0)
            newGain = Match(buffers[0] + start, buffers[1] + start, piece);
        const double step = (newGain - gain) / piece;
        for (int channel = 0; channel < channelCount; ++channel) {
            float* const samples = channels[channel] + start;
            CopyWithGainRamp(samples, samples, piece, static_cast<float>(gain), static_cast<float>(step));
        }
        gain = newGain;
    }
    // Bands are heard alone while they are edited, so the whole sound may come back with other settings.
    if (held > 0 && held <= count)
        Forget();
    held -= std::min(held, count);
}

bool MAGCProcessor::FindPause(const float* inputPowers, const float* outputPowers, int count)
{
    const double share = static_cast<double>(count) / shortestFade;
    const double weight = 1 - std::exp(-share); // blocks of any length find the same pauses
    input.power += (VectorSum(inputPowers, count) / count - input.power) * weight;
    output.power += (VectorSum(outputPowers, count) / count - output.power) * weight;

    // With other settings, or after digital silence, what was loud before is no measure any more. A pause then ends
    // with whatever is 6 dB louder than the rest of it. Above -60 dBFS it ends at once, since settings may move for
    // long.
    if (unsettled > 0 || input.power < silence)
        loudest = pauseLength > 0 && output.power < 1e-6 ? 40 * output.power : 0;
    unsettled -= std::min(unsettled, count);
    loudest = std::max({ output.power, loudest, 1e-7 }); // the least one is for a hum that nothing has sounded before
    const bool isPause = output.power < 0.1 * loudest && output.power < 0.05 * input.power;
    // The more the filters leave, the sooner soft music counts. Of a hum they leave so little that it never does.
    if (isPause)
        loudest *= 1 - 0.1 * share * output.power / input.power;
    return isPause;
}

double MAGCProcessor::Match(const float* inputPowers, const float* outputPowers, int count)
{
    // Until the former settings have faded out, their sound goes on coming in.
    if (changing > 0 && changing / shortestFade != (changing - count) / shortestFade)
        for (Side* side : { &input, &output })
            side->mean.Scale(0.25);
    const bool isChanging = changing > 0;
    changing -= std::min(changing, count);

    // What the filters leave of a hum would be raised to its level in each pause, and the next sound with it.
    if (FindPause(inputPowers, outputPowers, count)) {
        pauseLength = std::min(pauseLength, input.mean.GetLength()) + count; // a host may run for days
    } else {
        // What follows a long pause may need another gain. Its first samples don't tell yet, so it begins no louder.
        // The sound before counts a little, for the case that the next one is over at once.
        if (pauseLength > input.mean.GetLength()) {
            ceiling = std::min(ceiling, gain);
            for (Side* side : { &input, &output }) {
                side->mean.Scale(0.001);
                side->latestPower *= 0.001;
            }
        }
        pauseLength = 0;
        input.mean.Process(inputPowers, count);
        output.mean.Process(outputPowers, count);
    }
    const double inputPower = input.mean.GetMean(), outputPower = output.mean.GetMean();
    double wanted = outputPower < silence ? 1 : std::clamp(std::sqrt(inputPower / outputPower), 0.01, 100.0);
    measuredGain = inputPower < silence || outputPower < silence ? 0 : wanted;

    wanted = std::min(wanted, ceiling);
    if (holdOff > 0)
        holdOff -= std::min(holdOff, count);
    else if (ceiling < 100)
        ceiling *= std::exp2(0.025 * count / shortestFade); // 6 dB in a fifth of a second, where it would jump
    // A sound that drowns all before it doesn't wait for a gain that was right for the pause, or for its first samples.
    // Only the first sound fades in. Where the input hasn't changed as much, a setting has, and the gain glides.
    const bool isNewSound = inputPower > 1.5 * input.latestPower && outputPower > 4 * output.latestPower;
    if (isNewSound && !isChanging && gain != 0)
        gain = wanted;
    input.latestPower = inputPower;
    output.latestPower = outputPower;
    return wanted;
}
