#include "gui/dialogs/MProgressWindow.h"

#include "core/text/FormatDuration.h"
#include "core/text/MFormat.h"
#include "core/text/Translate.h"
#include "gui/controls/MPanel.h"
#include "gui/controls/MPanelGradient.h"
#include "gui/dialogs/MDialogText.h"
#include "gui/dialogs/MMessageDialogWindow.h"
#include "gui/dialogs/RunDialog.h"
#include "gui/values/MProgressBar.h"
#include "gui/window/MWindows.h"
#include "gui/window/layouts/MLayoutClient.h"
#include "gui/window/layouts/MLayoutOccupyBorder.h"
#include "gui/window/layouts/MLayoutSide.h"
#include "platform/os/MSystemClock.h"

namespace {

constexpr std::uint32_t repaintInterval = 100; // milliseconds

// Cancels at once: the onClick of a plain button is posted, and so would wait for the end of the operation.
class CancelButton : public MButton {
public:
    CancelButton(MControl* parent, bool& requested)
        : MButton(parent, "cancel", Kind::Cancel)
        , requested(requested)
    {
    }

    void Press(MPoint) override
    {
        if (MMessageDialogWindow::AskQuestion(Translate("Are you sure you want to cancel the operation?"), this))
            requested = true;
    }

private:
    bool& requested;
};

} // namespace

MProgressWindow::MProgressWindow(const Setup& setup)
    : MWindow("ProgressWindow",
        { .owner = setup.owner,
            .title = setup.title.IsEmpty() ? Translate("Please wait...") : setup.title,
            .inTaskBar = true })
    , minimum(setup.minimum)
    , maximum(std::max(setup.maximum, setup.minimum))
    , startTime(MSystemClock::GetMilliseconds())
{
    MWindowOptions& window = GetTopLevel().options;
    window.closeOnEscape = false;
    window.autoSaveState = false;
    window.f1Help = false;
    values.fill(minimum);
    values[0] = setup.value;

    AddTitle(GetCaption());
    SetCaptionType(MCaptionType::None);
    AddLayout<MLayoutOccupyBorder>(ScaleX(8));
    auto& cancel = AddLayout<MLayoutBottom>().Add<CancelButton>(cancelRequested);
    cancel.SetVisible(setup.withCancel);
    cancel.SetFocus();
    AddStatistics();
    statistics->GetParent()->SetVisible(setup.showTimes);
    AddStages(setup.info);
    SetStageCount(setup.stageCount);
}

void MProgressWindow::AddTitle(const MString& title)
{
    auto& panel = AddLayout<MLayoutTop>().Add<MPanelGradientBlack>("gradient", MContentData::FromItemText(title));
    panel.SetContentSpacing({ ScaleX(8), ScaleY(8) });
    panel.SetFont(MStdFont::Large3);
}

void MProgressWindow::AddStatistics()
{
    MPanel& panel = AddLayout<MLayoutBottom>().Add<MPanel>("StatisticsContainer");
    panel.layout.border = { 0, ScaleY(6) };
    panel.AddLayout<MLayoutLeft>().Add<MStatic>("image", MContentData::FromImage(MStdBitmap::Notice));
    MLayout& columns = panel.AddLayout<MLayoutHorizontal>();
    statistics = &columns.Add<MStaticMultiLine>("Statistics", MString());
    statistics->layout.minimalClientSize.width = 250;
    customStatistics = &columns.Add<MStaticMultiLine>("CustomStatistics", MString());
    customStatistics->layout.ratio.x = 0;
}

void MProgressWindow::AddStages(const MContentData& info)
{
    MLayout& column = AddLayout<MLayoutVertical>();
    for (int i = 0; i < maximalStages; ++i) {
        infos[i] = &column.Add<MDialogText>("info", i == 0 ? info : MContentData());
        infos[i]->layout.minimalClientSize.height = 40;
        infos[i]->layout.ratio.y = 0;
        bars[i] = &column.Add<MProgressBar>("progress");
        bars[i]->layout.border = { ScaleX(3), ScaleY(3) };
        bars[i]->layout.ratio.y = 0;
        bars[i]->SetRange(minimum, maximum);
    }
}

void MProgressWindow::SetStageCount(int count)
{
    stageCount = std::clamp(count, 1, maximalStages);
    for (int i = 0; i < maximalStages; ++i) {
        infos[i]->SetVisible(i < stageCount);
        bars[i]->SetVisible(i < stageCount);
    }
    UpdateProgress();
    GrowToFit();
}

void MProgressWindow::GrowToFit()
{
    if (GetTopLevel().IsReady())
        ComputeLayoutMinimalSize();
}

void MProgressWindow::ShowNow()
{
    MControl* const owner = GetTopLevel().GetOwner();
    if (owner != nullptr && FindOpenWindow(*owner) == nullptr) {
        cancelRequested = true;
        return;
    }
    ShowModeless(owner != nullptr ? FindOpenWindow(*owner) : nullptr);
    GetTopLevel().options.resizableX = GetTopLevel().options.resizableY = false;
    SetTimer(1000);
    UpdateWindowNow();
}

void MProgressWindow::CheckCancelled() const
{
    if (IsCancelled())
        throw MException(Translate("Processing has been cancelled."));
}

void MProgressWindow::SetProgress(double value, int stage)
{
    CheckCancelled();
    value = value > minimum ? std::min(value, maximum) : minimum;
    if (stage == 0 && value == minimum) // the operation begins anew
        startTime = MSystemClock::GetMilliseconds();
    if (value != values.at(stage)) {
        values[stage] = value;
        std::fill(values.begin() + stage + 1, values.end(), minimum);
        UpdateProgress();
    }
    ProcessMessages();
}

void MProgressWindow::SetStatistic(MContentData info, int stage)
{
    CheckCancelled();
    info.textAlignment = MTextFlags(int(info.textAlignment) & ~int(MTextFlags::SingleLine));
    infos.at(stage)->SetContentData(std::move(info));
    GrowToFit();
    lastRepaint.reset(); // what follows a new text may take long
    ProcessMessages();
}

void MProgressWindow::UpdateProgress()
{
    double inner = 0;
    for (int i = stageCount - 1; i >= 0; --i) {
        bars[i]->SetProgressPosition(values[i] + inner);
        inner = bars[i]->GetFraction();
    }
    if (!GetTopLevel().IsReady())
        UpdateStatistics();
}

void MProgressWindow::UpdateStatistics()
{
    const double done = std::clamp(bars[0]->GetFraction(), 0.0, 1.0);
    const std::int64_t elapsed = (MSystemClock::GetMilliseconds() - startTime) / 1000;
    MString estimatedText, remainingText;
    if (done > 1e-8) {
        const auto estimated = static_cast<std::int64_t>(static_cast<double>(elapsed) / done);
        estimatedText = FormatDuration(estimated);
        remainingText = FormatDuration(estimated - elapsed);
    }
    statistics->SetText(Format(Translate("Elapsed: {0}\nEstimated: {1}\nRemaining: {2}"), FormatDuration(elapsed),
        estimatedText, remainingText));
    if (customStatisticsText != customStatistics->GetContent().GetText()) {
        customStatistics->SetText(customStatisticsText);
        GrowToFit();
    }
}

void MProgressWindow::ProcessMessages()
{
    const std::uint32_t now = MSystemClock::GetMilliseconds();
    if (lastRepaint && now - *lastRepaint < repaintInterval)
        return;
    lastRepaint = now;
    UpdateStatistics();
    UpdateWindowNow();
    MWindows::Get().GetSystem().ProcessMessagesOf(*this);
}
