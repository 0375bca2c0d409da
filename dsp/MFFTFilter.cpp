#include "dsp/MFFTFilter.h"

#include "platform/signal/MFlushDenormals.h"
#include "platform/signal/Vector.h"

void MFFTFilter::TransformKernel(const float* taps, int tapCount, int size)
{
    fft.Prepare(size);
    gains.assign(size, 0);
    const int middle = tapCount / 2;
    for (int i = 0; i < tapCount; ++i)
        gains[(i - middle + size) % size] = taps[i];
    fft.Forward(gains.data());
    // The lowest and the highest bin share the first pair.
    for (int i = 2; i < size; i += 2)
        gains[i + 1] = gains[i];
}

void MFFTFilter::Process(float* block)
{
    const MFlushDenormals flush;
    fft.Forward(block);
    VectorMultiply(block, block, gains.data(), GetSize());
    fft.Inverse(block);
}
