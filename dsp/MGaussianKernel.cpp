#include "dsp/MGaussianKernel.h"

#include "platform/signal/Vector.h"

#include <algorithm>
#include <bit>
#include <cmath>

// From this half width on, FFT convolution is faster than the direct one.
static constexpr int fastHalfWidth = 31;

void MGaussianKernel::SetWidth(double width)
{
    const int halfWidth = static_cast<int>(std::max(width, 0.0));
    if (!taps.empty() && halfWidth == GetHalfWidth())
        return;

    taps.assign(2 * halfWidth + 1, 1);
    double sum = 1;
    for (int i = 1; i <= halfWidth; ++i) {
        const double distance = 2 * i / width;
        const auto weight = static_cast<float>(std::exp(-distance * distance));
        taps[halfWidth - i] = taps[halfWidth + i] = weight;
        sum += 2 * weight;
    }
    VectorMultiply(taps.data(), static_cast<int>(taps.size()), static_cast<float>(1 / sum));
    isFilterCurrent = false;
}

void MGaussianKernel::Extend(std::span<const float> curve)
{
    work.assign(GetHalfWidth(), curve.front());
    work.insert(work.end(), curve.begin(), curve.end());
    work.insert(work.end(), GetHalfWidth(), curve.back());
}

// Always convolves directly: the FFT's rounding errors would bury the small values of a curve.
void MGaussianKernel::Apply(std::span<float> curve)
{
    if (curve.empty())
        return;
    Extend(curve);
    const int count = static_cast<int>(curve.size());
    VectorScaleCopy(curve.data(), work.data(), count, taps[0]);
    for (std::size_t i = 1; i < taps.size(); ++i)
        VectorAddScaled(curve.data(), work.data() + i, count, taps[i]);
}

void MGaussianKernel::ApplyKeepingPeaks(std::span<float> curve)
{
    if (curve.empty())
        return;
    Extend(curve);
    const int count = static_cast<int>(curve.size());
    std::vector<float> scaled(count);
    for (std::size_t i = 0; i < taps.size(); ++i) {
        VectorScaleCopy(scaled.data(), work.data() + i, count, taps[i] / taps[GetHalfWidth()]);
        VectorMaximum(curve.data(), curve.data(), scaled.data(), count);
    }
}

void MGaussianKernel::ApplyPeriodic(float* destination, const float* source, int count)
{
    if (count <= 0)
        return;
    const int halfWidth = GetHalfWidth();
    const int tapCount = 2 * halfWidth + 1;
    const int extendedCount = count + 2 * halfWidth;
    const bool isFast = halfWidth >= fastHalfWidth;

    // The period with its neighbours on both sides; a wide kernel can reach over several of them.
    const int size = isFast ? static_cast<int>(std::bit_ceil(static_cast<unsigned>(extendedCount))) : extendedCount;
    work.assign(size, 0);
    int position = (count - halfWidth % count) % count;
    for (int i = 0; i < extendedCount; ++i) {
        work[i] = source[position];
        position = position + 1 < count ? position + 1 : 0;
    }

    if (isFast) {
        if (!isFilterCurrent || filter.GetSize() != size)
            filter.TransformKernel(taps.data(), tapCount, size);
        isFilterCurrent = true;
        filter.Process(work.data());
        std::copy_n(work.begin() + halfWidth, count, destination);
        return;
    }
    VectorScaleCopy(destination, work.data(), count, taps[0]);
    for (int i = 1; i < tapCount; ++i)
        VectorAddScaled(destination, work.data() + i, count, taps[i]);
}
