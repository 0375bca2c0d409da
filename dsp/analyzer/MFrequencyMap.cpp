#include "dsp/analyzer/MFrequencyMap.h"

#include "dsp/analyzer/MSpectrum.h"

#include <algorithm>
#include <cmath>

MFrequencyMap::MFrequencyMap(int frameSize, double sampleRate, double lowest, double highest, int pointCount)
    : centers(pointCount)
    , positions(pointCount)
{
    for (int i = 0; i < pointCount; ++i) {
        centers[i] = static_cast<float>(lowest * std::pow(highest / lowest, (i + 0.5) / pointCount));
        positions[i] = static_cast<float>(std::min<double>(centers[i], sampleRate / 2 - 1) * frameSize / sampleRate);
    }
}

void MFrequencyMap::Apply(std::span<const float> bins, float* points) const
{
    const auto count = static_cast<int>(positions.size());
    const int lastBin = static_cast<int>(bins.size()) - 1;
    int i = 0;
    for (; i < count && (i == 0 || positions[i] - positions[i - 1] <= 1); ++i) {
        const auto bin = static_cast<int>(positions[i]);
        const float part = positions[i] - static_cast<float>(bin);
        points[i] = bins[bin] + part * (bins[std::min(bin + 1, lastBin)] - bins[bin]);
    }
    for (; i < count; ++i) {
        float highest = logNothing;
        for (auto bin = static_cast<int>(positions[i - 1]); bin < static_cast<int>(positions[i]); ++bin)
            highest = std::max(highest, bins[bin]);
        points[i] = highest;
    }
}
