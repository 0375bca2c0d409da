#include "dsp/analyzer/MAnalysisThread.h"

#include "core/threads/MLocker.h"
#include "dsp/CopyFinite.h"
#include "platform/signal/MFlushDenormals.h"
#include "platform/signal/Vector.h"

#include <algorithm>
#include <new>
#include <utility>

namespace {

// The audio thread makes no system calls, so it can't wake this one.
constexpr int pollMilliseconds = 10;
// A larger backlog means that the analysis can't keep up, and has to skip frames. Hosts' blocks are shorter than this.
constexpr double hurryingSeconds = 0.25;
// While the editor is closed, nobody takes the rows. This many fill its graph when it is opened again, and take 4 MB.
constexpr std::size_t maximalSonogramRows = 1024;
// Louder samples could overflow in a transform, and the statistics would never recover from a NaN.
constexpr float loudestSample = 1e9f;

} // namespace

MAnalysisThread::MAnalysisThread()
{
    channels[0].graphSet.afterFrame = [this] { AddSonogramRow(); };
}

void MAnalysisThread::Prepare()
{
    const MLocker held(workLock);
    ForEachSignal([](MAnalyzedSignal& signal) {
        signal.queue.Prepare();
        signal.graphSet.Restart();
    });
}

void MAnalysisThread::SetSettings(const MAnalyzerSettings& settings, double sampleRate)
{
    Task next{ settings, sampleRate };
    const MLocker held(exchangeLock);
    nextTask = std::move(next);
}

void MAnalysisThread::CatchUp()
{
    while (Work() == Outcome::Worked) { }
}

std::deque<MSpectrum> MAnalysisThread::TakeSonogramRows()
{
    const MLocker held(exchangeLock);
    return std::exchange(sonogramRows, {});
}

int MAnalysisThread::Thread()
{
    for (;;) {
        const Outcome outcome = Work();
        if (!Pause(outcome == Outcome::Worked ? 0 : outcome == Outcome::NothingWaited ? pollMilliseconds : -1))
            return 0;
    }
}

MAnalysisThread::Outcome MAnalysisThread::Work()
{
    const MLocker held(workLock);
    const MFlushDenormals flush;
    // Count the waiting samples before fetching the settings, so that no sample is analyzed with older settings than it
    // was fed under.
    bool hasWork = false;
    ForEachSignal([&](MAnalyzedSignal& signal) {
        signal.waiting = signal.queue.GetWaiting();
        hasWork |= signal.waiting > 0;
    });
    try {
        TakeNextTask();
        ForEachSignal([this](MAnalyzedSignal& signal) { AnalyzePiece(signal); });
    } catch (const std::bad_alloc&) {
        // Nothing is shown until the settings change.
        ForEachSignal([](MAnalyzedSignal& signal) { signal.graphSet.Release(); });
    }
    if (hasWork)
        return Outcome::Worked;
    const bool mayBeFed = task.settings.IsAnythingShown() || !comparisonSources.empty();
    return mayBeFed ? Outcome::NothingWaited : Outcome::SwitchedOff;
}

void MAnalysisThread::TakeNextTask()
{
    bool isSameSignal = false;
    {
        const MLocker held(exchangeLock);
        if (!nextTask)
            return;
        isSameSignal = task.settings.IsAnythingShown() && task.settings.channelMode == nextTask->settings.channelMode;
        task = std::move(*nextTask);
        nextTask.reset();
        if (!task.settings.isSonogramEnabled)
            sonogramRows.clear();
    }
    if (!isSameSignal)
        for (MAnalyzedSignal& channel : channels)
            channel.graphSet.Restart();
    // All signals share the transform, so they change their layout together.
    if (task.settings.IsAnythingShown() || !comparisonSources.empty())
        Configure();
}

void MAnalysisThread::Configure()
{
    const MAnalysisLayout layout(task.settings, task.sampleRate);
    transform.Configure(layout, task.settings);
    channels[0].graphSet.Configure(layout, task.settings);
    if (task.settings.channelMode == MSpectralAnalyzerChannelMode::LeftAndRight)
        channels[1].graphSet.Configure(layout, task.settings);
    else
        channels[1].graphSet.Release();

    for (MComparisonSource& source : comparisonSources) {
        MAnalyzerSettings settings = task.settings;
        settings.isEnabled = true;
        settings.isSonogramEnabled = false;
        for (int i = 0; i < processorKindCount; ++i)
            settings.graphs[i].isEnabled = !source.kind || *source.kind == static_cast<MProcessorKind>(i);
        source.graphSet.Configure(layout, settings);
    }
}

void MAnalysisThread::AnalyzePiece(MAnalyzedSignal& signal)
{
    const int waiting = signal.waiting;
    if (signal.queue.PassGap())
        signal.graphSet.Restart();
    const bool isLate = waiting > std::min(hurryingSeconds * task.sampleRate, 0.5 * MSampleQueue::capacity);

    float samples[MGraphSet::maximalSamples];
    const int count = signal.queue.Read(samples, std::min(waiting, MGraphSet::maximalSamples));
    if (count == 0)
        return;
    CopyFinite(samples, samples, count);
    VectorClamp(samples, count, -loudestSample, loudestSample);
    signal.graphSet.Feed(
        std::span(samples, count), transform, isLate ? MGraphSet::Pace::Hurried : MGraphSet::Pace::Thorough);
}

void MAnalysisThread::AddSonogramRow()
{
    if (!task.settings.isSonogramEnabled)
        return;
    const MSpectrum row = sonogramReader.Read(channels[0].graphSet, MProcessorKind::Average, task.settings.deharmonize);
    const MLocker held(exchangeLock);
    if (sonogramRows.size() == maximalSonogramRows)
        sonogramRows.pop_front();
    sonogramRows.push_back(row);
}
