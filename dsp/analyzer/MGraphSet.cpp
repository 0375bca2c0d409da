#include "dsp/analyzer/MGraphSet.h"

#include "core/threads/MLocker.h"
#include "dsp/analyzer/MAnalyzerSettings.h"
#include "dsp/analyzer/MBlockProcessorAverage.h"
#include "dsp/analyzer/MBlockProcessorAverageInfinite.h"
#include "dsp/analyzer/MBlockProcessorMaximum.h"
#include "dsp/analyzer/MFrameTransform.h"

#include <algorithm>
#include <utility>

namespace {

MDecimator CreateDecimator(const MAnalysisLayout& layout, int level)
{
    if (level == 0)
        return { layout.decimation, 24900, layout.inputRate };
    return { 2, layout.GetRate(level) / 2, layout.GetRate(level - 1) };
}

std::unique_ptr<MBlockProcessor> CreateProcessor(MProcessorKind kind, int binCount, int length, double framesPerSecond)
{
    switch (kind) {
    case MProcessorKind::Average:
        return std::make_unique<MBlockProcessorAverage>(binCount, length);
    case MProcessorKind::AverageInfinite:
        return std::make_unique<MBlockProcessorAverageInfinite>(binCount);
    case MProcessorKind::Maximum:
        return std::make_unique<MBlockProcessorMaximum>(binCount, static_cast<float>(1 / framesPerSecond));
    case MProcessorKind::MaximumInfinite:
        return std::make_unique<MBlockProcessorMaximum>(binCount, 0.0f);
    }
    return nullptr;
}

} // namespace

void MGraphSet::Configure(const MAnalysisLayout& newLayout, const MAnalyzerSettings& settings)
{
    const MLocker held(lock);
    if (newLayout != layout) {
        std::vector<Level> newLevels;
        for (int i = 0; i < newLayout.levelCount; ++i)
            newLevels.push_back({ CreateDecimator(newLayout, i), MFrameCutter(newLayout.frameSize, newLayout.hop) });

        // Statistics since the last reset hold for as long as the bins are the same.
        if (newLayout.frameSize == layout.frameSize && newLayout.GetRate() == layout.GetRate())
            for (int i = 0; i < std::min(layout.levelCount, newLayout.levelCount); ++i)
                for (const MProcessorKind kind : { MProcessorKind::AverageInfinite, MProcessorKind::MaximumInfinite })
                    newLevels[i].processors[static_cast<int>(kind)].swap(levels[i].processors[static_cast<int>(kind)]);
        levels = std::move(newLevels);
        layout = newLayout;
    }
    for (int i = 0; i < layout.levelCount; ++i)
        ConfigureProcessors(i, settings);
}

void MGraphSet::ConfigureProcessors(int index, const MAnalyzerSettings& settings)
{
    Level& level = levels[index];
    const double framesPerSecond = layout.GetFramesPerSecond(index);
    const int length = std::max(1, static_cast<int>(framesPerSecond * settings.averageLength));
    if (std::exchange(level.averageLength, length) != length)
        level.processors[static_cast<int>(MProcessorKind::Average)].reset();

    for (int i = 0; i < processorKindCount; ++i) {
        const auto kind = static_cast<MProcessorKind>(i);
        if (!settings.IsAnalyzed(kind))
            level.processors[i].reset();
        else if (!level.processors[i])
            level.processors[i] = CreateProcessor(kind, layout.GetBinCount(), length, framesPerSecond);
    }
}

void MGraphSet::Release()
{
    const MLocker held(lock);
    levels.clear();
    layout = {};
}

void MGraphSet::Feed(std::span<const float> samples, MFrameTransform& transform, Pace pace)
{
    FeedLevel(0, samples, transform, pace);
}

void MGraphSet::FeedLevel(int index, std::span<const float> samples, MFrameTransform& transform, Pace pace)
{
    if (index == layout.levelCount)
        return;
    Level& level = levels[index];
    float room[maximalSamples];
    samples = level.decimator.Process(samples, room);
    FeedLevel(index + 1, samples, transform, pace);

    while (const float* frame = level.cutter.TakeFrame(samples)) {
        ++level.pendingFrames;
        if (pace == Pace::Hurried && level.pendingFrames * layout.hop < layout.frameSize / 4)
            continue;
        const std::span<const float> bins = transform.Transform(frame);
        {
            const MLocker held(lock);
            for (const auto& processor : level.processors)
                if (processor)
                    processor->Add(bins, level.pendingFrames);
        }
        level.pendingFrames = 0;
        if (index == 0 && afterFrame)
            afterFrame();
    }
}

void MGraphSet::Restart()
{
    for (Level& level : levels) {
        level.cutter.Restart();
        level.pendingFrames = 0;
    }
}

void MGraphSet::Reset()
{
    const MLocker held(lock);
    for (const Level& level : levels)
        for (const auto& processor : level.processors)
            if (processor)
                processor->Reset();
}

MAnalysisLayout MGraphSet::Read(MProcessorKind kind, std::vector<float>& bins) const
{
    const MLocker held(lock);
    const std::size_t binCount = layout.GetBinCount();
    bins.resize(levels.size() * binCount);
    for (std::size_t i = 0; i < levels.size(); ++i) {
        const auto& processor = levels[i].processors[static_cast<int>(kind)];
        if (!processor)
            return {};
        processor->Get(std::span(bins).subspan(i * binCount, binCount));
    }
    return layout;
}
