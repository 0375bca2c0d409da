#pragma once

// Copies a block of samples, replacing infinite and NaN ones by 0: a recursive filter would never recover from them.
// The destination may be the source.
void CopyFinite(float* destination, const float* source, int count);
