#pragma once

#include "engine/BandAutomationAdapter.h"
#include "engine/EffectParameters.h"
#include "engine/ValtrixProcessor.h"
#include "plugin/MAudioEffectPlugin.h"

// The equalizer as an effect: it owns the settings, and the processor that makes them heard.
class ValtrixAudioEffectPlugin final : public MAudioEffectPlugin {
public:
    ValtrixAudioEffectPlugin();

    void Process(const float* const* inputs, float* const* outputs, int count) override;
    int GetAnalyzerLatency() const override;
    void Randomize(double amount) override;

    // Whoever reads or changes them holds the lock, and asks for an update.
    EffectParameters parameters;
    MEqualizerBase model;
    BandAutomationAdapter bandAdapter{ *this, model };
    bool isBandsPanelCollapsed = false;

    const ValtrixProcessor& GetProcessor() const { return processor; }

protected:
    void PrepareProcessing(int channelCount, double sampleRate) override;
    void ApplyParameters() override;
    void StoreGuiState(const MXMLDocument& document) override;

private:
    ValtrixProcessor processor;
    MPluginAutomationGroup automationGroups[1] = { { "Bands", &bandAdapter } };
    bool isPrepared = false;
    MXMLElement analyzerSettings{ "Analyzer" }; // of another version; kept, so that no document loses them
};
