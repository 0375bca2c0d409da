#include "platform/signal/Vector.h"
#include <algorithm>
#include <cmath>
#include <cstring>

void VectorFill(float* destination, int count, float value)
{
    for (int i = 0; i < count; ++i)
        destination[i] = value;
}

void VectorCopy(float* destination, const float* source, int count)
{
    if (count > 0)
        std::memmove(destination, source, static_cast<std::size_t>(count) * sizeof(float));
}

void VectorFromIntegers(float* destination, const std::int32_t* source, int count)
{
    for (int i = 0; i < count; ++i)
        destination[i] = static_cast<float>(source[i]);
}

void VectorAdd(float* destination, const float* a, const float* b, int count)
{
    for (int i = 0; i < count; ++i)
        destination[i] = a[i] + b[i];
}

void VectorSubtract(float* destination, const float* a, const float* b, int count)
{
    for (int i = 0; i < count; ++i)
        destination[i] = a[i] - b[i];
}

void VectorMultiply(float* destination, const float* a, const float* b, int count)
{
    for (int i = 0; i < count; ++i)
        destination[i] = a[i] * b[i];
}

void VectorAdd(float* buffer, int count, float constant)
{
    for (int i = 0; i < count; ++i)
        buffer[i] += constant;
}

void VectorMultiply(float* buffer, int count, float factor)
{
    for (int i = 0; i < count; ++i)
        buffer[i] *= factor;
}

void VectorScaleCopy(float* destination, const float* source, int count, float factor)
{
    for (int i = 0; i < count; ++i)
        destination[i] = source[i] * factor;
}

void VectorAddScaled(float* destination, const float* source, int count, float factor)
{
    for (int i = 0; i < count; ++i)
        destination[i] += source[i] * factor;
}

void VectorMaximum(float* destination, const float* a, const float* b, int count)
{
    for (int i = 0; i < count; ++i)
        destination[i] = a[i] > b[i] ? a[i] : b[i];
}

void VectorMinimum(float* destination, const float* a, const float* b, int count)
{
    for (int i = 0; i < count; ++i)
        destination[i] = a[i] < b[i] ? a[i] : b[i];
}

void VectorClamp(float* buffer, int count, float low, float high)
{
    for (int i = 0; i < count; ++i) {
        const float raised = buffer[i] > low ? buffer[i] : low;
        buffer[i] = raised < high ? raised : high;
    }
}

void VectorRaiseTo(float* buffer, int count, float low)
{
    for (int i = 0; i < count; ++i)
        buffer[i] = buffer[i] > low ? buffer[i] : low;
}

void VectorLimitTo(float* buffer, int count, float high)
{
    for (int i = 0; i < count; ++i)
        buffer[i] = buffer[i] < high ? buffer[i] : high;
}

float VectorSum(const float* source, int count)
{
    float sum = 0;
    for (int i = 0; i < count; ++i)
        sum += source[i];
    return sum;
}

float VectorDotProduct(const float* a, const float* b, int count)
{
    float sum = 0;
    for (int i = 0; i < count; ++i)
        sum += a[i] * b[i];
    return sum;
}

float VectorMaximum(const float* source, int count)
{
    return count > 0 ? *std::max_element(source, source + count) : 0;
}

float VectorMinimum(const float* source, int count)
{
    return count > 0 ? *std::min_element(source, source + count) : 0;
}

float VectorMaxAbs(const float* source, int count)
{
    float largest = 0;
    for (int i = 0; i < count; ++i)
        largest = std::max(largest, std::abs(source[i]));
    return largest;
}

void VectorSquare(float* destination, const float* source, int count)
{
    VectorMultiply(destination, source, source, count);
}

void VectorSquareRoot(float* destination, const float* source, int count)
{
    for (int i = 0; i < count; ++i)
        destination[i] = std::sqrt(source[i]);
}

void VectorLogarithm(float* destination, const float* source, int count)
{
    for (int i = 0; i < count; ++i)
        destination[i] = std::log(source[i]);
}

void VectorExponential(float* destination, const float* source, int count)
{
    for (int i = 0; i < count; ++i)
        destination[i] = std::exp(source[i]);
}

void VectorPower(float* destination, const float* source, int count, float exponent)
{
    for (int i = 0; i < count; ++i)
        destination[i] = std::pow(source[i], exponent);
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
    for (int i = 0; i < count; ++i) {
        const float real = complexes[2 * i], imaginary = complexes[2 * i + 1];
        destination[i] = std::sqrt(real * real + imaginary * imaginary);
    }
}

void VectorPhase(float* destination, const float* complexes, int count)
{
    for (int i = 0; i < count; ++i)
        destination[i] = std::atan2(complexes[2 * i + 1], complexes[2 * i]);
}

void VectorComplexMultiply(float* destination, const float* a, const float* b, int count)
{
    for (int i = 0; i < count; ++i) {
        const float ar = a[2 * i], ai = a[2 * i + 1], br = b[2 * i], bi = b[2 * i + 1];
        destination[2 * i] = ar * br - ai * bi;
        destination[2 * i + 1] = ar * bi + ai * br;
    }
}
