#include "platform/vst3/CPluginFactory.h"
#include "platform/vst3/CombinedEffect.h"
#include "platform/vst3/Entry.h"
#include "platform/vst3/FObject.h"
#include "platform/vst3/IBStream.h"
#include "platform/vst3/IMidiMapping.h"
#include "tests/host/Gain.h"
#include <algorithm>

using namespace Steinberg;
using namespace Steinberg::Vst;

namespace {

enum ParameterIds : std::uint32_t { gainId, bypassId };

class GainVst3 : public CombinedEffect, public IMidiMapping {
public:
    Result initialize(FUnknown* hostContext) override
    {
        if (const Result result = CombinedEffect::initialize(hostContext); result != kResultOk)
            return result;
        AddAudioBus(kInput, u"Stereo In", kStereo, kMain);
        AddAudioBus(kInput, u"Sidechain", kStereo, kAux);
        AddAudioBus(kOutput, u"Stereo Out", kStereo, kMain);
        AddEventBus(kInput, u"Midi In", 16);
        AddParameter(u"Gain", u"dB", 0, 0.5, ParameterInfo::kCanAutomate, gainId);
        AddParameter(u"Bypass", u"", 1, 0, ParameterInfo::kCanAutomate | ParameterInfo::kIsBypass, bypassId);
        return kResultOk;
    }

    Result setBusArrangements(SpeakerArrangement* inputs, std::int32_t inputCount, SpeakerArrangement* outputs,
        std::int32_t outputCount) override
    {
        const auto isStereo = [](SpeakerArrangement arrangement) { return arrangement == kStereo; };
        if (!std::all_of(inputs, inputs + std::max(inputCount, 0), isStereo)
            || !std::all_of(outputs, outputs + std::max(outputCount, 0), isStereo))
            return kResultFalse;
        return CombinedEffect::setBusArrangements(inputs, inputCount, outputs, outputCount);
    }

    Result setProcessing(bool) override { return kResultOk; }

    Result process(ProcessData& data) override
    {
        if (data.inputParameterChanges)
            TakeChanges(*data.inputParameterChanges);
        if (data.inputEvents)
            TakeNotes(*data.inputEvents);
        if (data.numSamples > 0 && data.numOutputs > 0) {
            data.outputs[0].silenceFlags = 0;
            gain.Process(Channels<Gain::Inputs>(data.inputs, data.numInputs, 0),
                Channels<Gain::Inputs>(data.inputs, data.numInputs, 1),
                Channels<Gain::Outputs>(data.outputs, data.numOutputs, 0), data.numSamples, true);
        }
        return kResultOk;
    }

    Result getParamStringByValue(std::uint32_t id, double normalizedValue, String128& text) override
    {
        if (id != gainId)
            return CombinedEffect::getParamStringByValue(id, normalizedValue, text);
        const std::string level = Gain::LevelText(normalizedValue);
        text = std::u16string(level.begin(), level.end());
        return kResultOk;
    }

    Result getParamValueByString(std::uint32_t id, const char16_t* text, double& normalizedValue) override
    {
        if (id != gainId || !text)
            return CombinedEffect::getParamValueByString(id, text, normalizedValue);
        const std::u16string_view level = text;
        normalizedValue = Gain::ParseLevel(std::string(level.begin(), level.end()));
        return kResultOk;
    }

    double getParamNormalized(std::uint32_t id) override
    {
        return id == gainId ? gain.GetLevel() : id == bypassId ? gain.GetBypass() : 0.0;
    }

    Result setParamNormalized(std::uint32_t id, double value) override
    {
        if (id == gainId)
            gain.SetLevel(value);
        else if (id == bypassId)
            gain.SetBypass(value > 0.5);
        else
            return kResultFalse;
        return kResultOk;
    }

    Result getMidiControllerAssignment(
        std::int32_t busIndex, std::int16_t, std::int16_t controller, std::uint32_t& id) override
    {
        if (busIndex != 0 || controller != 7)
            return kResultFalse;
        id = gainId;
        return kResultOk;
    }

    Result getState(IBStream* stream) override
    {
        if (!stream)
            return kInvalidArgument;
        const Gain::State state = gain.Save();
        return stream->write(&state, sizeof state, nullptr);
    }

    // Streams may deliver their bytes in pieces. The controller gets the processor's bytes too, in some hosts an empty
    // rest of them: neither changes anything here.
    Result setState(IBStream* stream) override
    {
        if (!stream)
            return kInvalidArgument;
        char bytes[sizeof(Gain::State) + 1];
        std::int32_t size = 0;
        for (std::int32_t count = 0; size < static_cast<std::int32_t>(sizeof bytes); size += count) {
            count = 0;
            stream->read(bytes + size, static_cast<std::int32_t>(sizeof bytes) - size, &count);
            if (count <= 0)
                break;
        }
        return size == 0 || gain.Load({ bytes, static_cast<std::size_t>(size) }) ? kResultOk : kResultFalse;
    }

    Result setComponentState(IBStream*) override { return kResultOk; }

private:
    void TakeChanges(IParameterChanges& changes)
    {
        for (std::int32_t i = 0; i < changes.getParameterCount(); ++i) {
            IParamValueQueue* queue = changes.getParameterData(i);
            std::int32_t sampleOffset;
            double value;
            if (queue && queue->getPoint(queue->getPointCount() - 1, sampleOffset, value) == kResultOk)
                setParamNormalized(queue->getParameterId(), value);
        }
    }

    void TakeNotes(IEventList& events)
    {
        for (std::int32_t i = 0; i < events.getEventCount(); ++i) {
            Event event{};
            if (events.getEvent(i, event) != kResultOk)
                continue;
            if (event.type == Event::kNoteOnEvent)
                gain.AddNote(event.sampleOffset, event.noteOn.pitch, true);
            else if (event.type == Event::kNoteOffEvent)
                gain.AddNote(event.sampleOffset, event.noteOff.pitch, false);
        }
    }

    template <typename Pointers>
    static Pointers Channels(const AudioBusBuffers* buses, std::int32_t busCount, std::int32_t bus)
    {
        Pointers channels{};
        if (buses && bus < busCount && buses[bus].channelBuffers32)
            std::copy_n(
                buses[bus].channelBuffers32, std::clamp(buses[bus].numChannels, 0, Gain::channels), channels.begin());
        return channels;
    }

    Gain gain;
};

FUnknown* CreateGain()
{
    return static_cast<IComponent*>(new FObject<GainVst3, IComponent, IAudioProcessor, IEditController, IMidiMapping>);
}

} // namespace

IPluginFactory* GetPluginFactory()
{
    static FObject<CPluginFactory, IPluginFactory3>* const factory = [] {
        PFactoryInfo info{};
        info.vendor = "Tests";
        auto* factory = new FObject<CPluginFactory, IPluginFactory3>(info);

        PClassInfo2 gain{};
        gain.cid = MakeUid(0x54657374, 0x486F7374, 0x4761696E, 0x4761696E);
        gain.cardinality = kManyInstances;
        gain.category = "Audio Module Class";
        gain.name = "Gain";
        gain.subCategories = "Fx";
        gain.version = "1.0";
        gain.sdkVersion = "VST 3.5.2";
        factory->RegisterClass(gain, CreateGain);
        return factory;
    }();
    factory->addRef();
    return factory;
}

bool InitDll()
{
    return true;
}

bool ExitDll()
{
    return true;
}
