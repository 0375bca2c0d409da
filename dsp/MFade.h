#pragma once

#include "platform/signal/MRamp.h"

#include <algorithm>

// The clock of a cross-fade: the share of the new sound stays 0 for a delay, and then rises evenly to 1. It runs over
// any number of blocks.
class MFade {
public:
    void Start(int newLength, int delay = 0)
    {
        length = newLength;
        position = -delay;
    }
    void Stop() { position = length; }
    bool IsRunning() const { return position < length; }

    // Limits `count` to the number of samples that the ramp from GetShare is valid for.
    int Limit(int count) const
    {
        return IsRunning() ? std::min(count, position < 0 ? -position : length - position) : count;
    }
    MRamp GetShare() const
    {
        if (position < 0 || !IsRunning())
            return { position < 0 ? 0.0f : 1.0f, 0 };
        const float step = 1 / static_cast<float>(length);
        return { static_cast<float>(position) * step, step };
    }
    void Advance(int count) { position = std::min(position + count, length); }

    // The length in samples of the shortest fade that doesn't click: 5 ms.
    static int GetShortestLength(double sampleRate) { return std::max(1, static_cast<int>(sampleRate * 0.005)); }

private:
    int length = 0;
    int position = 0;
};
