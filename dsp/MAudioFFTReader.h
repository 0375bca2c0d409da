#pragma once

#include "core/MObject.h"
#include "dsp/MSignalWindow.h"
#include "platform/signal/MRealFFT.h"

#include <vector>

// Cuts a stream of samples into overlapping frames and hands on their spectra.
class MAudioFFTReader : public MObject {
public:
    // Call it after changing frameSize or overlap, and before the first Feed.
    virtual void Prepare();
    int frameSize = 4096; // a power of two
    double overlap = 0.5; // the part of a frame that the next one repeats

    void Feed(const float* samples, int count);

    int GetKeptSamples() const { return keptSamples; }

protected:
    // Receives each frame's spectrum: frameSize values, packed as MRealFFT does.
    virtual void ProcessFrame(const float* /*spectrum*/) { }

private:
    std::vector<float> frame;
    std::vector<float> spectrum;
    int filled = 0;
    int keptSamples = 0;
    MSignalWindow window;
    MRealFFT fft;
};
