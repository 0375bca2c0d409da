/*
 * Keeps the buses of a VST 3 processor in four lists, by media type and direction, and answers the
 * host from them. A derived class fills the lists through AddAudioBus and AddEventBus, the host
 * then changes arrangements and activation, and terminate empties them. Media types, directions
 * and indices that come from the host pass through FindBuses or FindBus before they reach a list.
 */
#include "platform/vst3/AudioEffect.h"

#include <span>

namespace Steinberg::Vst {

std::vector<AudioEffect::Bus>* AudioEffect::FindBuses(std::int32_t mediaType, std::int32_t direction)
{
    // Both numbers serve as array indices below, so unknown ones have to end here as null.
    const bool known = (mediaType == kAudio || mediaType == kEvent) && (direction == kInput || direction == kOutput);
    return known ? &buses[mediaType][direction] : nullptr;
}

AudioEffect::Bus* AudioEffect::FindBus(std::int32_t mediaType, std::int32_t direction, std::int32_t index)
{
    // An unknown media type or direction has a count of 0, so every index fails and the access
    // below is reached only with valid numbers. The pointer holds only until the list changes.
    if (index < 0 || index >= getBusCount(mediaType, direction))
        return nullptr;
    return &buses[mediaType][direction][index];
}

void AudioEffect::AddAudioBus(
    BusDirection direction, std::u16string_view name, SpeakerArrangement arrangement, BusType type)
{
    // The flag is merely a wish to the host: the bus itself starts inactive until activateBus is
    // called.
    Bus bus{ { kAudio, direction, ChannelCount(arrangement), {}, type, type == kMain ? BusInfo::kDefaultActive : 0u },
        arrangement };
    bus.info.name = name;
    buses[kAudio][direction].push_back(bus);
}

void AudioEffect::AddEventBus(BusDirection direction, std::u16string_view name, std::int32_t channelCount)
{
    // The arrangement is a mere filler, because getBusArrangement looks at audio buses only.
    Bus bus{ { kEvent, direction, channelCount, {}, kMain, BusInfo::kDefaultActive }, 0 };
    bus.info.name = name;
    buses[kEvent][direction].push_back(bus);
}

// Event buses stay, so the audio layout can be rebuilt without adding them again.
void AudioEffect::RemoveAudioBuses()
{
    for (auto& list : buses[kAudio])
        list.clear();
}

Result AudioEffect::terminate()
{
    // With all lists empty, a later initialize can add its buses again without doubling them.
    RemoveAudioBuses();
    for (auto& list : buses[kEvent])
        list.clear();
    return PluginBase::terminate();
}

std::int32_t AudioEffect::getBusCount(std::int32_t mediaType, std::int32_t direction)
{
    const auto* list = FindBuses(mediaType, direction);
    return list ? static_cast<std::int32_t>(list->size()) : 0;
}

Result AudioEffect::getBusInfo(std::int32_t mediaType, std::int32_t direction, std::int32_t index, BusInfo& info)
{
    const Bus* bus = FindBus(mediaType, direction, index);
    if (!bus)
        return kInvalidArgument;
    info = bus->info;
    return kResultOk;
}

Result AudioEffect::activateBus(std::int32_t mediaType, std::int32_t direction, std::int32_t index, bool on)
{
    Bus* bus = FindBus(mediaType, direction, index);
    if (!bus)
        return kInvalidArgument;
    bus->active = on;
    return kResultOk;
}

Result AudioEffect::setBusArrangements(
    SpeakerArrangement* inputs, std::int32_t inputCount, SpeakerArrangement* outputs, std::int32_t outputCount)
{
    // A null array is fine as long as its count is 0.
    if (inputCount < 0 || outputCount < 0 || (inputCount > 0 && !inputs) || (outputCount > 0 && !outputs))
        return kInvalidArgument;
    // Checked for both directions before anything changes, so a refusal leaves all buses as they
    // were and the iterator below can't run past the end. Fewer arrangements than buses are
    // accepted: with two inputs and a count of 1, the second input keeps its own.
    if (inputCount > getBusCount(kAudio, kInput) || outputCount > getBusCount(kAudio, kOutput))
        return kResultFalse;

    const auto take = [this](BusDirection direction, std::span<const SpeakerArrangement> arrangements) {
        auto bus = buses[kAudio][direction].begin();
        for (const SpeakerArrangement arrangement : arrangements) {
            // Arrangement and channel count change together, or getBusInfo and getBusArrangement
            // would contradict each other.
            bus->arrangement = arrangement;
            bus->info.channelCount = ChannelCount(arrangement);
            ++bus;
        }
    };
    take(kInput, { inputs, static_cast<std::size_t>(inputCount) });
    take(kOutput, { outputs, static_cast<std::size_t>(outputCount) });
    return kResultOk;
}

Result AudioEffect::getBusArrangement(std::int32_t direction, std::int32_t index, SpeakerArrangement& arrangement)
{
    const Bus* bus = FindBus(kAudio, direction, index);
    if (!bus)
        return kInvalidArgument;
    arrangement = bus->arrangement;
    return kResultOk;
}

Result AudioEffect::canProcessSampleSize(std::int32_t symbolicSampleSize)
{
    return symbolicSampleSize == kSample32 ? kResultOk : kResultFalse;
}

Result AudioEffect::setupProcessing(ProcessSetup& setup)
{
    // The call is virtual, so a class that accepts more sample sizes needs to override only that
    // method. A refused setup leaves the previous one in place.
    if (canProcessSampleSize(setup.symbolicSampleSize) != kResultOk)
        return kResultFalse;
    processSetup = setup;
    return kResultOk;
}

} // namespace Steinberg::Vst
