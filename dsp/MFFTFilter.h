#pragma once

#include "platform/signal/MRealFFT.h"

#include <vector>

// Convolves blocks with a long symmetric kernel by way of their spectra. The kernel's middle stands over each value, so
// nothing is delayed. The block is taken as a circle: what runs out at one end comes in at the other, so leave zeros
// where that must not sound.
class MFFTFilter {
public:
    // Takes all memory. The count of taps is odd. The size is that of the blocks: a power of two, and not below it.
    void TransformKernel(const float* taps, int tapCount, int size);
    int GetSize() const { return fft.GetSize(); }

    void Process(float* block);

private:
    MRealFFT fft;
    std::vector<float> gains; // the spectrum of a symmetric kernel is real: one gain for both parts of each bin
};
