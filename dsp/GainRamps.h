#pragma once

#include "platform/signal/MRamp.h"

// Gains that move in a straight line through a block of samples. The destination may be one of the sources.

// Multiplies by a gain that grows by `step` from sample to sample.
void CopyWithGainRamp(float* destination, const float* source, int count, float startGain, float step);
// Mixes two blocks; `share` is the weight of `to`.
void CrossFade(float* destination, const float* from, const float* to, int count, MRamp share);
// Like CrossFade, along a curve without the corners at which a straight line clicks beside a bass note.
void CrossFadeSmoothly(float* destination, const float* from, const float* to, int count, MRamp share);
