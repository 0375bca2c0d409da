#include "platform/signal/Kernels.h"
#include "platform/signal/MFlushDenormals.h"

#include <algorithm>
#include <array>
#include <cstring>
#include <utility>

namespace {
constexpr int lanes = 4;
#include "platform/signal/Floats.inl"
#include "platform/signal/Lanes4.inl"

#include "platform/signal/Biquads.inl"
#include "platform/signal/Blocks.inl"
#include "platform/signal/Fourier.inl"
#include "platform/signal/Logarithm.inl"
} // namespace

const MKernels commonKernels{ lanes, AreFinite, Multiply, Logarithm, LogMagnitude, Exponential, Biquads, FadingBiquads,
    MovingBiquad, ForwardFourier, InverseFourier };
