#pragma once

#include "dsp/generator/SignalGeneratorSettings.h"
#include "gui/window/MWindow.h"
#include "values/MLive.h"

class MGraphEditor;

// The window in which a signal generator's harmonics are generated, or taken from a sample. Every change generates them
// anew.
class MSignalGeneratorEditorHarmonicsGenerator : public MWindow {
public:
    MSignalGeneratorEditorHarmonicsGenerator(MControl& owner, MLive<MSignalGenerator> generator);

private:
    using Sample = std::shared_ptr<const MAudioFileInfo>;

    void CreateSampleAnalyzer();
    MGraphEditor& CreateSampleGraph(MLayout& row, const char* graphName, const char* title, const char* help);
    std::unique_ptr<MValueSetting> CreateValue(const SignalGeneratorSettings::Setting& setting);

    // The generator's sample, or else the file that it names, which is read once. Null when there is neither.
    Sample GetSample();
    // Applies the edit, analyzes the sample where that is due, and makes the harmonics anew.
    void Update(const std::function<void(MSignalGenerator&)>& edit);
    void OnAnalyseAudioFile();

    const MLive<MSignalGenerator> generator;
    MString readPath;
    Sample readSample;
};
