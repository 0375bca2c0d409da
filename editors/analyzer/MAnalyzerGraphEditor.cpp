#include "editors/analyzer/MAnalyzerGraphEditor.h"

#include "core/MGuard.h"
#include "core/text/MFormat.h"
#include "editors/analyzer/MAdvancedSettings.h"
#include "editors/analyzer/MPeakLabels.h"
#include "editors/analyzer/MSonogramGraph.h"
#include "editors/analyzer/SetFrequencyAndLevelAxes.h"
#include "gui/draw/MDrawer.h"
#include "gui/graphs/AxisRenderers.h"
#include "gui/window/MWindows.h"
#include "gui/window/Rules.h"
#include "gui/window/layouts/MLayoutOccupyBorder.h"
#include "gui/window/layouts/MLayoutSide.h"

MAnalyzerGraphEditor::MAnalyzerGraphEditor(
    MControl* parent, MSpectralAnalyzer& analyzer, MAnalyzerDisplayOptions displayOptions)
    : MGraphEditor(parent, "Graph")
    , analyzer(analyzer)
    , settings(analyzer.GetLiveSettings())
    , displayOptions(displayOptions)
    , toolbar(AddLayout<MLayoutTop>())
{
    layout.minimalClientSize.height = 300;
    MoveLayoutToFront(toolbar); // above the zoomer too
    MoveLayoutToFront(
        AddLayout<MLayoutOccupyBorder>(MLayoutOccupyBorder::Margins{ ScaleX(2), ScaleY(2), ScaleX(2), 0 }));

    peakLabels = &CreateGraph<MPeakLabels>();
    peakLabels->onTop = true; // painted last, when it is known where the readout goes
    comparison = &CreateGraph<MSpectrumGraph>(display);
    for (auto& channels : curves)
        for (MSpectrumGraph*& curve : channels)
            peakLabels->spectra.push_back(curve = &CreateGraph<MSpectrumGraph>(display));
    peakLabels->spectra.push_back(comparison);
    sonogram = &CreateGraph<MSonogramGraph>(analyzer, display);

    SetUpAxes();
    FollowChange(
        *this, [this] { return std::pair(settings.GetRevision(), highestFrequency); }, [this] { RefreshControls(); });
}

void MAnalyzerGraphEditor::SetUpAxes()
{
    SetFrequencyAndLevelAxes(*this);
    axisY2.formatter = axisY.formatter;
    axisY2.showLabels = displayOptions.hasRightAxis;
    showCrosshairReadout = displayOptions.hasLeftAxis;
    if (displayOptions.hasLeftAxis)
        pointFormatter = [this](MPointD value) {
            return FormatX(value.x) + "\n" + FrequencyToNoteText(std::pow(10, value.x)) + "\n" + FormatY(value.y);
        };
}

void MAnalyzerGraphEditor::RefreshControls()
{
    display.Configure(*settings, highestFrequency);
    RefreshCurves();

    sonogram->visible = settings->isSonogramEnabled;
    sonogram->opacity = static_cast<float>(settings->sonogramAlpha * settings->alpha);
    sonogram->colors = settings->sonogramColors;
    if (sonogram->visible)
        sonogram->Rebuild();
    else
        sonogram->Clear();

    if (std::exchange(labelledResolution, settings->resolution) != settings->resolution) {
        const MGraphRange levels{ double(settings->resolution), 0 };
        const MAxisRendererVolumedBValues labels(levels, 10, MAxisRendererVolumedBValues::Unit::Hidden);
        for (MGraphAxis* axis : { &axisY, &axisY2 })
            if (axis == &axisY2 || displayOptions.hasLeftAxis) {
                axis->range = levels;
                axis->renderer = labels;
            }
        Invalidate();
    }
    UpdateGraphs();
    InvalidateGraphs();
}

void MAnalyzerGraphEditor::RefreshCurves()
{
    int stripRow = 0;
    const auto refresh = [&](MSpectrumGraph& curve, const MAnalyzerGraphSettings& look, bool isShown) {
        curve.visible = isShown && look.isEnabled;
        curve.look = look;
        curve.showFill = look.isFilled;
        curve.opacity = static_cast<float>(settings->alpha);
        curve.color = look.overridesColor ? look.color : MColor{};
        curve.stripColors = settings->sonogramColors;
        curve.stripRow = stripRow;
        stripRow += curve.visible && look.showsColorValues && !look.fillsWithColorValues;
        if (!curve.visible)
            curve.Reset();
    };
    const bool hasTwoChannels = settings->channelMode == MSpectralAnalyzerChannelMode::LeftAndRight;
    for (int kind = 0; kind < processorKindCount; ++kind) {
        const auto [first, second] = curves[kind];
        refresh(*first, settings->graphs[kind], settings->isEnabled);
        refresh(*second, settings->graphs[kind], settings->isEnabled && hasTwoChannels);
        second->color = ChangeBrightness(second->color, GetBrightness(second->color) < 128 ? 64 : -64);
    }
    refresh(*comparison, settings->comparisonGraph, true);
}

void MAnalyzerGraphEditor::UpdateGraphs()
{
    highestFrequency = analyzer.GetHighestFrequency();
    float maximum = 0;
    std::vector<MSpectrumGraph*> updated;
    const auto update = [&](MSpectrumGraph& curve, MSpectrum spectrum, double decay) {
        analyzer.ApplyPrefilter(spectrum);
        maximum = std::max(maximum, curve.Update(spectrum, decay));
        updated.push_back(&curve);
    };
    for (int kind = 0; kind < processorKindCount; ++kind)
        for (const int channel : { 0, 1 })
            if (MSpectrumGraph& curve = *curves[kind][channel]; curve.visible)
                update(curve, analyzer.GetSpectrum(static_cast<MProcessorKind>(kind), channel), settings->decay);
    if (comparison->visible)
        update(*comparison, settings->comparison, 0);

    for (MSpectrumGraph* curve : updated)
        curve->Show(settings->isNormalized ? maximum : 1);
    if (sonogram->visible)
        sonogram->AddRows(analyzer.TakeSonogramRows());
}

void MAnalyzerGraphEditor::UpdateGraphsWhenDue()
{
    constexpr int shortestInterval = 40; // milliseconds
    if (!std::exchange(isDue, false))
        return;
    SetTimer(shortestInterval);
    UpdateGraphs();
}

void MAnalyzerGraphEditor::OnTimer()
{
    StopTimer();
    isDue = true;
}

void MAnalyzerGraphEditor::ResetAnalysis()
{
    analyzer.Reset();
    for (const auto& channels : curves)
        for (MSpectrumGraph* curve : channels)
            curve->Reset();
    UpdateGraphs();
}

void MAnalyzerGraphEditor::CopySpectrum(std::optional<MProcessorKind> kind)
{
    analyzer.CopySpectrumToClipboard(MWindows::Get().GetClipboard(), kind);
}

void MAnalyzerGraphEditor::PasteComparison()
{
    // As everywhere, a clipboard with nothing to paste is no error.
    MGuard("OnComparePaste", [this] { analyzer.PasteComparison(MWindows::Get().GetClipboard()); });
}

void MAnalyzerGraphEditor::ShowSettings(bool isFull)
{
    MAdvancedSettings window(*this, isFull);
    window.ShowModal(this);
}

void MAnalyzerGraphEditor::Paint(MDrawer& drawer)
{
    if (!toolbar.GetControls().empty())
        drawer.FillRectangle(
            { 1, GetClientRect().top - 1, GetSize().width - 2, 1 }, Faded(drawer.GetColor(MStdColor::Light), 50));
    MGraphEditor::Paint(drawer);
}
