/*
 * Presents the hosted plugin to VST 2.4 hosts and passes the plugin's requests back through the
 * host callback. The constructor settles the bus layout first and derives the channel counts in
 * `effect` from it. For a block, processEvents brings the incoming MIDI; then PerformProcessing
 * refreshes the transport, spreads the channel pointers over the buses, runs the audio and sends
 * out the MIDI and the parameter values that came of it. Work inside MGuard can fail without an
 * exception reaching the host.
 */
#include "hosts/vst2/MAudioPluginVSTAdapter.h"

#include "core/MGuard.h"
#include "core/text/Characters.h"

#include <algorithm>

namespace Vst2 {

// Adapts the editor to the VST 2.4 interface.
class MAudioPluginVSTAdapter::MEditor final : public AEffEditor {
public:
    explicit MEditor(MHostEditor& editor)
        : editor(editor)
    {
    }

    ERect getRect() override
    {
        // Hosts ask for the size before they open the window, so the editor has to exist by now.
        editor.Create();
        const MSize size = editor.GetSize();
        // The order is top, left, bottom, right: an editor 800 wide and 600 high gives { 0, 0,
        // 600, 800 }.
        return { 0, 0, static_cast<std::int16_t>(size.height), static_cast<std::int16_t>(size.width) };
    }
    bool open(void* hostWindow) override { return editor.Open(hostWindow); }
    void close() override { editor.Close(); }
    void idle() override { editor.Idle(); }
    bool onKeyDown(const VstKeyCode& key) override { return ProcessKey(MHostEditor::KeyMove::Down, key); }
    bool onKeyUp(const VstKeyCode& key) override { return ProcessKey(MHostEditor::KeyMove::Up, key); }

private:
    bool ProcessKey(MHostEditor::KeyMove move, const VstKeyCode& key)
    {
        return editor.ProcessKey(move, static_cast<char16_t>(key.character), key.virt);
    }

    // Not owned here: it is the editor of the adapter's `plugin`.
    MHostEditor& editor;
};

// Copies a text into a buffer of the host, as far as that reaches. The format knows 8-bit characters only.
template <std::size_t size>
static void Put(const MString& text, FixedText<char, size>& buffer)
{
    // Emptied first, so that a failed conversion leaves an empty text instead of whatever the
    // buffer held.
    buffer = "";
    MGuard("MAudioPluginVSTAdapter::Put", [&] {
        const MData narrow = text.GetNarrowData();
        buffer = { reinterpret_cast<const char*>(narrow.Bytes()), static_cast<std::size_t>(narrow.Size()) };
    });
}

MAudioPluginVSTAdapter::MAudioPluginVSTAdapter(audioMasterCallback host)
    : AudioEffectX(host, 0)
{
    // Has to come before the counts below, which are read from the channel names that this may
    // shorten.
    if (constexpr int firstWithSurround = 2300; CallHost(audioMasterVersion) < firstWithSurround)
        UseStereoBuses();
    // A plugin that takes MIDI and has no audio inputs is an instrument to the host.
    const bool isSynth = plugin->receivesMIDI && plugin->inputChannelNames.IsEmpty();
    effect.numParams = plugin.parameters.GetCount();
    effect.numInputs = plugin->inputChannelNames.Count();
    effect.numOutputs = plugin->outputChannelNames.Count();
    // With program chunks, hosts save the state through getChunk and setChunk instead of by
    // parameter values.
    effect.flags |= effFlagsProgramChunks | (isSynth ? effFlagsIsSynth : 0);
    effect.uniqueID = 0x56747158; // 'VtqX'
    // Without an editor, hosts show their own controls.
    if (plugin->editor.IsAvailable())
        setEditor(std::make_unique<MEditor>(plugin.editor));
    // Up to 1024 events fit before GenerateMIDIEvent has to allocate memory in the middle of a
    // block.
    generated.reserve(1024);

    if (plugin->receivesMIDI)
        wantEvents();
    plugin->InitProcessing();
    setInitialDelay(plugin->GetLatency());
    // Set last: the plugin's calls reach this object through it, and the numbers for the host are
    // in place by now.
    plugin->hostAdapter = this;
}

// Reduces wider buses to stereo. The input buses keep their number, while the outputs shrink to
// one bus: with 8 channels per bus, 16 input names become 4 and the output names become 2.
void MAudioPluginVSTAdapter::UseStereoBuses()
{
    // Counted before channelsPerBus changes, since the names are still laid out for the old width.
    const int buses = plugin->inputChannelNames.Count() / plugin->channelsPerBus;
    if (plugin->channelsPerBus <= 2 || buses == 0)
        return;
    plugin->channelsPerBus = 2;
    plugin->inputChannelNames.Resize(buses * 2);
    plugin->outputChannelNames.Resize(2);
}

// --- Sound

void MAudioPluginVSTAdapter::resume()
{
    if (plugin->receivesMIDI)
        wantEvents();
    // If the set-up raises, MGuard ends it here and the plugin is switched on all the same.
    MGuard("MAudioPluginVSTAdapter::resume", [&] { plugin.SetUp([&] { plugin->InitProcessing(); }); });
    plugin.isOn = true;
}

void MAudioPluginVSTAdapter::setSampleRate(float rate)
{
    // The base class gets whatever rate comes. The plugin takes one above 100 only, and otherwise
    // keeps its last.
    AudioEffectX::setSampleRate(rate);
    if (constexpr float lowest = 100; rate > lowest)
        MGuard("MAudioPluginVSTAdapter::setSampleRate", [&] {
            plugin->StoreSampleRate(rate);
            plugin.SetUp([&] { plugin->InitProcessing(); });
        });
}

void MAudioPluginVSTAdapter::setBlockSize(std::int32_t frames)
{
    // Hosts switch the effect on before they use another size.
    AudioEffectX::setBlockSize(frames);
    // Stored without a set-up of its own, as InitProcessing runs in the next resume. Sizes of 0 or
    // less leave the last one in place.
    if (frames > 0)
        plugin->StoreBlockSize(frames);
}

void MAudioPluginVSTAdapter::process(float** inputs, float** outputs, std::int32_t frames)
{
    // In this older call the output is added to what the buffers hold; processReplacing overwrites
    // them.
    PerformProcessing(inputs, outputs, frames, false);
}

void MAudioPluginVSTAdapter::processReplacing(float** inputs, float** outputs, std::int32_t frames)
{
    PerformProcessing(inputs, outputs, frames, true);
}

// The host has the channels of all buses one behind the other.
template <typename Sample>
static void SpreadBuses(float** host, int channels, int channelsPerBus, Sample** buses)
{
    // Buses beyond maximalBuses are left out. With 4 channels and 2 per bus, host[2] and host[3]
    // go to buses[busStride] and buses[busStride + 1].
    const int count = std::min(channels / channelsPerBus, maximalBuses);
    // The bus arrays keep their pointers from block to block, so a missing host array has to write
    // nulls over the old ones.
    for (int bus = 0; bus < count; ++bus)
        for (int channel = 0; channel < channelsPerBus; ++channel)
            buses[bus * busStride + channel] = host != nullptr ? host[bus * channelsPerBus + channel] : nullptr;
}

void MAudioPluginVSTAdapter::PerformProcessing(float** inputs, float** outputs, std::int32_t frames, bool replacing)
{
    MGuard("MAudioPluginVSTAdapter::PerformProcessing", [&] {
        plugin->isOffline = isRenderingOffline();
        plugin.Deliver();
        PrepareTimeInfo();
        SpreadBuses(inputs, effect.numInputs, plugin->channelsPerBus, inputBuses);
        SpreadBuses(outputs, effect.numOutputs, plugin->channelsPerBus, outputBuses);
        plugin.ProcessAudio(inputBuses, outputBuses, frames, replacing);
        // Has to follow the audio, so that events generated by this block leave with it and their
        // offsets fit.
        SendMIDIEventsToHost();
        // These values go to the host as plain automation, without the begin and end that
        // SendAutomation puts around an edit.
        for (const MHostParameters::Change& change : plugin.parameters.TakeChangedValues())
            plugin.parameters.Announce(change.index, change.value, [&] { Automate(change.index, change.value); });
    });
}

const VstTimeInfo* MAudioPluginVSTAdapter::ReadSongPosition(std::int32_t filter)
{
    // Null when the plugin doesn't use the transport or the host has no time to give. The
    // transport is left as it was then.
    const VstTimeInfo* time = plugin->usesTransport ? getTimeInfo(filter) : nullptr;
    if (time != nullptr) {
        plugin.transport.SetPosition(time->ppqPos);
        plugin.transport.SetTempo(time->tempo);
        plugin.transport.SetTimeSignature(time->timeSigNumerator, time->timeSigDenominator);
        plugin.transport.SetBarStart(time->barStartPos);
    }
    return time;
}

void MAudioPluginVSTAdapter::PrepareTimeInfo()
{
    constexpr int filter = kVstTransportChanged | kVstTransportPlaying | kVstTransportCycleActive
        | kVstAutomationWriting | kVstAutomationReading | kVstPpqPosValid | kVstTempoValid | kVstBarsValid
        | kVstCyclePosValid | kVstTimeSigValid;
    if (const VstTimeInfo* time = ReadSongPosition(filter)) {
        plugin.transport.SetCycle(true, time->cycleStartPos, time->cycleEndPos);
        plugin.transport.SetPlaying((time->flags & kVstTransportPlaying) != 0);
    }
}

// --- MIDI

bool MAudioPluginVSTAdapter::processEvents(VstEvents& events)
{
    // Hosts send the events of a block before the block itself.
    MGuard("MAudioPluginVSTAdapter::processEvents", [&] {
        if (events.numEvents <= 0)
            return;
        plugin->isOffline = isRenderingOffline();
        // PrepareTimeInfo runs later, with the block itself. Without this reading, the transport
        // would still show the previous block while the messages are sent.
        ReadSongPosition(kVstPpqPosValid | kVstTempoValid | kVstBarsValid | kVstTimeSigValid);
        for (const VstEvent* event : events) {
            // The type tells what the record is, so it must be checked before the cast below.
            // Other kinds, such as system exclusive data, are skipped.
            if (event == nullptr || event->type != kVstMidiType)
                continue;
            const auto& [status, data1, data2, unused] = reinterpret_cast<const VstMidiEvent*>(event)->midiData;
            plugin.midi.Send(MHostMIDI::Message{ event->deltaFrames, { status, data1, data2 } });
        }
    });
    return true;
}

void MAudioPluginVSTAdapter::GenerateMIDIEvent(int sampleOffset, const MMIDIMessage& message)
{
    // Zeroes the fields that aren't set below, such as note length and detune.
    VstMidiEvent event{};
    event.type = kVstMidiType;
    event.byteSize = sizeof event;
    event.deltaFrames = sampleOffset;
    event.midiData[0] = message.status;
    event.midiData[1] = message.data1;
    event.midiData[2] = message.data2;
    generated.push_back(event);
}

void MAudioPluginVSTAdapter::SendMIDIEventsToHost()
{
    if (generated.empty())
        return;
    // The memory is counted in units of a pointer: those of the VstEvents structure first, then
    // one for each event, so 3 events take headSize + 3.
    constexpr std::size_t headSize = sizeof(VstEvents) / sizeof(std::intptr_t);
    generatedBlock.assign(headSize + generated.size(), 0);
    auto& block = *reinterpret_cast<VstEvents*>(generatedBlock.data());
    block.numEvents = static_cast<std::int32_t>(generated.size());
    // The host gets pointers into `generated`, which must therefore stay unchanged until the call
    // below returns.
    std::transform(generated.begin(), generated.end(), block.begin(),
        [](VstMidiEvent& event) { return reinterpret_cast<VstEvent*>(&event); });
    CallHost(audioMasterProcessEvents, 0, 0, &block);
    generated.clear();
}

// --- Parameters

void MAudioPluginVSTAdapter::setParameter(std::int32_t index, float value)
{
    plugin.parameters.Set(index, value);
}

float MAudioPluginVSTAdapter::getParameter(std::int32_t index)
{
    return static_cast<float>(plugin.parameters.Get(index));
}

// Makes a name fit by cutting its words, from the first one on, to three letters and then to one. Names differ in their
// numbers and in their last words, which stay.
static MString ShortenName(MString name)
{
    constexpr int longest = sizeof(ParameterText) - 1;
    // The second round starts at the first word again. Both stop as soon as the name fits.
    for (const int letters : { 3, 1 })
        for (int word = 0; name.Length() > longest;) {
            const int end = name.Find(u' ', word), next = end + 1;
            // A number at the end belongs to the word before it: in "Left Band 2", "Band" counts
            // as the last word and stays whole.
            const bool isLast = end < 0 || next == name.Length() || (IsDigit(name[next]) && name.Find(u' ', next) < 0);
            if (isLast)
                break;
            // Words that begin with a digit aren't cut. In "Frequency 12 Gain" the first word has
            // 9 letters, so 6 are spare and "Fre 12 Gain" remains. If that is still too long, the
            // second round makes it "F 12 Gain".
            const int spare = IsDigit(name[word]) ? 0 : std::max(0, end - word - letters);
            name.Delete(end - spare, spare);
            // The rest has moved left by `spare`, so the next word begins at 10 - 6 = 4 in that
            // example.
            word = next - spare;
        }
    return name;
}

void MAudioPluginVSTAdapter::getParameterName(std::int32_t index, ParameterText& text)
{
    MGuard("MAudioPluginVSTAdapter::getParameterName", [&] { Put(ShortenName(plugin->GetParameterID(index)), text); });
}

void MAudioPluginVSTAdapter::getParameterDisplay(std::int32_t index, ParameterText& text)
{
    MGuard("MAudioPluginVSTAdapter::getParameterDisplay", [&] { Put(plugin.parameters.GetText(index), text); });
}

void MAudioPluginVSTAdapter::getParameterLabel(std::int32_t index, ParameterText& text)
{
    MGuard("MAudioPluginVSTAdapter::getParameterLabel", [&] { Put(plugin->GetParameterUnitsName(index), text); });
}

void MAudioPluginVSTAdapter::SendAutomation(int index, double value)
{
    // `begin` and `perform` refer to local values and have to run within this call. `end` holds
    // copies, because an edit can stay open until EndGesture ends it.
    plugin.SendEdit(index, value,
        { .begin = [&] { CallHost(audioMasterBeginEdit, index, 0, nullptr, 0); },
            .perform = [&] { Automate(index, value); },
            .end = [this, index] { CallHost(audioMasterEndEdit, index, 0, nullptr, 0); } });
}

void MAudioPluginVSTAdapter::Automate(int index, double value)
{
    CallHost(audioMasterAutomate, index, 0, nullptr, static_cast<float>(value));
}

void MAudioPluginVSTAdapter::ReportLatency()
{
    const int latency = plugin->GetLatency();
    // Guarded by itself: building the text may fail, and that must not keep the latency from the
    // host.
    MGuard("MAudioPluginVSTAdapter::ReportLatency", [=] { traceHook("Latency: " + MString::FromInt64(latency)); });
    setInitialDelay(latency);
    // During a set-up the host is in the middle of a call such as resume, so it gets the new
    // number without being told to look again.
    if (!plugin.IsBeingSetUp())
        ioChanged();
}

bool MAudioPluginVSTAdapter::ChangeEditorSize(MSize size)
{
    // The host is asked to resize its window first, and ResizeHostFrames follows if it declines.
    // With a closed editor neither is tried.
    return plugin->editor.IsOpen() && (sizeWindow(size.width, size.height) || plugin.editor.ResizeHostFrames(size));
}

// --- What the plugin is

bool MAudioPluginVSTAdapter::getEffectName(FixedText<char, 32>& text)
{
    Put(plugin->productName, text);
    return true;
}

bool MAudioPluginVSTAdapter::getVendorString(FixedText<char, 64>& text)
{
    Put(plugin->makerName, text);
    return true;
}

bool MAudioPluginVSTAdapter::getProductString(FixedText<char, 64>& text)
{
    Put(plugin->productName, text);
    return true;
}

std::int32_t MAudioPluginVSTAdapter::canDo(std::string_view question)
{
    constexpr std::int32_t yes = 1, no = -1, unknown = 0;
    const auto isOneOf = [question](auto... texts) { return ((question == texts) || ...); };
    if (isOneOf("receiveVstEvents", "receiveVstEvent", "receiveVstMidiEvents", "receiveVstMidiEvent"))
        return plugin->receivesMIDI ? yes : no;
    if (isOneOf("sendVstEvents", "sendVstEvent", "sendVstMidiEvents", "sendVstMidiEvent"))
        return plugin->sendsMIDI ? yes : no;
    if (isOneOf("plugAsChannelInsert", "canMono", "plugAsSend", "receiveVstTimeInfo"))
        return yes;
    return isOneOf("bypass") ? no : unknown;
}

// --- Channels

static bool Describe(const MString& name, int channelsPerBus, VstPinProperties& pin)
{
    pin = {};
    Put(name, pin.label);
    pin.flags = kVstPinIsActive;
    // A single channel gets the active flag alone. Any bus wider than stereo gets the same
    // arrangement, whatever its width.
    if (channelsPerBus == 2) {
        pin.flags |= kVstPinIsStereo;
        pin.arrangementType = kSpeakerArrStereo;
    } else if (channelsPerBus > 2) {
        pin.flags |= kVstPinUseSpeaker;
        pin.arrangementType = kSpeakerArr80Music;
    }
    return true;
}

bool MAudioPluginVSTAdapter::getInputProperties(std::int32_t index, VstPinProperties& pin)
{
    return Describe(plugin->inputChannelNames[index], plugin->channelsPerBus, pin);
}

bool MAudioPluginVSTAdapter::getOutputProperties(std::int32_t index, VstPinProperties& pin)
{
    return Describe(plugin->outputChannelNames[index], plugin->channelsPerBus, pin);
}

bool MAudioPluginVSTAdapter::setSpeakerArrangement(
    const VstSpeakerArrangement* input, const VstSpeakerArrangement* output)
{
    constexpr int unknown = -1;
    // A missing arrangement sets no condition. The count is compared with the channels of all
    // buses of that direction together.
    const auto isPossible = [](const VstSpeakerArrangement* wanted, int channels) {
        return wanted == nullptr || (wanted->numChannels >= 0 && wanted->numChannels <= channels);
    };
    if (!isPossible(input, effect.numInputs) || !isPossible(output, effect.numOutputs))
        return false;
    const auto count = [&](const VstSpeakerArrangement* wanted) {
        // The host counts across the buses, the plugin within one. With two stereo input buses, a
        // wish for 4 inputs becomes min(4, 2) = 2, for the main input and the side chain alike.
        return wanted == nullptr ? unknown : std::min(wanted->numChannels, plugin->channelsPerBus);
    };
    return MGuard("MAudioPluginVSTAdapter::setSpeakerArrangement", false, [&] {
        plugin->SetChannelCounts({ .input = count(input), .sideChain = count(input), .output = count(output) });
        return true;
    });
}

// --- State

std::int32_t MAudioPluginVSTAdapter::getChunk(void** data, bool)
{
    return MGuard("MAudioPluginVSTAdapter::getChunk", 0, [&] {
        // Replaces the previous state, so a pointer from an earlier call is no longer valid. A
        // failure reports 0 bytes.
        chunk = plugin.SaveState();
        *data = const_cast<unsigned char*>(chunk.Bytes());
        return chunk.Size();
    });
}

// The flag for a single preset is ignored, here as in getChunk: the same state is exchanged either
// way.
bool MAudioPluginVSTAdapter::setChunk(const void* data, std::int32_t byteSize, bool)
{
    return MGuard("MAudioPluginVSTAdapter::setChunk", false, [&] {
        plugin.LoadState(MData::Refer(data, byteSize));
        return true;
    });
}

} // namespace Vst2
