/*
 * Tests the block as a whole first, so that a finite one is merely copied, or left alone when it
 * is its own destination.
 */
#include "dsp/CopyFinite.h"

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
