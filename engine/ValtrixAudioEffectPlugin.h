#pragma once

#include "dsp/analyzer/MSpectralAnalyzer.h"
#include "engine/BandAutomationAdapter.h"
#include "engine/EffectParameters.h"
#include "engine/ValtrixProcessor.h"
#include "plugin/MAudioEffectPlugin.h"
#include "values/MLive.h"

// The equalizer as an effect: it owns the settings, and the processor that makes them heard.
class ValtrixAudioEffectPlugin final : public MAudioEffectPlugin {
public:
    ValtrixAudioEffectPlugin();
    ~ValtrixAudioEffectPlugin() override { editor.reset(); } // the editor refers to the members

    std::unique_ptr<MAudioEffectPlugin> CreateAnother() const override;
    void Process(const float* const* inputs, float* const* outputs, int count) override;
    bool IsDisplayed() const override { return analyzer.GetSource() != MSpectralAnalyzer::Source::None; }
    void ProcessBypassed(const float* const* inputs, int count) override;
    void ForgetSound() override { processor.Reset(); }
    double GetHeardShareOfGain() const override { return parameters.GetAsStored(EffectParameters::DryWet); }
    bool IsPartHeard() const override { return model.listening.IsOn(); }
    bool IsChanging() const override { return processor.IsChanging(); }
    int GetAnalyzerLatency() override;
    void FeedAnalyzerSilence(int count) override;
    void Randomize(double amount) override;

    // The live records for windows; changes reach the sound and the host. Each call makes a copy of its own, so keep
    // the handle.
    MLive<MEqualizerBase> GetEqualizer();
    MLive<BandPoint> GetBand(int index);
    std::unique_ptr<MValueSetting> GetParameterValue(EffectParameters::Index index);

    // Hold the effect lock to read or change these, and call NeedUpdate after a change.
    EffectParameters parameters;
    MEqualizerBase model;
    BandAutomationAdapter bandAdapter{ *this, model };

    // These need no lock.
    MSpectralAnalyzer analyzer;
    MShared<bool> isBandsPanelCollapsed;

    const ValtrixProcessor& GetProcessor() const { return processor; }
    // Combines the parameters with the model, or with a window's copy of it. The result refers to that model's bands.
    EqualizerSettings GetSettings(const MEqualizerBase& equalizer) const;
    // For any thread. The rate is the up-sampled one, 0 until the effect is prepared; a growing block count shows that
    // audio is running.
    double GetSampleRate() const { return preparedRate; }
    unsigned GetBlockCount() const { return blockCount; }
    int GetChannelCount() const { return preparedChannels; } // 0 until then

protected:
    void PrepareProcessing(int channelCount, double sampleRate) override;
    void ApplyParameters() override;
    void StoreGuiState(const MXMLDocument& document, MSettingsChange& change) override;

private:
    void ChangeModel(const std::function<void(MEqualizerBase&)>& edit);
    void StoreModel(const MXMLDocument& document, MSettingsChange& change);
    void StoreAnalyzer(const MXMLDocument& document, MSettingsChange& change);
    void FeedAnalyzer(MSpectralAnalyzer::Source source, const float* const* channels, int count);

    ValtrixProcessor processor;
    MPluginAutomationGroup automationGroups[1] = { { "Bands", &bandAdapter } };
    bool isPrepared = false;
    MShared<int> preparedChannels;
    MShared<double> preparedRate;
    MShared<unsigned> blockCount;
};
