#pragma once

#include "core/threads/MThread.h"
#include "dsp/analyzer/MAnalyzerSettings.h"
#include "dsp/analyzer/MComparisonSource.h"
#include "dsp/analyzer/MFrameTransform.h"
#include "dsp/analyzer/MSpectrumReader.h"

#include <deque>
#include <list>
#include <optional>

// Takes sound from its queues and analyzes it. Everything costly happens here: transforms, and the memory for them.
class MAnalysisThread final : public MThread {
public:
    MAnalysisThread();
    ~MAnalysisThread() override { Stop(); }

    // Call it before each start: it allocates the queues and drops samples that are left from the last run.
    void Prepare();
    // The new settings apply from the next samples on.
    void SetSettings(const MAnalyzerSettings& settings, double sampleRate);
    // Analyzes all queued samples now, on the calling thread.
    void CatchUp();
    std::deque<MSpectrum> TakeSonogramRows();

    std::array<MAnalyzedSignal, 2> channels;
    std::list<MComparisonSource> comparisonSources; // it grows only before the first start
    template <typename Visit>
    void ForEachSignal(Visit&& visit)
    {
        for (MAnalyzedSignal& channel : channels)
            visit(channel);
        for (MAnalyzedSignal& source : comparisonSources)
            visit(source);
    }

private:
    struct Task {
        MAnalyzerSettings settings;
        double sampleRate = 0;
    };

    enum class Outcome { Worked, NothingWaited, SwitchedOff };

    int Thread() override;
    Outcome Work();
    void TakeNextTask();
    void Configure();
    void AnalyzePiece(MAnalyzedSignal& signal);
    void AddSonogramRow();

    MLock exchangeLock; // guards the next two members; held only briefly
    std::optional<Task> nextTask;
    std::deque<MSpectrum> sonogramRows;

    MLock workLock; // guards the following members, and the reading end of the queues
    Task task;
    MFrameTransform transform;
    MSpectrumReader sonogramReader;
};
