#pragma once

#include "adapter/MPluginState.h"
#include "adapter/MPresetTrigger.h"
#include "adapter/MRequestThread.h"
#include "adapter/control/MParameterControl.h"
#include "core/events/MEventTarget.h"
#include "dsp/MMeterLevels.h"
#include "plugin/MAudioEffectPlugin.h"
#include "presets/MActivePresets.h"
#include "presets/MPresetManager.h"
#include "values/MLive.h"
#include "values/parameters/MParameterPanel.h"

// Makes an effect a plugin. It adds what every plugin has beside its effect: macros, MIDI control, presets, meters, and
// documents that hold all of it.
class MAudioEffectPluginToAudioPluginAdapter : public MEventTarget, public MAudioPlugin, private MPresetClient {
public:
    MAudioEffectPluginToAudioPluginAdapter(const MString& name, std::unique_ptr<MAudioEffectPlugin> effect);
    ~MAudioEffectPluginToAudioPluginAdapter() override;

    MAudioEffectPlugin& GetEffect() const { return effect; }

    void DetachHost() override;
    void InitProcessing() override;
    void FinishRequests() override;
    void SendAutomationToHost(int index, double value) override; // and to the multiparameters that are learning
    int GetInnerLatency() const override { return effect.GetLatency(); }
    int GetInnerTailSize() const override { return effect.GetAnalyzerLatency(); }

    // A document that can't be loaded changes nothing. Sound goes on while documents are saved, and while they are
    // loaded unless they bring other processing settings.
    void Store(const MXMLDocument& document) override;
    // The part of it that presets hold.
    void StoreSettings(const MXMLDocument& document);

    // Sound stops for a moment when the edit changes anything. Call it without locks.
    void ChangeProcessing(const std::function<void(MProcessingSettings&)>& edit);
    MLive<MProcessingSettings> GetLiveProcessing();
    // The "automation protection": see MPluginState.
    int GetModulationBlockSize() const { return state.GetModulationBlockSize(); }
    void SetModulationBlockSize(int samples) { state.SetModulationBlockSize(samples); }

    // The edit sets parameters, and the sound takes all of them between two blocks. Call it without locks.
    void ChangeParameters(const std::function<void()>& edit);

    // How often the settings have changed as a whole.
    int GetSettingsChangeCount() const { return settingsChangeCount; }

    // The library of this product's presets, and its ready-made ones. Call them without locks.
    MPresetManager presets;
    const MActivePresets activePresets;
    MActivePresets::Choice GetActivePreset(); // its index is within the list, unless that is empty
    void SetEditing(bool isEditing);
    MLive<MActivePresets::Choice> GetLiveActivePreset(); // only isEditing can be changed through it
    // An index outside the list means its nearer end. Raises for damaged settings, and has changed nothing then.
    void LoadActivePreset(int index);

    // Each moves values by up to this part of their range; at 1 the old ones don't count. The second one moves the
    // multiparameters that have names. Call them without locks.
    void GenerateRandomSettings(double amount);
    void GenerateRandomSettingsForMultiParameters(double amount);
    // Bred from the presets. Returns their variety (see MBredPreset), or 0 when nothing has changed.
    int GenerateRandomSettingsSmart();

    // Multiplies the gain of the effect. False when it has none.
    bool ApplyGainCorrection(double factor);

    // What the editor's buttons do.
    void OnBypassButton();
    void OnPanicButton();

    MParameterControl control{ *this };

    // The editor puts its panel here, and takes it away before it goes.
    MParameterPanel* parameterPanel = nullptr;

    // Measured while the editor is open.
    struct {
        MMeterLevels input;
        MMeterLevels sideChain;
        MMeterLevels output;
        std::atomic<int> resetCount = 0; // grows whenever processing begins anew, and the meters with it
        MMeterLevels gainReduction; // 1 minus the factor, if the effect reports it
    } meters;

protected:
    // Save or load what presets don't hold, and the rest. Loading changes nothing but the two that it is given.
    virtual void StoreSetup(const MXMLDocument& document, MSettingsChange& change, MProcessingSettings& processing);
    void StoreContents(const MXMLDocument& document, MSettingsChange& change);

    // Held while settings are saved, or changed as a whole. The audio thread doesn't know it; it is taken before all
    // other locks.
    MLock settingsLock;

    // For changes of the settings as a whole: all of it happens, or it raises and nothing has. Call it without locks.
    using SettingsLoad = std::function<void(MSettingsChange& change, MProcessingSettings& processing)>;
    void ChangeSettings(const SettingsLoad& load);

    // The audio thread may not load settings. It notes what it wants and wakes this one, which calls ServeRequests. A
    // subclass that uses it stops it in its destructor.
    MRequestThread requests{ [this] { FinishRequests(); } };
    virtual void ServeRequests() { } // under the settings lock

    void PrepareEffect(int channelCount, double sampleRate) override;
    void PrepareSubBlockLimits() override;
    void ForgetSound() override { effect.ForgetSound(); }
    void PrepareForProcessingOnce() override;
    void Process(const float* const* inputs, float* const* outputs, int count) override;
    void UpdateAfterParameterChange() override { effect.UpdateAfterParameterChange(); }

private:
    bool StorePreset(const MXMLDocument& preset) override;
    void StoreAside(const MXMLDocument& document, const SettingsLoad& store);
    void ServeRequestsNow();
    void StepThroughPresets(const MPresetFolder& library);
    void PrepareProcessing();
    void MeasureGainReduction(int count);
    void NameChannels();
    void CreateAutomationAdapters();
    void InitProcessingGUI(const MOnNotifyParams&);

    const std::unique_ptr<MAudioEffectPlugin> ownedEffect;
    MAudioEffectPlugin& effect;

    MPresetTrigger presetTrigger;
    std::atomic<int> requestedPresetSteps = 0;
    std::atomic<int> settingsChangeCount = 0;
    MActivePresets::Choice activePreset; // under the settings lock
    MPluginState state{ *this, control.GetMIDI().setup };

    MEvent<MOnNotifyParams> onInitProcessing;
    double effectSampleRate = 0; // the up-sampled one, in which the meters count
};
