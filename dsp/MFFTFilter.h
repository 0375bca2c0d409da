#pragma once

#include "platform/signal/MRealFFT.h"

#include <vector>

// FFT convolution of a block with a long symmetric kernel. The kernel is centred, so nothing is delayed. The
// convolution is circular: pad the block with zeros where its ends must not wrap around.
class MFFTFilter {
public:
    // Sets the kernel and allocates all memory. tapCount is odd; `size`, the block length, is a power of two and at
    // least tapCount.
    void TransformKernel(const float* taps, int tapCount, int size);
    int GetSize() const { return fft.GetSize(); }

    void Process(float* block);

private:
    MRealFFT fft;
    std::vector<float> gains; // the spectrum of a symmetric kernel is real: one gain for both parts of each bin
};
