#pragma once

#include "core/threads/MThread.h"
#include "dsp/analyzer/MAnalyzerSettings.h"
#include "dsp/analyzer/MComparisonSource.h"
#include "dsp/analyzer/MFrameTransform.h"
#include "dsp/analyzer/MSpectrumReader.h"

#include <list>
#include <optional>

// Takes sound from its queues and analyzes it. Everything costly happens here: transforms, and the memory for them.
class MAnalysisThread final : public MThread {
public:
    MAnalysisThread();
    ~MAnalysisThread() override { Stop(); }

    // Before each start: takes the memory for the queues, and forgets sound that was left from the last time.
    void Prepare();
    // They hold from the next samples on.
    void SetSettings(const MAnalyzerSettings& settings, double sampleRate);
    // Does at once what the thread would do soon.
    void CatchUp();
    std::vector<MSpectrum> TakeSonogramRows();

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

    MLock exchangeLock; // held for moments only
    std::optional<Task> nextTask;
    std::vector<MSpectrum> sonogramRows;

    MLock workLock; // over the following, and the reading end of the queues
    Task task;
    MFrameTransform transform;
    MSpectrumReader sonogramReader;
};
