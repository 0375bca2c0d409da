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

// Wraps an effect as a plugin. It adds what every plugin has beside its effect: multiparameters, MIDI control, presets,
// meters, and documents that hold all of it.
class MAudioEffectPluginToAudioPluginAdapter : public MEventTarget, public MAudioPlugin, private MPresetClient {
public:
    MAudioEffectPluginToAudioPluginAdapter(const MString& name, std::unique_ptr<MAudioEffectPlugin> effect);
    ~MAudioEffectPluginToAudioPluginAdapter() override;

    MAudioEffectPlugin& GetEffect() const { return effect; }

    void DetachHost() override;
    void InitProcessing() override;
    void FinishRequests() override;
    void SendAutomationToHost(int index, double value) override; // also tells the multiparameters that are learning
    int GetInputBusCount() const override;
    int GetInnerLatency() const override { return effect.GetLatency(); }
    int GetInnerTailSize() const override { return effect.GetAnalyzerLatency(); }

    // A document that can't be loaded changes nothing. Sound goes on while documents are saved, and while they are
    // loaded unless they bring other processing settings.
    void Store(const MXMLDocument& document) override;
    // Stores only the part of the state that presets hold.
    void StoreSettings(const MXMLDocument& document);

    // Edits the processing settings. Sound stops for a moment when the edit changes anything. Call it without locks.
    void ChangeProcessing(const std::function<void(MProcessingSettings&)>& edit);
    MLive<MProcessingSettings> GetLiveProcessing();
    // The sub-block size while parameters move, which users know as "automation protection". See MPluginState.
    int GetModulationBlockSize() const { return state.GetModulationBlockSize(); }
    void SetModulationBlockSize(int samples) { state.SetModulationBlockSize(samples); }

    // Runs an edit that sets parameters, so that all of them take effect between two blocks. Call it without locks.
    void ChangeParameters(const std::function<void()>& edit);

    // Settings may be tried out for some time. Until EndTrial, documents and snapshots hold those from before. What the
    // host, MIDI or the user loads meanwhile ends the trial, and stays. Call these without locks.
    enum class Tried { Stay, Go };
    void BeginTrial();
    void TryPreset(const MPreset& preset); // changes nothing when the trial has ended
    bool IsTrying();
    void EndTrial(Tried settings);

    // Counts the changes of the settings as a whole, such as loads.
    int GetSettingsChangeCount() const { return settingsChangeCount; }
    // Posted while the editor is open, when a state, preset or snapshot was loaded.
    MEvent<MOnNotifyParams> onLoad;

    // This product's preset library, and its ready-made active presets. Use them without locks.
    MPresetManager presets;
    const MActivePresets activePresets;
    const MBitmap* activePresetImage = nullptr; // a product may set a picture to stand beside them
    MActivePresets::Choice GetActivePreset(); // the index is clamped to the list, unless that is empty
    void SetEditing(bool isEditing);
    MLive<MActivePresets::Choice> GetLiveActivePreset(); // only isEditing can be changed through it
    // Loads an active preset; the index is clamped to the list. Damaged settings raise and change nothing.
    void LoadActivePreset(int index);

    // Moves values at random by up to `amount` of their range; at 1 the old values are ignored. The second function
    // moves only the multiparameters that have names. Call them without locks.
    void GenerateRandomSettings(double amount);
    void GenerateRandomSettingsForMultiParameters(double amount);
    // Loads random settings that are bred from the presets. Returns their variety (see MBredPreset), or 0 when nothing
    // has changed.
    int GenerateRandomSettingsSmart();

    // Moves the effect's gain parameter so that the output becomes louder by a factor. False when the effect has none.
    bool ApplyGainCorrection(double factor);

    // The handlers of the editor's title buttons.
    void OnBypassButton();
    void OnPanicButton();

    MParameterControl control{ *this };

    // The levels for the editor's meters. They are measured only while it is open.
    struct {
        MMeterLevels input;
        MMeterLevels sideChain;
        MMeterLevels output;
        std::atomic<int> resetCount = 0; // grows whenever processing begins anew, and the meters with it
        MMeterLevels gainReduction; // 1 minus the factor, if the effect reports it
    } meters;

protected:
    // StoreSetup stores what presets don't hold, StoreContents the rest. A load changes nothing but `change` and
    // `processing`.
    virtual void StoreSetup(const MXMLDocument& document, MSettingsChange& change, MProcessingSettings& processing);
    void StoreContents(const MXMLDocument& document, MSettingsChange& change);

    // Held while settings are saved, or changed as a whole. The audio thread never takes it; it is taken before all
    // other locks.
    MLock settingsLock;

    // ChangeSettings changes the settings as a whole: either all of it happens, or it raises and nothing has. Call it
    // without locks.
    using SettingsLoad = std::function<void(MSettingsChange& change, MProcessingSettings& processing)>;
    void ChangeSettings(const SettingsLoad& load);

    // The audio thread may not load settings. It notes its request and wakes this thread, which calls ServeRequests. A
    // subclass that uses the thread stops it in its destructor.
    MRequestThread requests{ [this] { FinishRequests(); } };
    virtual void ServeRequests() { } // called under the settings lock

    void PrepareEffect(int channelCount, double sampleRate) override;
    void PrepareSubBlockLimits() override;
    void ForgetSound() override { effect.ForgetSound(); }
    bool IsPartHeard() const override { return effect.IsPartHeard(); }
    bool IsChanging() const override { return effect.IsChanging(); }
    void PrepareForProcessingOnce() override;
    void Process(const float* const* inputs, float* const* outputs, int count) override;
    bool IsDisplayed() const override { return effect.IsDisplayed(); }
    void ProcessBypassed(const float* const* inputs, int count) override { effect.ProcessBypassed(inputs, count); }
    void AfterProcess(const float* const* inputs, const float* const* outputs, int count) override;
    void UpdateAfterParameterChange() override { effect.UpdateAfterParameterChange(); }

private:
    bool StorePreset(const MXMLDocument& preset) override;
    void StoreAside(const MXMLDocument& document, const SettingsLoad& store);
    void RequestPresetSteps(int steps);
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
    struct OwnSettings {
        MXMLElement document;
        MControlSettings control; // with the banks beyond the bank count, which documents leave out
    };
    std::shared_ptr<const OwnSettings> ownSettings; // while others are tried; under the settings lock
    MPluginState state{ *this, control.GetMIDI().setup };

    MEvent<MOnNotifyParams> onInitProcessing;
    double effectSampleRate = 0; // the up-sampled rate
};
