#pragma once

#include "gui/text/MContentData.h"
#include "gui/window/MWindow.h"

#include <array>

class MProgressBar;
class MStatic;

// Shows how far a long operation on the GUI thread has come. The operation drives it:
//
//     MProgressWindow progress({ .owner = this, .info = MContentData::FromText(text), .maximum = 40 });
//     progress.ShowNow();
//     for (...)
//         progress.StepProgress(); // raises once the user has cancelled
//
// While it reports, only this window takes input; the others repaint, and their timers and posted events wait. The host
// goes on, though. If it closes the editor, the operation counts as cancelled.
class MProgressWindow : public MWindow {
public:
    static constexpr int maximalStages = 4;

    struct Setup {
        MControl* owner = nullptr;
        MString title = {};
        MContentData info = {}; // the text above the first stage's bar
        double minimum = 0; // minimum and maximum apply to every stage
        double maximum = 100;
        double value = 0;
        int stageCount = 1; // a whole run of a stage counts as one unit of the stage before it
        bool withCancel = true;
        bool showTimes = true;
    };

    explicit MProgressWindow(const Setup& setup);

    void ShowNow();
    void SetStageCount(int count);

    // These four raise "Processing has been cancelled." once IsCancelled is true.
    void SetProgress(double value, int stage = 0);
    void StepProgress(double amount = 1, int stage = 0) { SetProgress(values.at(stage) + amount, stage); }
    void SetStatistic(MContentData info, int stage = 0); // the text above the stage's bar
    void CheckCancelled() const;

    bool IsCancelled() const { return cancelRequested || !IsVisible(); }
    // Keeps the window responsive while an operation waits without progress. It is cheap: it acts ten times a second at
    // most.
    void ProcessMessages();

    MString customStatisticsText; // shown beside the times

protected:
    void OnTimer() override { UpdateStatistics(); }

private:
    void AddTitle(const MString& title);
    void AddStatistics();
    void AddStages(const MContentData& info);
    void UpdateProgress();
    void UpdateStatistics();
    void GrowToFit();

    const double minimum, maximum;
    int stageCount = 1;
    std::array<double, maximalStages> values = {};
    std::array<MProgressBar*, maximalStages> bars = {};
    std::array<MStatic*, maximalStages> infos = {};
    MStatic* statistics = nullptr;
    MStatic* customStatistics = nullptr;
    std::uint32_t startTime; // milliseconds
    std::optional<std::uint32_t> lastRepaint;
    bool cancelRequested = false;
};
