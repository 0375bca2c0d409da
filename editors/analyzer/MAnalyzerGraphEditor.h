#pragma once

#include "dsp/analyzer/MSpectralAnalyzer.h"
#include "editors/analyzer/MSpectrumDisplay.h"
#include "gui/graphs/MGraphEditor.h"

class MButton;
class MPeakLabels;
class MSonogramGraph;
class MSpectrumGraph;

struct MAnalyzerDisplayOptions {
    bool hasLeftAxis = true; // with it, the values under the mouse are shown too
    bool hasRightAxis = false;
    bool hasCopyAndPaste = true; // and so a comparison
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

    // Takes the latest spectra. Each call is one step of their decay.
    void UpdateGraphs();
    // For the owner's timer, so that all that moves is painted in one picture. Hosts may make the owner call more
    // often; that neither speeds up the decay nor costs more painting.
    void UpdateGraphsWhenDue();
    // Infinite averages, maxima and decaying curves start again.
    void ResetAnalysis();

    // Without a kind, the first curve that is on.
    void CopySpectrum(std::optional<MProcessorKind> kind = {});
    void PasteComparison();
    void ShowSettings(bool isFull);

    // AnalyzerToolbar.cpp. The analyzer's buttons follow those that the toolbar has by then.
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
    double highestFrequency = highestDisplayFrequency;
    int labelledResolution = 0;
    bool isDue = true;
    MPeakLabels* peakLabels;
    MSpectrumGraph* comparison;
    std::array<std::array<MSpectrumGraph*, 2>, processorKindCount> curves;
    MSonogramGraph* sonogram;
};
