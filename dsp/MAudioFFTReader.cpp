#include "dsp/MAudioFFTReader.h"

#include "platform/signal/Vector.h"

#include <algorithm>

void MAudioFFTReader::Prepare()
{
    frame.resize(frameSize);
    spectrum.resize(frameSize);
    filled = std::min(filled, frameSize);
    keptSamples = std::clamp(static_cast<int>(frameSize * overlap), 0, frameSize - 1);
    if (static_cast<int>(window.values.size()) != frameSize)
        window.Create(frameSize, MSignalWindowType::Hann);
    fft.Prepare(frameSize);
}

void MAudioFFTReader::Feed(const float* samples, int count)
{
    for (;;) {
        const int piece = std::min(count, frameSize - filled);
        std::copy_n(samples, piece, frame.data() + filled);
        filled += piece;
        samples += piece;
        count -= piece;
        if (filled < frameSize)
            return;
        VectorMultiply(spectrum.data(), frame.data(), window.values.data(), frameSize);
        fft.Forward(spectrum.data());
        ProcessFrame(spectrum.data());
        std::copy(frame.end() - keptSamples, frame.end(), frame.begin());
        filled = keptSamples;
    }
}
