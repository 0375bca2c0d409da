/*
 * Drives one VST 3 plugin through its function tables. The constructor initialises the component,
 * asks it for the other interfaces, and reads its MIDI mapping and its buses, which the later
 * methods rely on. Start stores the setup and switches the plugin on; for a block, Prepare then
 * fills members that a ProcessData record points to, and Process makes the timed call and turns
 * the plugin's notes back into MIDI bytes. Describe, Provoke and ProcessOddly test the plugin with
 * requests that a good one refuses or survives. Close hands everything back, and the destructor
 * calls it too.
 */
#include "tools/host/vst3/Vst3Plugin.h"

#include "tools/host/Stopwatch.h"
#include "tools/host/plugin/Guarded.h"
#include "tools/host/plugin/PluginText.h"
#include "tools/host/vst3/Stream.h"
#include "tools/host/vst3/Vst3Editor.h"

#include <algorithm>
#include <limits>

namespace host {

using namespace vst3;

// Numbers of the MIDI mapping beyond the 128 controllers.
constexpr int channelPressure = 128;
constexpr int pitchBend = 129;
// Also the row length of the mapping table: controller 7 on channel 2 lies at 2 * 130 + 7 = 267.
constexpr int midiNumbers = 130;
// Marks a number without a parameter in the table; AddMidi drops a message that finds it there.
constexpr std::uint32_t unassigned = std::numeric_limits<std::uint32_t>::max();

// Throws if the component refuses to start or lacks the processor or controller interface. The
// MIDI mapping is optional, and its reference stays empty without one.
Vst3Plugin::Vst3Plugin(const Factory& maker)
    : factory(maker)
    , component(factory.CreateComponent())
{
    if (component.Call(&ComponentTable::initialize, application.Address()) != resultOk)
        throw std::runtime_error("The VST 3 plugin refuses to be initialised.");
    controller = component.Ask<ControllerTable>();
    processor = component.Ask<ProcessorTable>();
    if (!controller || !processor)
        throw std::runtime_error(
            "The VST 3 plugin has no processor and controller in one object, which this host needs.");
    // From here on the plugin can call the handler, so Close takes it back before it terminates
    // the component.
    controller.Call(&ControllerTable::setComponentHandler, handler.Address());
    midiMapping = component.Ask<MidiMappingTable>();
    // Runs without a mapping too, because AddMidi indexes the table without checking its size.
    ReadMidiMapping();
    ReadBuses();
}

// A caller may have closed the plugin before; Close then finds no component and returns at once.
Vst3Plugin::~Vst3Plugin()
{
    Close();
}

// Undoes the constructor in reverse and returns a sum of reference counts, with which a caller can
// look for references left behind. The early return relies on Release leaving the component's
// reference empty.
int Vst3Plugin::Close()
{
    if (!component)
        return 0;
    controller.Call(&ControllerTable::setComponentHandler, nullptr);
    // Comes before the releases, while the interfaces are still held.
    component.Call(&ComponentTable::terminate);
    midiMapping.Release();
    processor.Release();
    controller.Release();
    return component.Release() + application.References() + handler.References();
}

// Asks the plugin afresh instead of reading the members, so the answer fits the arrangement of the
// moment. A count of zero gives an empty list, and a counted bus without a description is an
// error.
std::vector<Vst3Plugin::Bus> Vst3Plugin::GetBuses(Media media, Direction direction) const
{
    std::vector<Bus> buses;
    const std::int32_t count = component.Call(&ComponentTable::getBusCount, media, direction);
    for (std::int32_t i = 0; i < count; ++i) {
        Guarded<BusInfo> info;
        if (component.Call(&ComponentTable::getBusInfo, media, direction, i, info.Address()) != resultOk)
            throw std::runtime_error("The VST 3 plugin counts a bus that it doesn't describe.");
        const BusInfo& bus = info.Checked("a bus record");
        // Type 0 is a main bus, and the lowest flag bit says that it wants to be active: type 1
        // with flags 1 gives an auxiliary bus that wants to be active.
        buses.push_back({ ToText(bus.name), bus.channels, bus.type == 0, (bus.flags & 1) != 0 });
    }
    return buses;
}

// Must follow a change of arrangement, because GetLayout, Start and Prepare work from these two
// lists. Event buses aren't kept; Start asks for them itself.
void Vst3Plugin::ReadBuses()
{
    inputBuses = GetBuses(audio, input);
    outputBuses = GetBuses(audio, output);
}

void Vst3Plugin::ReadMidiMapping()
{
    midiParameters.assign(16 * midiNumbers, unassigned);
    // One index runs over 16 * 130 = 2080 entries: 397 is channel 3, number 7. Without a mapping
    // the loop ends at once and the entries stay unassigned.
    for (int i = 0; midiMapping && i < 16 * midiNumbers; ++i) {
        // Set anew in each round, and stored only on success, so an id written by a refusing call
        // is not kept.
        std::uint32_t id = unassigned;
        const auto channel = static_cast<std::int16_t>(i / midiNumbers);
        const auto number = static_cast<std::int16_t>(i % midiNumbers);
        if (midiMapping.Call(&MidiMappingTable::getMidiControllerAssignment, 0, channel, number, &id) == resultOk)
            midiParameters[i] = id;
    }
}

// Lists the buses before TryBuses rearranges them. Throws if the plugin claims an interface that
// it can't have or accepts a second initialisation, so facts come back only from a plugin that
// passes.
std::vector<Plugin::Fact> Vst3Plugin::Describe()
{
    std::vector<Fact> facts = factory.Describe();
    const auto describe = [&](const char* title, Media media, Direction direction) {
        std::string text;
        // Joins the buses with semicolons: a stereo main bus named Out reads "Out (2 channels,
        // main, active)".
        for (const Bus& bus : GetBuses(media, direction))
            text += (text.empty() ? "" : "; ") + bus.name + " (" + std::to_string(bus.channels) + " channels, "
                + (bus.main ? "main, " : "auxiliary, ") + (bus.wantsToBeActive ? "active)" : "inactive)");
        facts.emplace_back(title, text.empty() ? "none" : text);
    };
    describe("Audio in", audio, input);
    describe("Audio out", audio, output);
    describe("Events in", events, input);
    describe("Events out", events, output);
    TryBuses(facts);
    facts.emplace_back("Parameters", std::to_string(CountParameters()));
    facts.emplace_back("Latency", std::to_string(GetLatency()) + " samples");
    facts.emplace_back("Tail", std::to_string(processor.Call(&ProcessorTable::getTailSamples)) + " samples");

    for (const LaterInterface& later : laterInterfaces) {
        // Starts as a pointer that isn't null, so that a plugin which refuses but leaves the
        // answer untouched is caught as well.
        void* answer = this;
        if (component.Call(&ComponentTable::queryInterface, later.id.data(), &answer) != noInterface || answer)
            throw std::runtime_error(
                "The VST 3 plugin doesn't refuse " + std::string(later.name) + ", which it can't have.");
    }
    RefuseSecondInitialisation();
    return facts;
}

// Tries it with the host's application and then with no context, and throws if either succeeds.
// The cast gives both list elements one type, without which the loop's list could not be deduced.
// Describe and Provoke both use it.
void Vst3Plugin::RefuseSecondInitialisation()
{
    // Some hosts initialise the controller of a combined object once more.
    for (void* context : { application.Address(), static_cast<void*>(nullptr) })
        if (controller.Call(&ControllerTable::initialize, context) == resultOk)
            throw std::runtime_error("The VST 3 plugin lets itself be initialised twice.");
}

// Asks for the buses that hosts make of mono, stereo and surround tracks.
void Vst3Plugin::TryBuses(std::vector<Fact>& facts)
{
    using Masks = std::vector<std::uint64_t>;
    // The masks start at 0, so a bus that the plugin doesn't report reads as having no channels.
    const auto read = [&](Direction direction, std::size_t count) {
        Masks masks(count);
        for (std::size_t i = 0; i < count; ++i)
            processor.Call(
                &ProcessorTable::getBusArrangement, direction, static_cast<std::int32_t>(i), masks.data() + i);
        return masks;
    };
    const auto set = [&](const Masks& in, const Masks& out) {
        return processor.Call(&ProcessorTable::setBusArrangements, in.data(), static_cast<std::int32_t>(in.size()),
            out.data(), static_cast<std::int32_t>(out.size()));
    };
    // A mask has one bit for each channel: 3 has two and 0x3F has six. Mono is a bit of its own
    // and not one of the stereo pair.
    constexpr std::uint64_t none = 0, mono = 1 << 19, stereo = 3, surround = 0x3F;
    struct Case {
        const char* title;
        std::uint64_t main, sideChain, out;
    };
    // Kept so that the old arrangement can be requested again after each case. The sizes also fix
    // how many buses each case asks for.
    const Masks oldInputs = read(input, inputBuses.size()), oldOutputs = read(output, outputBuses.size());
    for (const Case& wanted : {
             Case{ "Mono", mono, mono, mono },
             Case{ "Mono>stereo", mono, mono, stereo },
             Case{ "Mono side", stereo, mono, stereo },
             Case{ "Stereo side", mono, stereo, mono },
             Case{ "No side", stereo, none, stereo },
             Case{ "5.1 surround", surround, surround, surround },
         }) {
        // Fills all inputs with the side chain's mask and then overwrites the first with the main
        // one. With two inputs, "Mono side" asks for 3 and 1 << 19.
        Masks inputs(oldInputs.size(), wanted.sideChain), outputs(oldOutputs.size(), wanted.out);
        // A plugin without audio inputs has no first bus to overwrite.
        if (!inputs.empty())
            inputs[0] = wanted.main;
        const bool isAccepted = set(inputs, outputs) == resultOk;
        // Compares only after an acceptance, since a plugin that refuses may keep its own
        // arrangement.
        if (isAccepted && (read(input, inputs.size()) != inputs || read(output, outputs.size()) != outputs))
            throw std::runtime_error("The VST 3 plugin accepts buses and sets others.");
        // Read after a refusal too, so that the text shows how many channels the first output has
        // then.
        ReadBuses();
        std::string text = isAccepted ? "accepted" : "refused";
        if (!outputBuses.empty())
            text += ", then " + std::to_string(outputBuses.front().channels) + " channels out";
        facts.emplace_back(wanted.title, text);
        set(oldInputs, oldOutputs);
    }
    // The lists still describe the last case tried, so they are read once more after the old masks
    // were requested.
    ReadBuses();
}

// Adds up the channels from the last reading of the buses: inputs of 2 main and 1 auxiliary
// channels with an output of 2 give input 2, side chain 1 and output 2.
Layout Vst3Plugin::GetLayout()
{
    Layout layout;
    for (const Bus& bus : inputBuses)
        (bus.main ? layout.input : layout.sideChain) += bus.channels;
    for (const Bus& bus : outputBuses)
        layout.output += bus.channels;
    return layout;
}

int Vst3Plugin::CountParameters()
{
    return controller.Call(&ControllerTable::getParameterCount);
}

// Puts the record, the current value and its text together. A missing record is an error, but a
// missing text just stays empty.
Parameter Vst3Plugin::GetParameter(int index)
{
    Guarded<ParameterInfo> guarded;
    if (controller.Call(&ControllerTable::getParameterInfo, index, guarded.Address()) != resultOk)
        throw std::runtime_error("The VST 3 plugin doesn't describe its parameter " + std::to_string(index) + ".");
    const ParameterInfo& info = guarded.Checked("a parameter record");
    Parameter parameter;
    parameter.id = info.id;
    parameter.name = ToText(info.title);
    parameter.unit = ToText(info.units);
    parameter.steps = info.stepCount;
    parameter.initial = info.initial;
    parameter.automatable = (info.flags & canAutomate) != 0;
    // Asked for separately, because the record holds the initial value and not the current one.
    parameter.value = GetValue(info.id);
    Guarded<Text128> text;
    // Address points to the whole array; dereferenced, it decays to the character pointer that the
    // call takes.
    char16_t* units = *text.Address();
    if (controller.Call(&ControllerTable::getParamStringByValue, info.id, parameter.value, units) == resultOk)
        parameter.text = ToText(text.Checked("a value text"));
    return parameter;
}

// Takes a parameter's id, not its index. The value is normalised to the range from 0 to 1, not in
// the parameter's own unit.
double Vst3Plugin::GetValue(std::uint32_t id)
{
    return controller.Call(&ControllerTable::getParamNormalized, id);
}

// The order matters: buses and setup must be settled before the component becomes active, and
// processing starts last. A refused step throws and leaves the later ones undone.
void Vst3Plugin::Start(const Setup& newSetup)
{
    // Stored first, because the activation below reads the side chain choice from it and
    // FillContext later reads the rate.
    setup = newSetup;
    const auto activate = [&](Media media, Direction direction, const std::vector<Bus>& buses) {
        for (std::size_t i = 0; i < buses.size(); ++i) {
            // Main buses go on in either case, the others only with a side chain. The off is sent
            // as well, so that a bus left on by an earlier Start is switched off.
            const std::uint8_t on = buses[i].main || setup.sideChain;
            component.Call(&ComponentTable::activateBus, media, direction, static_cast<std::int32_t>(i), on);
        }
    };
    activate(audio, input, inputBuses);
    activate(audio, output, outputBuses);
    activate(events, input, GetBuses(events, input));
    activate(events, output, GetBuses(events, output));

    if (processor.Call(&ProcessorTable::canProcessSampleSize, 0) != resultOk)
        throw std::runtime_error("The VST 3 plugin doesn't process 32-bit samples.");
    // Sets the upper limit for the frames of later blocks, so a block must not be longer than
    // largestBlock.
    const ProcessSetup processSetup{ 0, 0, setup.largestBlock, setup.rate };
    if (processor.Call(&ProcessorTable::setupProcessing, &processSetup) != resultOk)
        throw std::runtime_error("The VST 3 plugin refuses the sample rate or block size.");
    if (component.Call(&ComponentTable::setActive, std::uint8_t{ 1 }) != resultOk)
        throw std::runtime_error("The VST 3 plugin refuses to be switched on.");
    // The answer is ignored here, unlike those of the steps before.
    processor.Call(&ProcessorTable::setProcessing, std::uint8_t{ 1 });
}

// Reverses the last two steps of Start: processing ends before the component becomes inactive. The
// buses keep their activation.
void Vst3Plugin::Stop()
{
    processor.Call(&ProcessorTable::setProcessing, std::uint8_t{ 0 });
    component.Call(&ComponentTable::setActive, std::uint8_t{ 0 });
}

int Vst3Plugin::GetLatency()
{
    return static_cast<int>(processor.Call(&ProcessorTable::getLatencySamples));
}

void Vst3Plugin::FillContext(const Transport& transport)
{
    context = {};
    // The flags tell the plugin which fields it may rely on, so a field added below may need its
    // flag here.
    context.state = quartersValid | barStartValid | tempoValid | signatureValid | continuousPositionValid
        | (transport.playing ? vst3::playing : std::uint32_t{ 0 });
    context.sampleRate = setup.rate;
    // The host has one position, so both counts of samples are the same.
    context.samplePosition = context.continuousPosition = transport.samples;
    context.quarters = transport.quarters;
    context.barStart = transport.BarStart();
    context.tempo = transport.tempo;
    // The time signature is fixed at 4/4, whatever the transport holds.
    context.numerator = context.denominator = 4;
}

// Notes and key pressure become events. Controllers, channel pressure and pitch bend have no input
// event in VST 3, so they become changes of the parameter that the mapping table names, or are
// dropped if it names none.
void Vst3Plugin::AddMidi(const MidiMessage& message)
{
    const auto [status, first, second] = message.bytes;
    const auto offset = static_cast<std::int32_t>(message.offset);
    // The low half of the status is the channel and the high half the kind: 0x93 is a note-on for
    // channel 3, counted from 0.
    const auto channel = static_cast<std::int16_t>(status & 15);
    Event event{};
    event.offset = offset;
    event.flags = 1;
    const float strength = static_cast<float>(second) / 127.0f;
    const auto change = [&](int number, double value) {
        if (const std::uint32_t id = midiParameters[channel * midiNumbers + number]; id != unassigned)
            changesIn.Add(id, offset, value);
    };
    switch (status >> 4) {
    case 0x8:
        event.type = EventType::noteOff;
        event.noteOff = { channel, first, strength, -1, 0 };
        break;
    case 0x9:
        // In MIDI a note-on with velocity 0 means a note-off, so both the type and the union's
        // member have to change.
        event.type = second ? EventType::noteOn : EventType::noteOff;
        if (second)
            event.noteOn = { channel, first, 0, strength, 0, -1 };
        else
            event.noteOff = { channel, first, 0, -1, 0 };
        break;
    case 0xA:
        event.type = EventType::keyPressure;
        event.keyPressure = { channel, first, strength, -1 };
        break;
    case 0xB:
        // The mask keeps the number below 128, where channelPressure begins. Returning here skips
        // the event at the end.
        return change(first & 127, second / 127.0);
    case 0xD:
        // This message has a single data byte, so the value is in the first and not the second.
        return change(channelPressure, first / 127.0);
    case 0xE:
        // The two bytes make 14 bits, the low seven first: 0 and 64 give 8192 / 16383, just over a
        // half, and 127 and 127 give exactly 1.
        return change(pitchBend, (first + 128 * second) / 16383.0);
    default:
        return; // the format has no other messages
    }
    eventsIn.events.push_back(event);
}

// Returns a record of pointers into this object's members and the block's channel lists. It holds
// until the next Prepare, and the block must outlive its use.
ProcessData Vst3Plugin::Prepare(Block& block)
{
    const auto connect = [](const std::vector<Bus>& buses, std::vector<BusBuffers>& result, std::vector<float*>& main,
                             std::vector<float*>& auxiliary) {
        result.clear();
        std::size_t usedMain = 0, usedAuxiliary = 0;
        for (const Bus& bus : buses) {
            std::vector<float*>& channels = bus.main ? main : auxiliary;
            std::size_t& used = bus.main ? usedMain : usedAuxiliary;
            // A bus is connected whole or not at all. With inputs of 2 main and 1 auxiliary
            // channels and an empty side chain list, the second bus gets 0 channels and no memory
            // but keeps its place in the list.
            const bool connected = used + bus.channels <= channels.size();
            result.push_back({ connected ? bus.channels : 0, 0, connected ? channels.data() + used : nullptr });
            used += bus.channels;
        }
    };
    connect(inputBuses, inputs, block.input, block.sideChain);
    connect(outputBuses, outputs, block.output, block.output);

    FillContext(block.transport);
    changesIn.Clear();
    // The output lists are emptied too, or Process would report notes of an earlier block again.
    changesOut.Clear();
    eventsIn.events.clear();
    eventsOut.events.clear();
    for (const ParameterChange& change : block.changes)
        changesIn.Add(change.id, change.offset, change.value);
    for (const MidiMessage& message : block.midi)
        AddMidi(message);

    // Zeroed first, so that fields not set below reach the plugin as 0.
    ProcessData data{};
    data.frames = block.frames;
    data.inputCount = static_cast<std::int32_t>(inputs.size());
    data.outputCount = static_cast<std::int32_t>(outputs.size());
    // Taken after connect has filled the vectors, since growing them can move their memory.
    data.inputs = inputs.data();
    data.outputs = outputs.data();
    data.inputChanges = changesIn.Address();
    data.outputChanges = changesOut.Address();
    data.inputEvents = eventsIn.Address();
    data.outputEvents = eventsOut.Address();
    data.context = &context;
    return data;
}

// Measures the plugin's call alone: the watch starts after Prepare and is read before the notes
// are converted. The time is stored even for a block that the plugin refuses.
void Vst3Plugin::Process(Block& block)
{
    ProcessData data = Prepare(block);
    const Stopwatch watch;
    const Result result = processor.Call(&ProcessorTable::process, &data);
    block.seconds = watch.Seconds();
    if (result != resultOk)
        throw std::runtime_error("The VST 3 plugin refuses a block.");

    // Replaces the notes of the previous block. Events other than note-on and note-off are left
    // out.
    block.midiFromPlugin.clear();
    for (const Event& event : eventsOut.events) {
        // Adding a half rounds to the nearest step: 0.5 gives 63.5 + 0.5 = 64.
        const auto byte = [](float strength) { return static_cast<std::uint8_t>(strength * 127.0f + 0.5f); };
        if (event.type == EventType::noteOn)
            block.midiFromPlugin.push_back({ event.offset,
                { static_cast<std::uint8_t>(0x90 | event.noteOn.channel), static_cast<std::uint8_t>(event.noteOn.pitch),
                    byte(event.noteOn.velocity) } });
        else if (event.type == EventType::noteOff)
            block.midiFromPlugin.push_back({ event.offset,
                { static_cast<std::uint8_t>(0x80 | event.noteOff.channel),
                    static_cast<std::uint8_t>(event.noteOff.pitch), byte(event.noteOff.velocity) } });
    }
}

// Hands over changes without sound, in a process call with no frames, buses or events. The
// controller gets the values as well, since GetValue reads from it. A local list leaves the one
// for blocks alone.
void Vst3Plugin::Flush(std::span<const ParameterChange> changes)
{
    ParameterChanges flushed;
    for (const ParameterChange& change : changes) {
        flushed.Add(change.id, 0, change.value);
        controller.Call(&ControllerTable::setParamNormalized, change.id, change.value);
    }
    ProcessData data{};
    data.inputChanges = flushed.Address();
    processor.Call(&ProcessorTable::process, &data);
}

// A refusal gives a default state and no exception.
Plugin::State Vst3Plugin::SaveState()
{
    Stream stream;
    const Result result = component.Call(&ComponentTable::getState, stream.Address());
    return result == resultOk ? stream.TakeBytes() : State();
}

// The controller gets the component's state too, so that both sides agree. The result is the
// component's answer; the controller's is not looked at.
bool Vst3Plugin::LoadState(const State& state)
{
    Stream stream(state);
    const Result result = component.Call(&ComponentTable::setState, stream.Address());
    // The component has read the stream, so without this the controller would start where that
    // reading ended.
    stream.Rewind();
    controller.Call(&ControllerTable::setComponentState, stream.Address());
    return result == resultOk;
}

// Returns null for a plugin without a view; otherwise the editor takes over the view.
std::unique_ptr<Editor> Vst3Plugin::CreateEditor()
{
    Reference<ViewTable> view(controller.Call(&ControllerTable::createView, "editor"));
    return view ? std::make_unique<Vst3Editor>(std::move(view)) : nullptr;
}

// Makes one random choice of bad requests. Refusals are fine and go unread; what counts is that
// the plugin survives and keeps to the memory it was given.
void Vst3Plugin::Provoke(std::mt19937& random)
{
    constexpr int largest = std::numeric_limits<std::int32_t>::max();
    // Includes the first index past the last parameter and both ends of the 32-bit range. The
    // smallest is written as a difference because its positive counterpart doesn't fit into an
    // int.
    const int indices[]{ -1, 4711, CountParameters(), largest, -largest - 1 };
    const int index = indices[random() % std::size(indices)];
    // Negative indices wrap to large ids: -1 becomes 4294967295.
    const auto id = static_cast<std::uint32_t>(index);
    Guarded<ParameterInfo> memory;
    switch (random() % 8) {
    case 0:
        controller.Call(&ControllerTable::getParameterInfo, index, memory.Address());
        break;
    case 1: {
        Guarded<Text128> text;
        char16_t* units = *text.Address();
        // Far outside the normalised range, so its text can get long, yet it must fit into the 128
        // characters.
        controller.Call(&ControllerTable::getParamStringByValue, id, 1e30, units);
        text.Checked("a value text");
        break;
    }
    case 2:
        controller.Call(&ControllerTable::setParamNormalized, id, -3.0);
        controller.Call(&ControllerTable::getParamNormalized, id);
        break;
    case 3: {
        Guarded<BusInfo> bus;
        // Uses the odd number for media and direction as well; the next call has a valid pair and
        // an odd index alone.
        component.Call(&ComponentTable::getBusInfo, index, index, index, bus.Address());
        component.Call(&ComponentTable::getBusInfo, audio, input, index, bus.Address());
        component.Call(&ComponentTable::activateBus, audio, output, index, std::uint8_t{ 1 });
        component.Call(&ComponentTable::getBusCount, index, index);
        bus.Checked("a bus record");
        break;
    }
    case 4: {
        std::uint64_t mask = 0;
        processor.Call(&ProcessorTable::getBusArrangement, index, index, &mask);
        processor.Call(&ProcessorTable::setBusArrangements, nullptr, -1, nullptr, -1);
        break;
    }
    case 5:
        LoadNoise(random);
        break;
    case 6:
        if (midiMapping) {
            std::uint32_t parameter = 0;
            midiMapping.Call(&MidiMappingTable::getMidiControllerAssignment, index, std::int16_t{ 99 },
                std::int16_t{ -1 }, &parameter);
        }
        break;
    default:
        RefuseSecondInitialisation();
        break;
    }
    memory.Checked("a parameter record");
}

// Starts from a proper record and spoils one aspect of it. The plugin may refuse or process the
// block, so the result is ignored, and its notes aren't passed on.
void Vst3Plugin::ProcessOddly(Block& block, std::mt19937& random)
{
    ProcessData data = Prepare(block);
    // All 40 channels share the first output's memory, or have none if there is no output.
    std::vector<float*> many(40, block.output.empty() ? nullptr : block.output.front());
    std::vector<BusBuffers> wide(20, BusBuffers{ static_cast<std::int32_t>(many.size()), 0, many.data() });
    switch (random() % 5) {
    case 0: // buses and channels beyond those that the plugin has
        // Inputs and outputs are the same 20 buses, so the plugin also has to work in place.
        data.inputs = data.outputs = wide.data();
        data.inputCount = data.outputCount = static_cast<std::int32_t>(wide.size());
        break;
    case 1: // inactive last buses left out
        data.inputCount = std::min(data.inputCount, 1);
        break;
    case 2: // buses without memory
        // The record points to this member, so the change reaches the plugin while the bus count
        // stays as it was.
        for (BusBuffers& bus : inputs)
            bus = { 0, 0, nullptr };
        break;
    case 3: // the usual way to flush, but with the buses left in place
        data.frames = 0;
        break;
    default: // nothing but sound
        data.inputChanges = data.outputChanges = data.inputEvents = data.outputEvents = nullptr;
        data.context = nullptr;
        break;
    }
    processor.Call(&ProcessorTable::process, &data);
}

} // namespace host
