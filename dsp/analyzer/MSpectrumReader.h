#pragma once

#include "dsp/analyzer/MAnalysisLayout.h"
#include "dsp/analyzer/MFrequencyMap.h"
#include "dsp/analyzer/MProcessorKind.h"
#include "dsp/analyzer/MSpectrum.h"

class MGraphSet;

// Turns the statistics of a graph set into display points. It works on a copy, so that the analysis doesn't wait for
// it; each thread that reads has a reader of its own.
class MSpectrumReader {
public:
    // Gives zeros for a statistic that isn't being gathered. `deharmonize`, from 0 to 1, weakens harmonics against
    // their fundamentals.
    MSpectrum Read(const MGraphSet& graphSet, MProcessorKind kind, double deharmonize);

private:
    void SetLayout(const MAnalysisLayout& newLayout);
    void Deharmonize(std::span<float> levelBins, double amount);
    void AddLevel(int level, std::span<const float> levelBins, MSpectrum& spectrum) const;

    MAnalysisLayout layout;
    std::vector<MFrequencyMap> maps; // one for each level
    std::vector<float> bins, original;
};
