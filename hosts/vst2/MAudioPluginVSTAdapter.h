#pragma once

#include "hosts/MHostedPlugin.h"
#include "platform/vst2/AudioEffectX.h"

#include <vector>

namespace Vst2 {

// The plugin as VST 2.4 hosts see it, and the host as the plugin sees it.
class MAudioPluginVSTAdapter final : public AudioEffectX, private MAudioPluginAdapter {
public:
    // Raises an exception when there can be no instance.
    explicit MAudioPluginVSTAdapter(audioMasterCallback host);

    void process(float** inputs, float** outputs, std::int32_t frames) override;
    void processReplacing(float** inputs, float** outputs, std::int32_t frames) override;
    bool processEvents(VstEvents& events) override;
    void resume() override;
    void suspend() override { plugin.isOn = false; }
    void setSampleRate(float rate) override;
    void setBlockSize(std::int32_t frames) override;

    void setParameter(std::int32_t index, float value) override;
    float getParameter(std::int32_t index) override;
    void getParameterName(std::int32_t index, ParameterText& text) override;
    void getParameterDisplay(std::int32_t index, ParameterText& text) override;
    void getParameterLabel(std::int32_t index, ParameterText& text) override;

    bool getEffectName(FixedText<char, 32>& text) override;
    bool getVendorString(FixedText<char, 64>& text) override;
    bool getProductString(FixedText<char, 64>& text) override;
    std::int32_t canDo(std::string_view question) override;

    bool getInputProperties(std::int32_t index, VstPinProperties& pin) override;
    bool getOutputProperties(std::int32_t index, VstPinProperties& pin) override;
    bool setSpeakerArrangement(const VstSpeakerArrangement* input, const VstSpeakerArrangement* output) override;

    std::int32_t getChunk(void** data, bool isPreset) override;
    bool setChunk(const void* data, std::int32_t byteSize, bool isPreset) override;

private:
    class MEditor;

    // The plugin's calls to the host.
    void SendAutomation(int index, double value) override;
    bool KnowsValue(int index, double value) const override { return plugin.parameters.IsKnown(index, value); }
    void EndGesture() override { plugin.edits.EndAll(); }
    void SendBypassAutomation(bool) override { } // the format has no parameter for it
    void GenerateMIDIEvent(int sampleOffset, const MMIDIMessage& message) override;
    void ReportLatency() override;
    bool ChangeEditorSize(MSize size) override;

    void Automate(int index, double value);
    void UseStereoBuses();
    void PerformProcessing(float** inputs, float** outputs, std::int32_t frames, bool replacing);
    const VstTimeInfo* ReadSongPosition(std::int32_t filter);
    void PrepareTimeInfo();
    void SendMIDIEventsToHost();

    MHostedPlugin plugin{ "VST" };
    MData chunk; // the host reads what the last getChunk pointed to
    // The current block's buffers. They are members because clearing them for each block would add 5 % to a short one.
    const float* inputBuses[maximalChannels] = {};
    float* outputBuses[maximalChannels] = {};
    std::vector<VstMidiEvent> generated; // MIDI events generated during the current block
    std::vector<std::intptr_t> generatedBlock; // the VstEvents header and pointers for `generated`
};

} // namespace Vst2
