#pragma once

#include "hosts/MHostedPlugin.h"
#include "platform/vst3/CombinedEffect.h"
#include "platform/vst3/IMidiMapping.h"

#include <functional>
#include <map>
#include <span>
#include <vector>

// The plugin as VST 3 hosts see it, processor and edit controller in one object, and the host as the plugin sees it.
class MAudioPluginVST3Adapter : public Steinberg::Vst::CombinedEffect,
                                public Steinberg::Vst::IMidiMapping,
                                private MAudioPluginAdapter {
public:
    // Hosts store the numbers of parameters. The plugin's own ones count from 0.
    enum ParameterIds : std::uint32_t { firstControllerId = 10000, bypassId = 32767 };

    // Raises an exception when there can be no instance.
    MAudioPluginVST3Adapter();

    Steinberg::Result initialize(Steinberg::FUnknown* hostContext) override;

    Steinberg::Result activateBus(std::int32_t mediaType, std::int32_t direction, std::int32_t index, bool on) override;
    Steinberg::Result setActive(bool on) override;
    Steinberg::Result setupProcessing(Steinberg::Vst::ProcessSetup& setup) override;
    Steinberg::Result setBusArrangements(Steinberg::Vst::SpeakerArrangement* inputs, std::int32_t inputCount,
        Steinberg::Vst::SpeakerArrangement* outputs, std::int32_t outputCount) override;
    std::uint32_t getLatencySamples() override;
    std::uint32_t getTailSamples() override;
    Steinberg::Result process(Steinberg::Vst::ProcessData& data) override;

    Steinberg::Result getParamStringByValue(
        std::uint32_t id, double normalizedValue, Steinberg::Vst::String128& text) override;
    Steinberg::Result getParamValueByString(std::uint32_t id, const char16_t* text, double& normalizedValue) override;
    double getParamNormalized(std::uint32_t id) override;
    Steinberg::Result setParamNormalized(std::uint32_t id, double value) override;
    Steinberg::Result getMidiControllerAssignment(
        std::int32_t busIndex, std::int16_t channel, std::int16_t controller, std::uint32_t& id) override;

    Steinberg::Result getState(Steinberg::IBStream* stream) override;
    Steinberg::Result setState(Steinberg::IBStream* stream) override;

    Steinberg::IPlugView* createView(const char* name) override;

private:
    class MEditor;

    // The plugin's calls to the host.
    void SendAutomation(int index, double value) override;
    bool KnowsValue(int index, double value) const override { return plugin.parameters.IsKnown(index, value); }
    void EndGesture() override { plugin.edits.EndAll(); }
    void SendBypassAutomation(bool bypass) override;
    void ReportUnsavedSettings() override;
    void GenerateMIDIEvent(int sampleOffset, const MMIDIMessage& message) override;
    void ReportLatency() override;
    bool ChangeEditorSize(MSize size) override;

    bool IsPluginParameter(std::uint32_t id) const;
    void CreateAudioBuses();
    bool IsPossible(Steinberg::Vst::BusDirection direction, std::span<const Steinberg::Vst::SpeakerArrangement> wanted);
    void CreateVST3Parameters();

    Steinberg::Result SetUp(const char* operation, const std::function<void()>& change);

    void ReadTransport(const Steinberg::Vst::ProcessContext& context);
    void TakeParameterChanges(Steinberg::Vst::IParameterChanges& changes);
    void ApplyParameterChange(std::uint32_t id, double value);
    void SendChangedValuesToHost(Steinberg::Vst::IParameterChanges& changes);
    void TakeEvents(Steinberg::Vst::IEventList& events);
    void ProcessBuses(Steinberg::Vst::ProcessData& data);
    void SendEventsToHost(Steinberg::Vst::IEventList* events);

    MHostedPlugin plugin{ "VST3" };
    MShared<bool> isSideChainActive;
    MEditor* shownView = nullptr;

    std::map<std::uint32_t, double> hostValues; // of each parameter, at the end of the latest block that has set it
    std::vector<Steinberg::Vst::Event> generated; // events generated during the current block
};
