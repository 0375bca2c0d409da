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
    static constexpr int maximalSamples = 256; // the most that one call of Feed takes

    // At the pace Hurried, frames that overlap by more than three quarters are skipped.
    enum class Pace { Thorough, Hurried };

    // The operations from here to afterFrame belong to the analysis thread. Statistics outlast a change of settings as
    // far as they keep their meaning.
    void Configure(const MAnalysisLayout& newLayout, const MAnalyzerSettings& settings);
    void Release();
    void Feed(std::span<const float> samples, MFrameTransform& transform, Pace pace);
    // Marks a gap: the next samples don't continue the previous ones.
    void Restart();
    std::function<void()> afterFrame; // called after each frame of level 0

    // Reset and Read may be called from any thread.
    void Reset();
    // Copies the bins of all levels, one after the other. The layout has no levels when that kind isn't kept.
    MAnalysisLayout Read(MProcessorKind kind, std::vector<float>& bins) const;

private:
    struct Level {
        MDecimator decimator; // from the level before, or from the input
        MFrameCutter cutter;
        int pendingFrames = 0; // frames that were cut but not analyzed yet
        int averageLength = 0;
        std::array<std::unique_ptr<MBlockProcessor>, processorKindCount> processors = {};
    };

    void ConfigureProcessors(int index, const MAnalyzerSettings& settings);
    void FeedLevel(int index, std::span<const float> samples, MFrameTransform& transform, Pace pace);

    mutable MLock lock; // guards the layout and the processors; never held during a transform
    MAnalysisLayout layout;
    std::vector<Level> levels;
};
