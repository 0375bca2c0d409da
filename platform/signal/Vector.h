#pragma once

#include <cstdint>

// Arithmetic on blocks of floats. Every operation takes its destination first, then its sources, the count and the
// constants. A destination may be one of the sources, pointers need no alignment, and a count of 0 does nothing (a sum
// over nothing is 0). Nothing allocates.

void VectorFill(float* destination, int count, float value);
// The two ranges may overlap.
void VectorCopy(float* destination, const float* source, int count);
void VectorFromIntegers(float* destination, const std::int32_t* source, int count);

void VectorAdd(float* destination, const float* a, const float* b, int count);
void VectorSubtract(float* destination, const float* a, const float* b, int count);
void VectorMultiply(float* destination, const float* a, const float* b, int count);

void VectorAdd(float* buffer, int count, float constant);
void VectorMultiply(float* buffer, int count, float factor);
void VectorScaleCopy(float* destination, const float* source, int count, float factor);
void VectorAddScaled(float* destination, const float* source, int count, float factor);

// The larger or smaller of each pair.
void VectorMaximum(float* destination, const float* a, const float* b, int count);
void VectorMinimum(float* destination, const float* a, const float* b, int count);
// Clamps to the range; where `low` exceeds `high`, `high` wins.
void VectorClamp(float* buffer, int count, float low, float high);
void VectorRaiseTo(float* buffer, int count, float low);
void VectorLimitTo(float* buffer, int count, float high);

float VectorSum(const float* source, int count);
float VectorDotProduct(const float* a, const float* b, int count);
// Extremes of a block; 0 for an empty one.
float VectorMaximum(const float* source, int count);
float VectorMinimum(const float* source, int count);
float VectorMaxAbs(const float* source, int count);

// Whether no value is infinite or NaN.
bool VectorIsFinite(const float* source, int count);

void VectorSquare(float* destination, const float* source, int count);
void VectorSquareRoot(float* destination, const float* source, int count);
void VectorLogarithm(float* destination, const float* source, int count);
void VectorExponential(float* destination, const float* source, int count);
// source^exponent for sources from 0 up.
void VectorPower(float* destination, const float* source, int count, float exponent);
void VectorSineCosine(float* sines, float* cosines, const float* angles, int count);

// Complex numbers are pairs of floats, real part first; the count is that of the pairs.
void VectorMagnitude(float* destination, const float* complexes, int count);
// The natural logarithm of the magnitude, or of the floor where that is higher, within 1e-5. The count is a multiple of
// 8; floor and magnitudes lie between 1e-18 and 1e18.
void VectorLogMagnitude(float* destination, const float* complexes, int count, float floor);
// The angle from -pi to pi.
void VectorPhase(float* destination, const float* complexes, int count);
void VectorComplexMultiply(float* destination, const float* a, const float* b, int count);
