#include "platform/vst2/AudioEffectX.h"
#include "platform/vst2/Entry.h"
#include "tests/host/Gain.h"

namespace {

class GainVst2 : public Vst2::AudioEffectX {
public:
    explicit GainVst2(Vst2::audioMasterCallback host)
        : AudioEffectX(host, 1)
    {
        effect.numInputs = 2 * Gain::channels;
        effect.numOutputs = Gain::channels;
        effect.flags |= Vst2::effFlagsProgramChunks;
        effect.uniqueID = 0x4761696E; // 'Gain'
    }

    void process(float** inputs, float** outputs, std::int32_t frames) override
    {
        Process(inputs, outputs, frames, false);
    }

    void processReplacing(float** inputs, float** outputs, std::int32_t frames) override
    {
        Process(inputs, outputs, frames, true);
    }

    bool processEvents(Vst2::VstEvents& events) override
    {
        for (const Vst2::VstEvent* event : events) {
            if (!event || event->type != Vst2::kVstMidiType)
                continue;
            const auto& midi = *reinterpret_cast<const Vst2::VstMidiEvent*>(event);
            const int message = midi.midiData[0] & 0xF0, number = midi.midiData[1], value = midi.midiData[2];
            if (message == 0x90 || message == 0x80)
                gain.AddNote(midi.deltaFrames, number, message == 0x90 && value > 0);
            else if (message == 0xB0 && number == 7)
                gain.SetLevel(value / 127.0);
        }
        return true;
    }

    void resume() override { wantEvents(); }

    bool setBypass(bool on) override
    {
        gain.SetBypass(on);
        return true;
    }

    void setParameter(std::int32_t, float value) override { gain.SetLevel(value); }
    float getParameter(std::int32_t) override { return static_cast<float>(gain.GetLevel()); }
    void getParameterName(std::int32_t, Vst2::ParameterText& text) override { text = "Gain"; }
    void getParameterLabel(std::int32_t, Vst2::ParameterText& text) override { text = "dB"; }
    void getParameterDisplay(std::int32_t, Vst2::ParameterText& text) override
    {
        text = Gain::LevelText(gain.GetLevel());
    }

    bool getEffectName(FixedText<char, 32>& text) override { return (text = "Gain", true); }
    bool getProductString(FixedText<char, 64>& text) override { return (text = "Gain", true); }
    bool getVendorString(FixedText<char, 64>& text) override { return (text = "Tests", true); }

    std::int32_t canDo(std::string_view text) override
    {
        return text == "bypass" || text == "receiveVstEvents" || text == "receiveVstMidiEvent";
    }

    bool getInputProperties(std::int32_t index, Vst2::VstPinProperties& pin) override
    {
        constexpr const char* labels[] = { "Main Left", "Main Right", "Sidechain Left", "Sidechain Right" };
        return Describe(labels[index], pin);
    }

    bool getOutputProperties(std::int32_t index, Vst2::VstPinProperties& pin) override
    {
        return Describe(index == 0 ? "Left" : "Right", pin);
    }

    std::int32_t getChunk(void** data, bool) override
    {
        chunk = gain.Save();
        *data = &chunk;
        return sizeof chunk;
    }

    bool setChunk(const void* data, std::int32_t byteSize, bool) override
    {
        return gain.Load({ static_cast<const char*>(data), static_cast<std::size_t>(byteSize) });
    }

private:
    static bool Describe(const char* label, Vst2::VstPinProperties& pin)
    {
        pin = {};
        pin.label = label;
        pin.flags = Vst2::kVstPinIsActive | Vst2::kVstPinIsStereo;
        pin.arrangementType = Vst2::kSpeakerArrStereo;
        return true;
    }

    void Process(float** inputs, float** outputs, std::int32_t frames, bool replacing)
    {
        if (inputs && outputs)
            gain.Process(
                { inputs[0], inputs[1] }, { inputs[2], inputs[3] }, { outputs[0], outputs[1] }, frames, replacing);
    }

    Gain gain;
    Gain::State chunk{};
};

} // namespace

Vst2::AEffect* VSTPluginMain(Vst2::audioMasterCallback host)
{
    if (!host || host(nullptr, Vst2::audioMasterVersion, 0, 0, nullptr, 0) == 0)
        return nullptr;
    return (new GainVst2(host))->getAeffect();
}
