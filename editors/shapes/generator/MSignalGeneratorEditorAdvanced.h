#pragma once

#include "dsp/generator/SignalGeneratorSettings.h"
#include "gui/window/MWindow.h"
#include "values/MLive.h"

// The window for a signal generator's custom sample, and for the transformations of its shape.
class MSignalGeneratorEditorAdvanced : public MWindow {
public:
    MSignalGeneratorEditorAdvanced(MControl& owner, MLive<MSignalGenerator> generator);

private:
    void CreateCustomSamplePanel(MControl& container);
    void CreateHarmonicsPanel(MControl& container);
    void CreateTransform(MLayout& row, const char* curveName, const char* title, const char* help,
        MEnvelope MSignalGenerator::*curve, const SignalGeneratorSettings::Setting& enable);
    void OnLoadCustomSample();

    const MLive<MSignalGenerator> generator;
};
