#pragma once

#include "dsp/MSignalWindow.h"
#include "platform/signal/MRealFFT.h"

#include <span>

struct MAnalysisLayout;
struct MAnalyzerSettings;

// Turns a frame into the logarithmic magnitudes of its bins.
class MFrameTransform {
public:
    void Configure(const MAnalysisLayout& layout, const MAnalyzerSettings& settings);

    // The result holds until the next call.
    std::span<const float> Transform(const float* frame);

private:
    void IsolatePeaks();

    MSignalWindow window; // divided by its sum; may be shorter than a frame
    MRealFFT fft;
    std::vector<float> work, bins;
    // Natural logarithms, 0 or less: how far below the loudest bin a peak may lie, and the gain of all other bins.
    float peakThreshold = 0;
    float besidePeaks = 0;
};
