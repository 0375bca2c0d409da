#pragma once

#include <array>

// A spectrum as displays get it: linear magnitudes at points that are spread evenly over the logarithm of the
// frequency, from 20 Hz to 20 kHz or half the sample rate. A sine of amplitude 1 has the magnitude 0.5.
inline constexpr int displayPointCount = 1024;
using MSpectrum = std::array<float, displayPointCount>;

// Frames and their statistics hold natural logarithms of magnitudes. No frame has less than that of 1e-10.
inline constexpr float logFloor = -23.0258509f;
// A logarithmic magnitude so low that its exponential is 0 in single precision.
inline constexpr float logNothing = -400;
