#include "platform/signal/Kernels.h"
#include "platform/signal/MFlushDenormals.h"

#include <algorithm>
#include <array>
#include <cstring>
#include <utility>

// Only what follows may use the newer instructions: a function of the standard library that was compiled with them
// could replace its namesake in the rest of the program and end it on an older processor.
#pragma GCC target("avx2,fma")

namespace {
constexpr int lanes = 8;
#include "platform/signal/Floats.inl"
#include "platform/signal/Lanes8.inl"

#include "platform/signal/Biquads.inl"
#include "platform/signal/Blocks.inl"
#include "platform/signal/Fourier.inl"
#include "platform/signal/Logarithm.inl"
} // namespace

const MKernels wideKernels{ lanes, AreFinite, Multiply, Logarithm, LogMagnitude, Exponential, Biquads, FadingBiquads,
    MovingBiquad, ForwardFourier, InverseFourier };
