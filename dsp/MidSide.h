#pragma once

// Converts blocks of stereo samples: mid is (left + right) / 2, side is (left - right) / 2. Both work in place too.
void EncodeMidSide(float* mid, float* side, const float* left, const float* right, int count);
void DecodeMidSide(float* left, float* right, const float* mid, const float* side, int count);
