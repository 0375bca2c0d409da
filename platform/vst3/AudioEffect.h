#pragma once

#include "platform/vst3/IAudioProcessor.h"
#include "platform/vst3/IComponent.h"
#include "platform/vst3/PluginBase.h"
#include <string_view>
#include <vector>

namespace Steinberg::Vst {

// The processing side of a plugin: keeps its buses and answers what a host asks about them. Buses are added in
// initialize, main ones before auxiliary ones; terminate removes them all.
class AudioEffect : public PluginBase<IComponent>, public IAudioProcessor {
public:
    Result terminate() override;

    Result getControllerClassId(Uid&) override { return kResultFalse; }
    Result setIoMode(std::int32_t) override { return kNotImplemented; }
    std::int32_t getBusCount(std::int32_t mediaType, std::int32_t direction) override;
    Result getBusInfo(std::int32_t mediaType, std::int32_t direction, std::int32_t index, BusInfo& info) override;
    Result getRoutingInfo(const RoutingInfo&, RoutingInfo&) override { return kNotImplemented; }
    Result activateBus(std::int32_t mediaType, std::int32_t direction, std::int32_t index, bool on) override;
    Result setActive(bool) override { return kResultOk; }

    Result setBusArrangements(SpeakerArrangement* inputs, std::int32_t inputCount, SpeakerArrangement* outputs,
        std::int32_t outputCount) override;
    Result getBusArrangement(std::int32_t direction, std::int32_t index, SpeakerArrangement& arrangement) override;
    Result canProcessSampleSize(std::int32_t symbolicSampleSize) override;
    std::uint32_t getLatencySamples() override { return 0; }
    Result setupProcessing(ProcessSetup& setup) override;
    Result setProcessing(bool) override { return kResultOk; } // some hosts drop a plugin that answers anything else
    std::uint32_t getTailSamples() override { return 0; }

protected:
    ~AudioEffect() = default;

    // A main bus asks to be active from the start, an auxiliary one waits until the user connects something.
    void AddAudioBus(BusDirection direction, std::u16string_view name, SpeakerArrangement arrangement, BusType type);
    void AddEventBus(BusDirection direction, std::u16string_view name, std::int32_t channelCount);
    void RemoveAudioBuses();

    ProcessSetup processSetup{ kRealtime, kSample32, 1024, 44100 };

private:
    struct Bus {
        BusInfo info;
        SpeakerArrangement arrangement;
        bool active = false;
    };

    std::vector<Bus>* FindBuses(std::int32_t mediaType, std::int32_t direction);
    Bus* FindBus(std::int32_t mediaType, std::int32_t direction, std::int32_t index);

    std::vector<Bus> buses[2][2]; // By media type and direction.
};

} // namespace Steinberg::Vst
