#pragma once

#include "platform/signal/Kernels.h"

#include <vector>

// The Fourier transform of a block of floats, in place. A spectrum is packed as the real values of bin 0 and bin
// size/2, then real and imaginary part of the bins 1 to size/2 - 1. All memory is taken by Prepare. An object has work
// memory of its own: it serves one thread at a time.
class MRealFFT {
public:
    MRealFFT() = default;
    explicit MRealFFT(int newSize) { Prepare(newSize); }

    // Sets the size: a power of two from 128 to 2^20; throws std::invalid_argument for any other. Does nothing when the
    // size is the same as before.
    void Prepare(int newSize);
    int GetSize() const { return plan.size; }

    void Forward(float* data);
    // The inverse of Forward, including the division by the size.
    void Inverse(float* data);
    // The inverse transform, multiplied by `scale` instead of divided by the size.
    void InverseScaled(float* data, float scale);

private:
    void MakePlan(int newSize);

    const MKernels* kernels = nullptr;
    MFourierPlan plan;
    std::vector<float> twiddles, work;
};
