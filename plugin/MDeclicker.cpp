#include "plugin/MDeclicker.h"

void MDeclicker::BreakOff(double sampleRate, int latency)
{
    const int length = MFade::GetShortestLength(sampleRate);
    entry.Start(length, latency);
    release.Start(length);
    held = last;
}

void MDeclicker::Process(float* const* channels, int channelCount, int count)
{
    // The fade-in ends after the fade-out, so it alone decides when to stop.
    for (int done = 0; done < count && entry.IsRunning();) {
        const int piece = entry.Limit(release.Limit(count - done));
        const MRamp gain = entry.GetShare(), released = release.GetShare();
        for (int channel = 0; channel < channelCount; ++channel)
            if (float* const samples = channels[channel])
                for (int i = 0; i < piece; ++i)
                    samples[done + i] = samples[done + i] * gain.At(i) + held[channel] * (1 - released.At(i));
        entry.Advance(piece);
        release.Advance(piece);
        done += piece;
    }
    for (int channel = 0; channel < channelCount; ++channel)
        last[channel] = channels[channel] ? channels[channel][count - 1] : 0;
}
