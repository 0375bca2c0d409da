#include "dsp/analyzer/MFrameTransform.h"

#include "core/Decibels.h"
#include "dsp/analyzer/MAnalysisLayout.h"
#include "dsp/analyzer/MAnalyzerSettings.h"
#include "platform/signal/Vector.h"

#include <algorithm>
#include <cmath>

namespace {

int GetWindowLength(const MAnalysisLayout& layout, double timeResolution)
{
    const int shortest = std::min(layout.frameSize, static_cast<int>(layout.GetRate() * 0.02));
    return shortest + static_cast<int>((layout.frameSize - shortest) * std::pow(1 - timeResolution, 2));
}

} // namespace

void MFrameTransform::Configure(const MAnalysisLayout& layout, const MAnalyzerSettings& settings)
{
    fft.Prepare(layout.frameSize);
    work.resize(layout.frameSize);
    bins.resize(layout.GetBinCount());

    const int length = GetWindowLength(layout, settings.timeResolution);
    if (length != std::ssize(window.values) || settings.windowType != window.type) {
        window.attenuation = 170;
        window.Create(length, settings.windowType);
        VectorMultiply(window.values.data(), length, 1 / window.sum);
    }

    peakThreshold = static_cast<float>(std::log(ToAmplitude(settings.peakThreshold)));
    besidePeaks = static_cast<float>(std::log(ToAmplitude(-120 * settings.peakDetection)));
}

std::span<const float> MFrameTransform::Transform(const float* frame)
{
    const auto length = static_cast<int>(window.values.size());
    // A shorter window takes the newest samples, or the picture would lag behind the sound by the rest of the frame.
    VectorMultiply(work.data(), frame + work.size() - length, window.values.data(), length);
    std::fill(work.begin() + length, work.end(), 0.0f);
    fft.Forward(work.data());
    work[1] = 0; // the bin at half the rate, which isn't shown

    // Peaks are recognized by their flanks, which may lie below the floor.
    const bool isolates = besidePeaks < 0;
    VectorLogMagnitude(bins.data(), work.data(), static_cast<int>(bins.size()), isolates ? 1e-18f : 1e-10f);
    if (isolates)
        IsolatePeaks();
    return bins;
}

void MFrameTransform::IsolatePeaks()
{
    const auto count = static_cast<int>(bins.size());
    float* const levels = bins.data();
    const float threshold = VectorMaximum(levels, count) + peakThreshold;
    int behindPeak = 0;
    for (int i = 2; i < count - 2; ++i) {
        const bool isPeak = levels[i] > threshold && levels[i] > levels[i - 1] && levels[i - 1] > levels[i - 2]
            && levels[i] > levels[i + 1] && levels[i + 1] > levels[i + 2];
        if (isPeak) {
            VectorAdd(levels + behindPeak, i - behindPeak, besidePeaks);
            behindPeak = i + 1;
        }
    }
    VectorAdd(levels + behindPeak, count - behindPeak, besidePeaks);
    VectorRaiseTo(levels, count, logFloor);
}
