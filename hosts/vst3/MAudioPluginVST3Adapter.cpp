/*
 * Presents the hosted plugin to VST 3 hosts as component, processor, controller and MIDI mapping
 * in one object. initialize builds the buses and parameters; later changes of layout, rate or
 * block size go through SetUp, which turns exceptions into results. In process, parameter changes
 * and events go in, the audio runs, and generated notes and changed values go out. Parameter ids
 * tie this together: plugin parameters use their index, MIDI controllers count up from
 * firstControllerId, and the bypass has an id of its own. ApplyParameterChange sorts values by
 * these ids.
 */
#include "hosts/vst3/MAudioPluginVST3Adapter.h"

#include "core/MGuard.h"
#include "core/RoundHalfUp.h"
#include "core/text/MFormat.h"
#include "hosts/vst3/MAudioPluginVST3Editor.h"
#include "platform/vst3/FObject.h"
#include "platform/vst3/IBStream.h"

#include <algorithm>

using namespace Steinberg;
using namespace Steinberg::Vst;

MAudioPluginVST3Adapter::MAudioPluginVST3Adapter()
{
    // Up to 1024 notes fit before GenerateMIDIEvent has to allocate memory in the middle of a
    // block. SendEventsToHost clears the list, which keeps that memory.
    generated.reserve(1024);
}

Result MAudioPluginVST3Adapter::initialize(FUnknown* hostContext)
{
    // The base class has to be ready before buses and parameters can be added to it.
    if (const Result result = CombinedEffect::initialize(hostContext); result != kResultOk)
        return result;
    const Result result = SetUp("MAudioPluginVST3Adapter::initialize", [&] {
        isSideChainActive = false;
        CreateAudioBuses();
        if (plugin->receivesMIDI)
            AddEventBus(kInput, u"Midi In", 16);
        if (plugin->sendsMIDI)
            AddEventBus(kOutput, u"Midi Out", 16);
        CreateVST3Parameters();
        // A controller is one parameter for all channels.
        plugin->midiState.hasControllerChannels = false;

        // Stereo is what CreateAudioBuses has just declared. The counts and the rate have to be
        // known before InitProcessing sets up for them.
        plugin->SetChannelCounts({ .input = 2, .output = 2 });
        plugin->StoreSampleRate(processSetup.sampleRate);
        plugin->InitProcessing();
        plugin->hostAdapter = this;
    });
    // Undoes the part that did succeed, so that a refused instance keeps no half-built buses or
    // parameters.
    if (result != kResultOk)
        terminate();
    return result;
}

// --- Buses

void MAudioPluginVST3Adapter::CreateAudioBuses()
{
    // The names are per channel: 4 input names with 2 channels per bus make 2 buses, a main input
    // and a side chain.
    const int inputs = plugin->inputChannelNames.Count() / plugin->channelsPerBus;
    const int outputs = plugin->outputChannelNames.Count() / plugin->channelsPerBus;
    if (inputs == 1 || inputs == 2)
        AddAudioBus(kInput, u"Stereo In", kStereo, kMain);
    if (inputs == 2)
        AddAudioBus(kInput, u"Sidechain", kStereo, kAux);
    // A single output has no number in its name. Several are numbered from 1, as in "Stereo Out 1"
    // and "Stereo Out 2".
    if (outputs == 1)
        AddAudioBus(kOutput, u"Stereo Out", kStereo, kMain);
    for (int number = 1; outputs > 1 && number <= outputs; ++number)
        AddAudioBus(kOutput, (MString("Stereo Out ") + MString::FromInt64(number)).ToU16(), kStereo, kMain);
}

// Whether the buses can have these channels. Only a side chain may have none.
bool MAudioPluginVST3Adapter::IsPossible(BusDirection direction, std::span<const SpeakerArrangement> wanted)
{
    // The host may name fewer buses than there are, but not more.
    if (std::ssize(wanted) > getBusCount(kAudio, direction))
        return false;
    for (std::size_t bus = 0; bus < wanted.size(); ++bus) {
        const int channels = ChannelCount(wanted[bus]);
        const bool isSideChain = direction == kInput && bus > 0;
        // Fewer channels than the bus has are fine, so a stereo bus can run in mono.
        if (channels > plugin->channelsPerBus || (channels == 0 && !isSideChain))
            return false;
    }
    return true;
}

Result MAudioPluginVST3Adapter::setBusArrangements(
    SpeakerArrangement* inputs, std::int32_t inputCount, SpeakerArrangement* outputs, std::int32_t outputCount)
{
    // A null array is accepted as long as its count is 0.
    if (inputCount < 0 || outputCount < 0 || (inputCount > 0 && inputs == nullptr)
        || (outputCount > 0 && outputs == nullptr))
        return kInvalidArgument;
    if (!IsPossible(kInput, { inputs, std::size_t(inputCount) })
        || !IsPossible(kOutput, { outputs, std::size_t(outputCount) }))
        return kResultFalse;

    // When the host names no bus for a direction, the current arrangement of its main bus counts.
    // `main` starts as stereo in case there is no such bus to ask.
    const auto countMain = [this](BusDirection direction, const SpeakerArrangement* wanted, int count) {
        SpeakerArrangement main = kStereo;
        getBusArrangement(direction, 0, main);
        return ChannelCount(count > 0 ? wanted[0] : main);
    };
    // Each block says how many channels its side chain has.
    const Result result = SetUp("MAudioPluginVST3Adapter::setBusArrangements", [&] {
        plugin->SetChannelCounts(
            { .input = countMain(kInput, inputs, inputCount), .output = countMain(kOutput, outputs, outputCount) });
    });
    // The base class records the arrangements only after the plugin has taken them, so a failed
    // set-up leaves the recorded ones as they were.
    return result == kResultOk ? CombinedEffect::setBusArrangements(inputs, inputCount, outputs, outputCount) : result;
}

Result MAudioPluginVST3Adapter::activateBus(std::int32_t mediaType, std::int32_t direction, std::int32_t index, bool on)
{
    // The main buses sound whatever they are told: not every host activates them.
    if (mediaType == kAudio && direction == kInput && index == 1)
        isSideChainActive = on;
    return CombinedEffect::activateBus(mediaType, direction, index, on);
}

// --- Set-up

Result MAudioPluginVST3Adapter::SetUp(const char* operation, const std::function<void()>& change)
{
    // The comma yields kResultOk once the set-up has returned. An exception makes it
    // kInternalError instead.
    return MGuard(operation, kInternalError, [&] { return plugin.SetUp(change), kResultOk; });
}

Result MAudioPluginVST3Adapter::setActive(bool on)
{
    // Without the memory for a fresh start, the sound goes on as it was set up.
    if (on)
        SetUp("MAudioPluginVST3Adapter::setActive", [&] { plugin->InitProcessing(); });
    // Comes after the set-up when switching on, so the plugin doesn't count as running before
    // InitProcessing is through.
    plugin.isOn = on;
    return CombinedEffect::setActive(on);
}

Result MAudioPluginVST3Adapter::setupProcessing(ProcessSetup& setup)
{
    // A set-up that the base class refuses doesn't reach the plugin.
    if (const Result result = CombinedEffect::setupProcessing(setup); result != kResultOk)
        return result;
    return SetUp("MAudioPluginVST3Adapter::setupProcessing", [&] {
        if (setup.maxSamplesPerBlock > 0)
            plugin->StoreBlockSize(setup.maxSamplesPerBlock);
        // Rates come as floating-point numbers and are rounded to whole ones for the plugin. One
        // of 100 or less leaves the last rate in place.
        if (constexpr double lowest = 100; setup.sampleRate > lowest)
            plugin->StoreSampleRate(RoundHalfUp(setup.sampleRate));
        // Runs after both values are stored, so one set-up covers them.
        plugin->InitProcessing();
    });
}

std::uint32_t MAudioPluginVST3Adapter::getLatencySamples()
{
    // Without the lower bound, a latency of -1 would turn into 4294967295 samples.
    return static_cast<std::uint32_t>(std::max(0, plugin->GetLatency()));
}

std::uint32_t MAudioPluginVST3Adapter::getTailSamples()
{
    const int tail = plugin->GetTailSize();
    // A negative size stands for a sound that doesn't end by itself.
    return tail < 0 ? kInfiniteTail : static_cast<std::uint32_t>(tail);
}

void MAudioPluginVST3Adapter::ReportLatency()
{
    // A restart can make the host switch the component off and on again, which must not happen in
    // the middle of a set-up. The local reference keeps the handler alive during the call.
    if (const Reference handler = componentHandler; handler && !plugin.IsBeingSetUp())
        handler->restartComponent(kLatencyChanged);
}

// --- Sound

Result MAudioPluginVST3Adapter::process(ProcessData& data)
{
    // Each step by itself: a block whose events fail still gets its sound. Hosts flush changes and events with blocks
    // that have no samples or no buses.
    const auto step = [](auto&& body) { MGuard("MAudioPluginVST3Adapter::process", body); };
    // Either place may say that the host renders offline: the single block or the set-up before
    // it.
    plugin->isOffline = data.processMode == kOffline || processSetup.processMode == kOffline;
    if (data.processContext != nullptr && plugin->usesTransport)
        ReadTransport(*data.processContext);
    // Parameter changes go in before the events and the audio, so both meet the values that belong
    // to this block.
    if (data.inputParameterChanges != nullptr)
        step([&] { TakeParameterChanges(*data.inputParameterChanges); });
    step([&] { plugin.Deliver(); });
    if (data.inputEvents != nullptr)
        step([&] { TakeEvents(*data.inputEvents); });
    if (data.numSamples > 0 && data.numOutputs > 0)
        step([&] { ProcessBuses(data); });
    // Called without an output list too, because the generated events have to be cleared in any
    // case.
    step([&] { SendEventsToHost(data.outputEvents); });
    // Without a place for them, the changed values aren't taken from the plugin at all.
    if (data.outputParameterChanges != nullptr)
        step([&] { SendChangedValuesToHost(*data.outputParameterChanges); });
    // The host gets this result even if a step failed, since the steps after it have still run.
    return kResultOk;
}

void MAudioPluginVST3Adapter::ReadTransport(const ProcessContext& context)
{
    MHostTransport& transport = plugin.transport;
    // A field holds something useful only when its bit is set. Otherwise the transport keeps what
    // it had.
    if (context.state & ProcessContext::kProjectTimeMusicValid)
        transport.SetPosition(context.projectTimeMusic);
    if (context.state & ProcessContext::kTempoValid)
        transport.SetTempo(context.tempo);
    if (context.state & ProcessContext::kTimeSigValid)
        transport.SetTimeSignature(context.timeSigNumerator, context.timeSigDenominator);
    if (context.state & ProcessContext::kBarPositionValid)
        transport.SetBarStart(context.barPositionMusic);
    // Cycle and playing state are passed on for each context, because a cleared bit is news as
    // well: it ends them.
    transport.SetCycle(
        (context.state & ProcessContext::kCycleActive) != 0, context.cycleStartMusic, context.cycleEndMusic);
    transport.SetPlaying((context.state & ProcessContext::kPlaying) != 0);
}

void MAudioPluginVST3Adapter::TakeParameterChanges(IParameterChanges& changes)
{
    for (std::int32_t i = 0; i < changes.getParameterCount(); ++i) {
        IParamValueQueue* queue = changes.getParameterData(i);
        // `hostValues` holds the ids that CreateVST3Parameters registered. A queue for another id
        // is passed over.
        const auto entry = queue == nullptr ? hostValues.end() : hostValues.find(queue->getParameterId());
        if (entry == hostValues.end())
            continue;
        // The plugin leads its parameters evenly to where they are at the end of a block. But it has to hear of a
        // button that is pressed and let go within the block, so each turn counts, too. Between turns nothing does:
        // many hosts begin with the value that they had.
        auto& [id, value] = *entry;
        // `direction` is the last move, and 0 until the value first moves. With a last value of 0
        // and the points 0, 1, 1, 0, the final point turns back, so 1 is applied, and then 0 at
        // the end. The points 0.2, 0.5, 0.9 have no turn and apply 0.9 alone.
        double direction = 0, next = 0;
        std::int32_t sampleOffset = 0;
        bool isSet = false;
        for (std::int32_t point = 0; point < queue->getPointCount(); ++point) {
            if (queue->getPoint(point, sampleOffset, next) != kResultOk)
                continue;
            // `value` is still the previous point here, which is the peak or the low that has to
            // be heard.
            if (direction * (next - value) < 0)
                ApplyParameterChange(id, value);
            if (next != value)
                direction = next - value;
            // Writes into `hostValues`, so the next block compares its first point with the last
            // one of this block.
            value = next;
            isSet = true;
        }
        // A queue without a readable point changes nothing.
        if (isSet)
            ApplyParameterChange(id, value);
    }
}

void MAudioPluginVST3Adapter::ApplyParameterChange(std::uint32_t id, double value)
{
    // The bypass is compared first, before the ranges. Ids beyond the controllers are ignored.
    // Controller values are held between 0 and 1: 1.3 becomes 1, and -0.2 becomes 0.
    if (id == bypassId)
        plugin->bypass = value > 0.5;
    else if (id < firstControllerId)
        plugin.parameters.Set(static_cast<int>(id), value);
    else if (id < firstControllerId + MHostMIDI::controllerCount)
        plugin.midi.Send(
            MHostMIDI::Controller{ static_cast<int>(id - firstControllerId), value > 0 ? std::min(value, 1.0) : 0 });
}

void MAudioPluginVST3Adapter::SendChangedValuesToHost(IParameterChanges& changes)
{
    for (const auto& [index, value] : plugin.parameters.TakeChangedValues()) {
        std::int32_t place = 0;
        // The host may have no queue to give. The value goes at the start of the block, since the
        // plugin tells no time for it.
        if (IParamValueQueue* queue = changes.addParameterData(static_cast<std::uint32_t>(index), place))
            queue->addPoint(0, value, place);
    }
}

void MAudioPluginVST3Adapter::TakeEvents(IEventList& events)
{
    const MMIDIState& song = plugin->midiState;
    for (std::int32_t i = 0; i < events.getEventCount(); ++i) {
        Event event{};
        if (events.getEvent(i, event) != kResultOk)
            continue;
        // The offset in samples is also turned into quarter notes. At 120 beats per minute and
        // 48000 Hz, an offset of 12000 gives 12000 * 120 / (48000 * 60) = 0.5, so with the block
        // starting at 8 the event is at 8.5.
        const MMIDITime time{ event.sampleOffset,
            plugin->usesTransport ? song.position + event.sampleOffset * song.tempo / (plugin->GetSampleRate() * 60)
                                  : 0.0 };
        switch (event.type) {
        case Event::kNoteOnEvent:
            plugin.midi.Send(MNoteEvent{ time, event.noteOn.channel, event.noteOn.pitch, event.noteOn.velocity, true });
            break;
        case Event::kNoteOffEvent:
            plugin.midi.Send(
                MNoteEvent{ time, event.noteOff.channel, event.noteOff.pitch, event.noteOff.velocity, false });
            break;
        case Event::kDataEvent:
            if (const DataEvent& data = event.data; data.bytes != nullptr && data.size > 0) {
                // A short message is filled up with zeros, and of a longer one the first three
                // bytes are passed on.
                std::uint8_t bytes[3] = {};
                std::copy_n(data.bytes, std::min<std::size_t>(data.size, std::size(bytes)), bytes);
                plugin.midi.Send(MHostMIDI::Message{ event.sampleOffset, { bytes[0], bytes[1], bytes[2] } });
            }
            break;
        }
    }
}

// Hosts leave out buses, channels and buffers while nothing is connected, or have more of them than was agreed.
template <typename Sample>
static void SpreadBuses(const AudioBusBuffers* host, int count, int channelsPerBus, Sample** buses)
{
    // Slots without a host buffer are not written, so the caller has to hand in arrays full of
    // nulls. The channel count is limited to the width of a bus: 6 becomes 2 for stereo, and -1
    // becomes 0.
    for (int bus = 0; host != nullptr && bus < std::min(count, maximalBuses); ++bus)
        if (float** channels = host[bus].channelBuffers32; channels != nullptr)
            std::copy_n(channels, std::clamp(host[bus].numChannels, 0, channelsPerBus), buses + bus * busStride);
}

void MAudioPluginVST3Adapter::ProcessBuses(ProcessData& data)
{
    // Cleared for each block, so that a bus or channel the host leaves out now can't keep a
    // pointer from before.
    const float* inputs[maximalChannels] = {};
    float* outputs[maximalChannels] = {};
    // The buffers of a side chain that is switched off may hold anything.
    SpreadBuses(data.inputs, std::min(data.numInputs, isSideChainActive ? 2 : 1), plugin->channelsPerBus, inputs);
    SpreadBuses(data.outputs, data.numOutputs, plugin->channelsPerBus, outputs);
    // Outputs are overwritten here, as this format has no call that adds to them.
    plugin.ProcessAudio(inputs, outputs, data.numSamples, true);
    // A flag left over from the host would mark a channel as silent although there is sound in it.
    for (int bus = 0; data.outputs != nullptr && bus < data.numOutputs; ++bus)
        data.outputs[bus].silenceFlags = 0;
}

void MAudioPluginVST3Adapter::GenerateMIDIEvent(int sampleOffset, const MMIDIMessage& message)
{
    Event event{};
    event.sampleOffset = sampleOffset;
    // The low four bits of the status are the channel and the high four the kind of message: 0x93
    // is a note on for channel 3, counted from 0.
    const auto channel = static_cast<std::int16_t>(message.status & 0x0F);
    // Maps 0 to 127 onto 0 to 1, so 127 gives full velocity.
    const float velocity = message.data2 * (1.0f / 127);
    constexpr int noteOff = 0x80, noteOn = 0x90, anyNumber = -1;
    switch (message.status & 0xF0) {
    case noteOn:
        event.type = Event::kNoteOnEvent;
        // The fields come in the order channel, pitch, tuning, velocity, length and note id. A
        // note off has another order, with the velocity third and the tuning last.
        event.noteOn = { channel, message.data1, 0, velocity, 0, anyNumber };
        break;
    case noteOff:
        event.type = Event::kNoteOffEvent;
        event.noteOff = { channel, message.data1, velocity, anyNumber, 0 };
        break;
    default:
        return; // the format carries notes only
    }
    generated.push_back(event);
}

void MAudioPluginVST3Adapter::SendEventsToHost(IEventList* events)
{
    // Without a list the events are dropped rather than kept, or they would pile up and sound in a
    // later block.
    for (Event& event : generated)
        if (events != nullptr)
            events->addEvent(event);
    generated.clear();
}

// --- Parameters

void MAudioPluginVST3Adapter::CreateVST3Parameters()
{
    // The index becomes the id, so the number of parameters has to stay below firstControllerId:
    // ApplyParameterChange takes ids from there on for controllers. A step count of 1 makes a
    // switch, 0 a continuous value.
    for (int i = 0; i < plugin.parameters.GetCount(); ++i)
        AddParameter(plugin->GetParameterID(i).ToU16(), u"",
            plugin->GetParameterType(i) == MAutomationAdapter::Switch ? 1 : 0,
            static_cast<float>(plugin->GetParameterDefaultValue(i)), ParameterInfo::kCanAutomate,
            static_cast<std::uint32_t>(i));
    AddParameter(u"Bypass", u"", 1, 0, ParameterInfo::kCanAutomate | ParameterInfo::kIsBypass, bypassId);
    // The names count from 1 and the ids from 0, so "Controller 1" has the id firstControllerId
    // itself.
    for (int i = 0; i < MHostMIDI::controllerCount; ++i)
        AddParameter((MString("Controller ") + MString::FromInt64(i + 1)).ToU16(), u"", 0, 0, 0,
            firstControllerId + static_cast<std::uint32_t>(i));
    // Has to follow the last AddParameter, as a parameter missing from `hostValues` would have its
    // changes ignored in process. Filling it here also spares the blocks from adding entries.
    ParameterInfo info{};
    for (int i = 0; getParameterInfo(i, info) == kResultOk; ++i)
        hostValues[info.id] = 0;
}

bool MAudioPluginVST3Adapter::IsPluginParameter(std::uint32_t id) const
{
    // False for the bypass and the controllers, which the callers leave to the base class or treat
    // separately.
    return id < static_cast<std::uint32_t>(plugin.parameters.GetCount());
}

Result MAudioPluginVST3Adapter::getParamStringByValue(std::uint32_t id, double normalizedValue, String128& text)
{
    if (!IsPluginParameter(id))
        return CombinedEffect::getParamStringByValue(id, normalizedValue, text);
    return MGuard("MAudioPluginVST3Adapter::getParamStringByValue", kResultFalse, [&] {
        text = plugin->GetParameterValueNameFrom01(static_cast<int>(id), normalizedValue).ToU16();
        return kResultOk;
    });
}

Result MAudioPluginVST3Adapter::getParamValueByString(std::uint32_t id, const char16_t* text, double& normalizedValue)
{
    if (!IsPluginParameter(id) || text == nullptr)
        return CombinedEffect::getParamValueByString(id, text, normalizedValue);
    return MGuard("MAudioPluginVST3Adapter::getParamValueByString", kResultFalse, [&] {
        const std::optional<double> value = plugin->ParseParameterValueName(static_cast<int>(id), MString(text));
        // A text that can't be read as a value leaves the host's number untouched.
        normalizedValue = value.value_or(normalizedValue);
        return value ? kResultOk : kResultFalse;
    });
}

double MAudioPluginVST3Adapter::getParamNormalized(std::uint32_t id)
{
    // Asked from the plugin itself and not from the base class, because the bypass can change
    // without the host.
    if (id == bypassId)
        return plugin->bypass ? 1 : 0;
    return IsPluginParameter(id) ? plugin.parameters.Get(static_cast<int>(id)) : CombinedEffect::getParamNormalized(id);
}

// Hosts send the value along with a block as well, but only while blocks run. A MIDI controller would then act twice.
Result MAudioPluginVST3Adapter::setParamNormalized(std::uint32_t id, double value)
{
    const Result result = CombinedEffect::setParamNormalized(id, value);
    // A controller isn't new here, so it waits for process. For a plugin parameter, a value that
    // TakeEcho recognizes isn't applied again. The id is tested first, as TakeEcho is for indexes
    // of plugin parameters.
    const bool isNew = IsPluginParameter(id) && !plugin.parameters.TakeEcho(static_cast<int>(id), value);
    if (result == kResultOk && (id == bypassId || isNew))
        ApplyParameterChange(id, value);
    return result;
}

Result MAudioPluginVST3Adapter::getMidiControllerAssignment(
    std::int32_t, std::int16_t, std::int16_t controller, std::uint32_t& id)
{
    // The bus and the channel don't matter: a controller has the same parameter on all of them, in
    // line with hasControllerChannels being off.
    if (controller < 0 || controller >= MHostMIDI::controllerCount)
        return kResultFalse;
    id = firstControllerId + static_cast<std::uint32_t>(controller);
    return kResultOk;
}

// Several hosts record only values that come between beginEdit and endEdit.
void MAudioPluginVST3Adapter::SendAutomation(int index, double value)
{
    const auto id = static_cast<std::uint32_t>(index);
    if (const Reference handler = componentHandler)
        plugin.SendEdit(index, value,
            { .begin = [&] { handler->beginEdit(id); },
                .perform = [&] { handler->performEdit(id, value); },
                .end = [handler, id] { handler->endEdit(id); } });
}

void MAudioPluginVST3Adapter::SendBypassAutomation(bool bypass)
{
    // The whole edit is made at once, since a bypass is a single step and not a gesture that stays
    // open.
    if (const Reference handler = componentHandler) {
        handler->beginEdit(bypassId);
        handler->performEdit(bypassId, bypass ? 1 : 0);
        handler->endEdit(bypassId);
    }
}

void MAudioPluginVST3Adapter::ReportUnsavedSettings()
{
    void* found = nullptr;
    const Reference handler = componentHandler;
    // The extension is optional, and a host without it simply isn't told.
    if (!handler || handler->queryInterface(IComponentHandler2::iid, &found) != kResultOk || found == nullptr)
        return;
    auto* const extension = static_cast<IComponentHandler2*>(found);
    extension->setDirty(true);
    // queryInterface has added a reference, which has to be given back.
    extension->release();
}

// --- Editor

IPlugView* MAudioPluginVST3Adapter::createView(const char* name)
{
    // Null tells the host that there is no such view, so it can show its own controls.
    if (name == nullptr || std::string_view(name) != "editor" || !plugin->editor.IsAvailable())
        return nullptr;
    return MGuard("MAudioPluginVST3Adapter::createView", static_cast<IPlugView*>(nullptr),
        [&] { return new FObject<MEditor, IPlugView>(*this); });
}

bool MAudioPluginVST3Adapter::ChangeEditorSize(MSize size)
{
    // False while no view is shown, as there is no host window to ask then.
    return shownView != nullptr && shownView->RequestSize(size);
}

// --- State

Result MAudioPluginVST3Adapter::getState(IBStream* stream)
{
    if (stream == nullptr)
        return kInvalidArgument;
    return MGuard("MAudioPluginVST3Adapter::getState", kInternalError, [&] {
        const MData state = plugin.SaveState();
        // Starts as the full size, so a count that stays unset passes for a complete write.
        std::int32_t written = state.Size(); // some hosts don't set the count
        const Result result = stream->write(state.Bytes(), state.Size(), &written);
        // A write that succeeds but stores less, such as 100 of 300 bytes, is reported as
        // kResultFalse.
        return result == kResultOk && written != state.Size() ? kResultFalse : result;
    });
}

Result MAudioPluginVST3Adapter::setState(IBStream* stream)
{
    if (stream == nullptr)
        return kInvalidArgument;
    return MGuard("MAudioPluginVST3Adapter::setState", kResultFalse, [&] {
        // Hosts deliver the bytes in pieces.
        std::vector<unsigned char> state;
        unsigned char piece[4096];
        // The count is reset before each read. Otherwise a host that leaves it unset at the end
        // would repeat the last piece forever. With full reads, 10000 bytes come as 4096, 4096 and
        // 1808, and then 0 ends the loop.
        for (std::int32_t count = 0;; count = 0) {
            stream->read(piece, sizeof piece, &count);
            if (count <= 0)
                break;
            // The count comes from the host and must not reach beyond the piece.
            state.insert(state.end(), piece, piece + std::min<std::size_t>(count, sizeof piece));
        }
        // Loaded in one go after the last piece, so the plugin doesn't see part of a state while
        // reading goes on.
        plugin.LoadState(MData::Refer(state.data(), static_cast<int>(state.size())));
        return kResultOk;
    });
}
