#pragma once
#include <vector>

// The Fourier transform of a block of floats, in place. A spectrum is packed as the real values of bin 0 and bin
// size/2, then real and imaginary part of the bins 1 to size/2 - 1. All memory is taken by Prepare. An object has work
// memory of its own: it serves one thread at a time.
class MRealFFT {
public:
    MRealFFT() = default;
    explicit MRealFFT(int newSize) { Prepare(newSize); }

    // A power of two from 4 to 2^20. Does nothing when the size is the same as before.
    void Prepare(int newSize);
    int GetSize() const { return size; }

    void Forward(float* data);
    // Gives the block back that Forward was given.
    void Inverse(float* data) { InverseScaled(data, 1.0f / static_cast<float>(size)); }
    // Without the division by the size, times `scale`.
    void InverseScaled(float* data, float scale);

private:
    int size = 0;
    std::vector<float> twiddles;
    std::vector<float> work;
};
