#include "dsp/SampleBlocks.h"

#include "platform/signal/Vector.h"

#include <algorithm>
#include <cmath>

void CopyFinite(float* destination, const float* source, int count)
{
    if (!VectorIsFinite(source, count))
        std::transform(source, source + count, destination, [](float x) { return std::isfinite(x) ? x : 0; });
    else if (destination != source)
        VectorCopy(destination, source, count);
}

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

void NormalizeRange(float* destination, const float* source, int count, float low, float high)
{
    const float scale = 1 / (high - low);
    for (int i = 0; i < count; ++i)
        destination[i] = (source[i] - low) * scale;
}

void ExpandSamples(float* destination, const float* source, int count, int factor)
{
    VectorFill(destination, count * factor, 0);
    for (int i = 0; i < count; ++i)
        destination[i * factor] = source[i] * static_cast<float>(factor);
}

void EncodeMidSide(float* mid, float* side, const float* left, const float* right, int count)
{
    for (int i = 0; i < count; ++i) {
        const float l = left[i], r = right[i];
        mid[i] = (l + r) * 0.5f;
        side[i] = (l - r) * 0.5f;
    }
}

void DecodeMidSide(float* left, float* right, const float* mid, const float* side, int count)
{
    for (int i = 0; i < count; ++i) {
        const float m = mid[i], s = side[i];
        left[i] = m + s;
        right[i] = m - s;
    }
}
