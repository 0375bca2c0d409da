#include "dsp/analyzer/MAnalysisLayout.h"

#include "dsp/analyzer/MAnalyzerSettings.h"
#include "values/AudibleRange.h"

#include <algorithm>
#include <cmath>

MAnalysisLayout::MAnalysisLayout(const MAnalyzerSettings& settings, double inputRate)
    : inputRate(inputRate)
    , frameSize(settings.isSuperResolution ? 2048 : 1 << settings.fftSizePower)
    , hop(std::max(frameSize >> settings.overlapPower, 4))
    , levelCount(settings.isSuperResolution ? maximalLevels : 1)
{
    // Halve the rate for as long as it stays at 50 kHz or more.
    if (inputRate > 100000)
        while (GetRate() >= 100000)
            decimation *= 2;
}

double MAnalysisLayout::GetHighestFrequency() const
{
    return std::min(highestAudibleFrequency, std::floor(GetRate() / 2));
}
