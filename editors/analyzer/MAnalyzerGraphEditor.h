#pragma once

#include "dsp/analyzer/MSpectralAnalyzer.h"
#include "editors/analyzer/MSpectrumDisplay.h"
#include "gui/graphs/MGraphEditor.h"
#include "values/AudibleRange.h"

class MButton;
class MPeakLabels;
class MSonogramGraph;
class MSpectrumGraph;

struct MAnalyzerDisplayOptions {
    bool hasLeftAxis = true; // also shows the values under the mouse
    bool hasRightAxis = false;
    bool hasCopyAndPaste = true; // pasting gives a comparison curve
    bool hidesSmoothness = false;
};

struct MAnalyzerToolbarOptions {
    bool hasFullSettings = true; // see MAdvancedSettings
    bool hasSideChain = true;
    bool hasPre = true;
};

// The analyzer's curves and its sonogram over a frequency axis, under a toolbar. Its owner may add graphs and buttons
// of its own, calls UpdateGraphsWhenDue twenty times a second, and tells the analyzer whether it is shown (SetDisplay).
class MAnalyzerGraphEditor : public MGraphEditor {
public:
    MAnalyzerGraphEditor(MControl* parent, MSpectralAnalyzer& analyzer, MAnalyzerDisplayOptions displayOptions = {});

    // Fetches the latest spectra. Each call is one step of their decay.
    void UpdateGraphs();
    // Calls UpdateGraphs unless that was done too recently. It is for the owner's timer, so that everything that moves
    // is painted together; extra calls caused by the host neither speed up the decay nor cost more painting.
    void UpdateGraphsWhenDue();
    // Resets the infinite averages, the maxima and the decaying curves.
    void ResetAnalysis();

    // Copies a curve to the clipboard: that of the given kind, or else the first enabled one.
    void CopySpectrum(std::optional<MProcessorKind> kind = {});
    void PasteComparison();
    void ShowSettings(bool isFull);

    // Adds the analyzer's buttons after those that the toolbar already has (AnalyzerToolbar.cpp).
    void CreateToolbar(MAnalyzerToolbarOptions toolbarOptions = {});
    MButton& AddToolbarButton(const char* buttonName, const char* text, const char* help);
    MButton& AddToolbarButton(const char* buttonName, MStdIcon icon, const char* help);

    // Channel 1 is the right one of "Left and right".
    MSpectrumGraph& GetCurve(MProcessorKind kind, int channel = 0) const { return *curves[int(kind)][channel]; }
    MSpectrumGraph& GetComparison() const { return *comparison; }
    MPeakLabels& GetPeakLabels() const { return *peakLabels; }

    MSpectralAnalyzer& analyzer;
    const MLive<MAnalyzerSettings> settings;
    const MAnalyzerDisplayOptions displayOptions;
    MLayout& toolbar;

protected:
    void OnTimer() override;
    void Paint(MDrawer& drawer) override;

private:
    void SetUpAxes();
    void RefreshControls();
    void RefreshCurves();

    MSpectrumDisplay display;
    double highestFrequency = highestAudibleFrequency;
    int labelledResolution = 0;
    bool isDue = true;
    MPeakLabels* peakLabels;
    MSpectrumGraph* comparison;
    std::array<std::array<MSpectrumGraph*, 2>, processorKindCount> curves;
    MSonogramGraph* sonogram;
};
