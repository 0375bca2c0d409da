#include "plugin/MBypass.h"

#include "dsp/GainRamps.h"
#include "platform/signal/Vector.h"

#include <algorithm>

void MBypass::Prepare(const MChannelLayout& newLayout, int latency, double sampleRate)
{
    layout = newLayout;
    hasSounded = false;
    fadeLength = 2 * MFade::GetShortestLength(sampleRate);
    fade.Stop();
    for (int bus = 0; bus < std::min(layout.inputBuses, layout.outputBuses); ++bus)
        for (int channel = 0; channel < layout.width; ++channel)
            delays[bus * busStride + channel].SetDelay(latency);
}

void MBypass::Clear()
{
    for (MAudioFilters::Delay& delay : delays)
        delay.Clear();
}

void MBypass::Switch(bool on)
{
    if (fade.IsRunning())
        return;
    // Filters that start again need a moment beyond the latency.
    if (on != isOn && hasSounded)
        fade.Start(fadeLength, on ? 0 : delays[0].GetDelay() + fadeLength);
    isOn = on;
    hasSounded = true;
}

void MBypass::Process(const float* const* inputs, float* const* outputs, int count)
{
    for (int bus = 0; bus < layout.outputBuses; ++bus)
        for (int slot = bus * busStride; slot < bus * busStride + layout.width; ++slot) {
            if (bus < layout.inputBuses)
                ProcessChannel(slot, inputs[slot], outputs[slot], count);
            else if (isOn)
                VectorFill(outputs[slot], count, 0);
        }
    fade.Advance(count);
}

void MBypass::ProcessChannel(int slot, const float* input, float* output, int count)
{
    int done = 0;
    for (MFade own = fade; own.IsRunning() && done < count;) {
        constexpr int longestPiece = 256;
        float dry[longestPiece];
        const int piece = own.Limit(std::min(count - done, longestPiece));
        delays[slot].Process(input + done, dry, piece);
        CrossFadeSmoothly(output + done, isOn ? output + done : dry, isOn ? dry : output + done, piece, own.GetShare());
        own.Advance(piece);
        done += piece;
    }
    if (isOn)
        delays[slot].Process(input + done, output + done, count - done);
    else // keep the delay fed, so that the next bypass repeats nothing
        delays[slot].Skip(input + done, count - done);
}
