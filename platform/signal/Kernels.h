#pragma once

#include "platform/signal/MBiquad.h"

#include <array>

// How the Fourier transform of a size is laid out; see Fourier.inl.
struct MFourierPlan {
    int size = 0;
    // The radices of the passes, as powers of two. Their number is even, so that the last one ends in the caller's
    // block.
    std::array<int, 6> passes{};
    int passCount = 0;
    // Twiddles in the order in which they are read: those of each pass but the last, of the step across lanes, of the
    // split into a real spectrum.
    const float* passTwiddles = nullptr;
    const float* laneTwiddles = nullptr;
    const float* splitTwiddles = nullptr;
};

// The SIMD routines that gain from a newer processor. They are compiled twice from the same source, and the results
// differ only in rounding.
struct MKernels {
    // The number of floats in a SIMD vector.
    int lanes;
    bool (*areFinite)(const float* source, int count);
    void (*multiply)(float* destination, const float* a, const float* b, int count);
    void (*logarithm)(float* destination, const float* source, int count);
    void (*logMagnitude)(float* destination, const float* complexes, int count, float floor);
    void (*exponential)(float* destination, const float* source, int count);
    decltype(&ProcessBiquads) biquads;
    decltype(&ProcessFadingBiquads) fadingBiquads;
    decltype(&ProcessMovingBiquad) movingBiquad;
    void (*forwardFourier)(const MFourierPlan& plan, float* data, float* work);
    void (*inverseFourier)(const MFourierPlan& plan, float* data, float* work, float scale);
};

// commonKernels run on every x86-64 processor; wideKernels need AVX2 and FMA.
extern const MKernels commonKernels, wideKernels;

bool CanUseWideKernels();

// The kernels in use, by default the best for this processor. Tests and benchmarks set them to compare the two.
const MKernels*& ChosenKernels();
