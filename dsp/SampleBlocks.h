#pragma once

#include "platform/signal/MRamp.h"

// Small operations on blocks of samples. Destinations come first and may be the sources; a count of 0 does nothing.

// Filters never forget a sample that is infinite or no number, so it is silent in the copy.
void CopyFinite(float* destination, const float* source, int count);

// Multiplies by a gain that grows by `step` from sample to sample.
void CopyWithGainRamp(float* destination, const float* source, int count, float startGain, float step);
// The share is that of `to`.
void CrossFade(float* destination, const float* from, const float* to, int count, MRamp share);
// Moves the range from low to high to that from 0 to 1.
void NormalizeRange(float* destination, const float* source, int count, float low, float high);
// Spreads samples for a sample rate that is `factor` times as high: zeros between them, and their level kept.
// The destination is another block.
void ExpandSamples(float* destination, const float* source, int count, int factor);

void EncodeMidSide(float* mid, float* side, const float* left, const float* right, int count);
void DecodeMidSide(float* left, float* right, const float* mid, const float* side, int count);
