#include "dsp/MFFTFilter.h"
#include "platform/signal/MFlushDenormals.h"
#include "platform/signal/Vector.h"
#include <algorithm>

void MFFTFilter::TransformKernel(const float* taps, int tapCount, int size)
{
    fft.Prepare(size);
    spectrum.assign(size, 0);
    std::copy_n(taps, std::min(tapCount, size), spectrum.begin());
    fft.Forward(spectrum.data());
}

void MFFTFilter::Process(float* block)
{
    const MFlushDenormals flush;
    fft.Forward(block);
    // The lowest and the highest bin are real numbers and share the first pair.
    block[0] *= spectrum[0];
    block[1] *= spectrum[1];
    VectorComplexMultiply(block + 2, block + 2, spectrum.data() + 2, GetSize() / 2 - 1);
    fft.Inverse(block);
}
