#pragma once

#include "core/threads/MLock.h"
#include "dsp/analyzer/MAnalysisLayout.h"
#include "dsp/analyzer/MBlockProcessor.h"
#include "dsp/analyzer/MDecimator.h"
#include "dsp/analyzer/MFrameCutter.h"
#include "dsp/analyzer/MProcessorKind.h"

#include <functional>
#include <memory>

class MFrameTransform;

// The analysis of one signal: its frames on every level, and the statistics that its curves show.
class MGraphSet {
public:
    static constexpr int mostSamples = 256; // for one Feed

    // In a hurry, frames that overlap by more than three quarters are left out.
    enum class Pace { Thorough, Hurried };

    // For the one thread that analyzes. Statistics outlast a change of settings as far as they keep their meaning.
    void Configure(const MAnalysisLayout& newLayout, const MAnalyzerSettings& settings);
    void Release();
    void Feed(std::span<const float> samples, MFrameTransform& transform, Pace pace);
    // The samples that follow don't continue those before.
    void Restart();
    std::function<void()> afterFrame; // of level 0

    // For any thread.
    void Reset();
    // Copies the bins of all levels, one after the other. The layout has no levels when that kind isn't kept.
    MAnalysisLayout Read(MProcessorKind kind, std::vector<float>& bins) const;

private:
    struct Level {
        MDecimator decimator; // from the level before, or from the input
        MFrameCutter cutter;
        int pendingFrames = 0; // cut, but not analyzed
        int averageLength = 0;
        std::array<std::unique_ptr<MBlockProcessor>, processorKindCount> processors = {};
    };

    void ConfigureProcessors(int index, const MAnalyzerSettings& settings);
    void FeedLevel(int index, std::span<const float> samples, MFrameTransform& transform, Pace pace);

    mutable MLock lock; // over the layout and the processors; never held through a transform
    MAnalysisLayout layout;
    std::vector<Level> levels;
};
