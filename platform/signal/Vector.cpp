#include "platform/signal/Vector.h"

#include "platform/signal/Kernels.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstring>
#include <functional>

template <typename Operation>
static inline void ForEach(int count, Operation operation)
{
    // A destination is either a source itself or apart from it, so the compiler may take several values at a time.
#pragma GCC ivdep
    for (int i = 0; i < count; ++i)
        operation(i);
}

void VectorFill(float* destination, int count, float value)
{
    ForEach(count, [=](int i) { destination[i] = value; });
}

void VectorCopy(float* destination, const float* source, int count)
{
    if (count > 0)
        std::memmove(destination, source, static_cast<std::size_t>(count) * sizeof(float));
}

void VectorFromIntegers(float* destination, const std::int32_t* source, int count)
{
    ForEach(count, [=](int i) { destination[i] = static_cast<float>(source[i]); });
}

void VectorAdd(float* destination, const float* a, const float* b, int count)
{
    ForEach(count, [=](int i) { destination[i] = a[i] + b[i]; });
}

void VectorSubtract(float* destination, const float* a, const float* b, int count)
{
    ForEach(count, [=](int i) { destination[i] = a[i] - b[i]; });
}

void VectorMultiply(float* destination, const float* a, const float* b, int count)
{
    ChosenKernels()->multiply(destination, a, b, count);
}

void VectorAdd(float* buffer, int count, float constant)
{
    ForEach(count, [=](int i) { buffer[i] += constant; });
}

void VectorMultiply(float* buffer, int count, float factor)
{
    ForEach(count, [=](int i) { buffer[i] *= factor; });
}

void VectorScaleCopy(float* destination, const float* source, int count, float factor)
{
    ForEach(count, [=](int i) { destination[i] = source[i] * factor; });
}

void VectorAddScaled(float* destination, const float* source, int count, float factor)
{
    ForEach(count, [=](int i) { destination[i] += source[i] * factor; });
}

static inline float Larger(float a, float b)
{
    return a > b ? a : b;
}

static inline float Smaller(float a, float b)
{
    return a < b ? a : b;
}

void VectorMaximum(float* destination, const float* a, const float* b, int count)
{
    ForEach(count, [=](int i) { destination[i] = Larger(a[i], b[i]); });
}

void VectorMinimum(float* destination, const float* a, const float* b, int count)
{
    ForEach(count, [=](int i) { destination[i] = Smaller(a[i], b[i]); });
}

void VectorClamp(float* buffer, int count, float low, float high)
{
    ForEach(count, [=](int i) { buffer[i] = Smaller(Larger(buffer[i], low), high); });
}

void VectorRaiseTo(float* buffer, int count, float low)
{
    ForEach(count, [=](int i) { buffer[i] = Larger(buffer[i], low); });
}

void VectorLimitTo(float* buffer, int count, float high)
{
    ForEach(count, [=](int i) { buffer[i] = Smaller(buffer[i], high); });
}

// Combines value(0), value(1), ... in sixteen strands, so that no step waits for the one before.
template <typename Value, typename Combine>
static inline float Reduce(int count, float start, Value value, Combine combine)
{
    constexpr int strandCount = 16;
    std::array<float, strandCount> strands;
    strands.fill(start);
    int i = 0;
    for (; i + strandCount <= count; i += strandCount) {
        for (int j = 0; j < strandCount; ++j)
            strands[j] = combine(strands[j], value(i + j));
    }
    for (; i < count; ++i)
        strands[0] = combine(strands[0], value(i));
    for (int half = strandCount / 2; half > 0; half /= 2) {
        for (int j = 0; j < half; ++j)
            strands[j] = combine(strands[j], strands[j + half]);
    }
    return strands[0];
}

float VectorSum(const float* source, int count)
{
    return Reduce(
        count, 0, [=](int i) { return source[i]; }, std::plus<float>());
}

float VectorDotProduct(const float* a, const float* b, int count)
{
    return Reduce(
        count, 0, [=](int i) { return a[i] * b[i]; }, std::plus<float>());
}

float VectorMaximum(const float* source, int count)
{
    return count > 0 ? Reduce(
               count, source[0], [=](int i) { return source[i]; }, Larger)
                     : 0;
}

float VectorMinimum(const float* source, int count)
{
    return count > 0 ? Reduce(
               count, source[0], [=](int i) { return source[i]; }, Smaller)
                     : 0;
}

float VectorMaxAbs(const float* source, int count)
{
    return Reduce(
        count, 0, [=](int i) { return std::abs(source[i]); }, Larger);
}

bool VectorIsFinite(const float* source, int count)
{
    return ChosenKernels()->areFinite(source, count);
}

void VectorSquare(float* destination, const float* source, int count)
{
    VectorMultiply(destination, source, source, count);
}

void VectorSquareRoot(float* destination, const float* source, int count)
{
    ForEach(count, [=](int i) { destination[i] = std::sqrt(source[i]); });
}

void VectorLogarithm(float* destination, const float* source, int count)
{
    ChosenKernels()->logarithm(destination, source, count);
}

void VectorExponential(float* destination, const float* source, int count)
{
    ChosenKernels()->exponential(destination, source, count);
}

void VectorPower(float* destination, const float* source, int count, float exponent)
{
    ForEach(count, [=](int i) { destination[i] = std::pow(source[i], exponent); });
}

void VectorSineCosine(float* sines, float* cosines, const float* angles, int count)
{
    for (int i = 0; i < count; ++i) {
        const float angle = angles[i];
        sines[i] = std::sin(angle);
        cosines[i] = std::cos(angle);
    }
}

void VectorMagnitude(float* destination, const float* complexes, int count)
{
    // A plain loop, one value at a time: the destination may overlap the complex numbers, which are twice as long.
    for (int i = 0; i < count; ++i) {
        const float real = complexes[2 * i], imaginary = complexes[2 * i + 1];
        destination[i] = std::sqrt(real * real + imaginary * imaginary);
    }
}

void VectorLogMagnitude(float* destination, const float* complexes, int count, float floor)
{
    ChosenKernels()->logMagnitude(destination, complexes, count, floor);
}

void VectorPhase(float* destination, const float* complexes, int count)
{
    for (int i = 0; i < count; ++i)
        destination[i] = std::atan2(complexes[2 * i + 1], complexes[2 * i]);
}

void VectorComplexMultiply(float* destination, const float* a, const float* b, int count)
{
    ForEach(count, [=](int i) {
        const float ar = a[2 * i], ai = a[2 * i + 1], br = b[2 * i], bi = b[2 * i + 1];
        destination[2 * i] = ar * br - ai * bi;
        destination[2 * i + 1] = ar * bi + ai * br;
    });
}
