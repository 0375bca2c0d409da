#include "dsp/GainRamps.h"

#include "platform/signal/Vector.h"

#include <cmath>

void CopyWithGainRamp(float* destination, const float* source, int count, float startGain, float step)
{
    if (std::abs(step) < 1e-20f) {
        // A gain of 1 copies bit for bit.
        if (startGain != 1)
            VectorScaleCopy(destination, source, count, startGain);
        else if (destination != source)
            VectorCopy(destination, source, count);
        return;
    }
    for (int i = 0; i < count; ++i)
        destination[i] = source[i] * (startGain + static_cast<float>(i) * step);
}

void CrossFade(float* destination, const float* from, const float* to, int count, MRamp share)
{
    for (int i = 0; i < count; ++i)
        destination[i] = from[i] + (to[i] - from[i]) * share.At(i);
}

void CrossFadeSmoothly(float* destination, const float* from, const float* to, int count, MRamp share)
{
    for (int i = 0; i < count; ++i) {
        const float x = share.At(i);
        destination[i] = from[i] + (to[i] - from[i]) * x * x * (3 - 2 * x);
    }
}
