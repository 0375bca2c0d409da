#pragma once

#include "platform/signal/MRamp.h"

// Small operations on blocks of samples. Destinations come first and may be the sources; a count of 0 does nothing.

// Copies a block, replacing infinite and NaN samples by 0: a recursive filter would never recover from them.
void CopyFinite(float* destination, const float* source, int count);

// Multiplies by a gain that grows by `step` from sample to sample.
void CopyWithGainRamp(float* destination, const float* source, int count, float startGain, float step);
// Mixes two blocks; `share` is the weight of `to`.
void CrossFade(float* destination, const float* from, const float* to, int count, MRamp share);
// Maps the range from `low` to `high` linearly to 0 to 1.
void NormalizeRange(float* destination, const float* source, int count, float low, float high);
// Zero-stuffing for up-sampling: puts factor - 1 zeros after each sample and scales it by `factor`. It doesn't work in
// place.
void ExpandSamples(float* destination, const float* source, int count, int factor);

void EncodeMidSide(float* mid, float* side, const float* left, const float* right, int count);
void DecodeMidSide(float* left, float* right, const float* mid, const float* side, int count);
