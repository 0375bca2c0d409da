#pragma once

#include "platform/signal/MRealFFT.h"
#include <vector>

// Convolves blocks with a long kernel by way of their spectra. The block is taken as a circle: what runs out at its end
// comes in at its start, so fill the rest of it with zeros where that must not sound.
class MFFTFilter {
public:
    // Takes all memory. The size is that of the blocks: a power of two, and not below the count of taps.
    void TransformKernel(const float* taps, int tapCount, int size);
    int GetSize() const { return fft.GetSize(); }

    void Process(float* block);

private:
    MRealFFT fft;
    std::vector<float> spectrum;
};
