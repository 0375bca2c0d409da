#include "dsp/analyzer/MSpectrumReader.h"

#include "dsp/analyzer/MGraphSet.h"
#include "platform/signal/MFlushDenormals.h"
#include "platform/signal/Vector.h"
#include "values/AudibleRange.h"

#include <algorithm>
#include <cmath>

namespace {

// With super-resolution the display is cut into fifths. A level counts fully at its own border and fades out towards
// the two beside it.
int GetBorder(int level)
{
    constexpr int parts = MAnalysisLayout::maximalLevels;
    return std::max(0, displayPointCount * (parts - 1 - level) / parts - 1);
}

int GetFirstPoint(int level)
{
    return GetBorder(level + 1);
}

int GetLastPoint(int level)
{
    return GetBorder(level - 1);
}

// The weights of all levels add up to 1 at every point.
float GetWeight(int level, int point)
{
    const int first = GetFirstPoint(level), border = GetBorder(level), last = GetLastPoint(level);
    float weight = 1;
    if (level + 1 < MAnalysisLayout::maximalLevels && point <= border)
        weight *= static_cast<float>(point - first) / static_cast<float>(border - first + 1);
    if (level > 0 && point >= border)
        weight *= 1 - static_cast<float>(point - border) / static_cast<float>(last - border + 1);
    return weight;
}

} // namespace

MSpectrum MSpectrumReader::Read(const MGraphSet& graphSet, MProcessorKind kind, double deharmonize)
{
    const MFlushDenormals flush;
    MSpectrum spectrum{};
    const MAnalysisLayout present = graphSet.Read(kind, bins);
    if (present.levelCount == 0)
        return spectrum;
    if (present != layout)
        SetLayout(present);

    const std::size_t binCount = layout.GetBinCount();
    for (int level = 0; level < layout.levelCount; ++level) {
        const std::span<float> levelBins = std::span(bins).subspan(level * binCount, binCount);
        Deharmonize(levelBins, deharmonize);
        if (layout.levelCount == 1)
            maps[0].Apply(levelBins, spectrum.data());
        else
            AddLevel(level, levelBins, spectrum);
    }
    VectorExponential(spectrum.data(), spectrum.data(), displayPointCount);
    return spectrum;
}

void MSpectrumReader::SetLayout(const MAnalysisLayout& newLayout)
{
    const double highest = newLayout.GetHighestFrequency();
    const MFrequencyMap whole(
        newLayout.frameSize, newLayout.GetRate(), lowestAudibleFrequency, highest, displayPointCount);
    std::vector<MFrequencyMap> newMaps;
    if (newLayout.levelCount == 1) {
        newMaps.push_back(whole);
    } else {
        for (int level = 0; level < newLayout.levelCount; ++level) {
            const int first = GetFirstPoint(level), last = GetLastPoint(level);
            newMaps.emplace_back(newLayout.frameSize, newLayout.GetRate(level), whole.GetCenter(first),
                whole.GetCenter(last), last - first + 1);
        }
    }
    maps = std::move(newMaps);
    layout = newLayout;
}

// Each bin is weighted by the bins of its second, third and fourth harmonic: only fundamentals have all of them.
void MSpectrumReader::Deharmonize(std::span<float> levelBins, double amount)
{
    float* const magnitudes = levelBins.data();
    const auto count = static_cast<int>(levelBins.size());
    if (amount <= 1e-10 || VectorMaximum(magnitudes, count) <= std::log(1e-5f))
        return;
    VectorExponential(magnitudes, magnitudes, count);
    original.assign(levelBins.begin(), levelBins.end());

    const auto kept = static_cast<float>(std::pow(1 - amount, 16));
    for (int order = 2; order <= 4; ++order) {
        for (int bin = 0; bin < count; ++bin) {
            const int harmonic = 1 + (bin - 1) * order;
            magnitudes[bin] *= kept + (bin > 0 && harmonic < count ? original[harmonic] * (1 - kept) : 0);
        }
    }

    // Rescale, so that the highest bin is as high as before.
    const float highest = VectorMaximum(magnitudes, count);
    if (highest > 1e-20f)
        VectorMultiply(magnitudes, count, VectorMaximum(original.data(), count) / highest);
    VectorLogarithm(magnitudes, magnitudes, count);
    VectorRaiseTo(magnitudes, count, logNothing);
}

void MSpectrumReader::AddLevel(int level, std::span<const float> levelBins, MSpectrum& spectrum) const
{
    const int first = GetFirstPoint(level), last = GetLastPoint(level);
    MSpectrum points;
    maps[level].Apply(levelBins, points.data() + first);
    for (int point = first; point <= last; ++point)
        spectrum[point] += GetWeight(level, point) * std::max(points[point], logFloor);
}
