#pragma once

#include "editors/analyzer/MAnalyzerGraphEditor.h"
#include "gui/window/MWindow.h"

// The window "Analyzer settings" (the window "Advanced settings" is an MPluginParameters). Every change takes effect at
// once; there is nothing to cancel. Only the full window has "Enable", "Averaging" and "Smoothness".
class MAdvancedSettings : public MWindow {
public:
    MAdvancedSettings(MAnalyzerGraphEditor& editor, bool isFull);

private:
    void CreateCommonControls(bool isFull);
    void CreateBasicPanel(MControl& page);
    void CreateAppearancePanel(MControl& page);
    void CreateSonogramPanel(MControl& page);
    void CreatePrefilterPage(MControl& page);

    MAnalyzerGraphEditor& analyzerEditor;
    const MLive<MAnalyzerSettings> settings;
    const MAnalyzerDisplayOptions displayOptions;
};
