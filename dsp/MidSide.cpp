#include "dsp/MidSide.h"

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
