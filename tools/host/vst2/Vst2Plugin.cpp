#include "tools/host/vst2/Vst2Plugin.h"

#include "tools/host/Stopwatch.h"
#include "tools/host/plugin/Guarded.h"
#include "tools/host/plugin/PluginText.h"
#include "tools/host/vst2/Vst2Editor.h"

#include <algorithm>
#include <cstring>
#include <iomanip>
#include <limits>
#include <sstream>

namespace host {

using vst2::Ask;
using vst2::HostAsk;

// The instance whose entry call runs on this thread: until that returns, its record can't lead back to the host.
static thread_local Vst2Plugin* beingMade = nullptr;

// The block whose audio call runs on this thread: only there a plugin may send events.
static thread_local Block* beingProcessed = nullptr;

Vst2Plugin::Vst2Plugin(vst2::Entry entry, int hostVersion)
    : version(hostVersion)
{
    beingMade = this;
    effect = entry(Answer);
    beingMade = nullptr;
    if (!effect)
        throw std::runtime_error("The library refuses a host of VST version " + std::to_string(version) + ".");
    if (effect->magic != vst2::effectMagic)
        throw std::runtime_error("The library's VST 2 entry returns something that is no plugin.");
    if (!effect->dispatcher || !effect->process || !effect->setParameter || !effect->getParameter
        || !effect->processReplacing)
        throw std::runtime_error("The VST 2 plugin lacks a function that hosts call.");

    const auto link = reinterpret_cast<std::intptr_t>(this);
    if (linked && effect->forHost[0] != link)
        throw std::runtime_error("The VST 2 plugin overwrites the host's own field in its record.");
    effect->forHost[0] = link;
    Call(Ask::open);
    if (!effect->uniqueId)
        throw std::runtime_error("The VST 2 plugin has no identifier.");
    for (int i = 0; i < effect->numInputs; ++i)
        Call(Ask::connectInput, i, 1);
    for (int i = 0; i < effect->numOutputs; ++i)
        Call(Ask::connectOutput, i, 1);
}

Vst2Plugin::~Vst2Plugin()
{
    Close();
}

int Vst2Plugin::Close()
{
    if (effect)
        Call(Ask::close);
    effect = nullptr;
    return 0;
}

std::intptr_t Vst2Plugin::Call(Ask opcode, std::int32_t index, std::intptr_t value, void* data, float option)
{
    return effect->dispatcher(effect, static_cast<std::int32_t>(opcode), index, value, data, option);
}

std::string Vst2Plugin::AskText(Ask opcode, std::int32_t index, int size, const char* what)
{
    Guarded<char[256]> buffer;
    Call(opcode, index, 0, buffer.Address());
    const std::string text = ToText(buffer.Checked(what));
    if (static_cast<int>(text.size()) >= size)
        throw std::runtime_error("The VST 2 plugin's " + std::string(what) + " \"" + text + "\" is longer than the "
            + std::to_string(size - 1) + " characters that hosts have room for.");
    return text;
}

std::vector<Plugin::Fact> Vst2Plugin::Describe()
{
    std::ostringstream id, flags;
    for (int shift = 24; shift >= 0; shift -= 8)
        id << static_cast<char>(effect->uniqueId >> shift);
    id << " (0x" << std::hex << std::uppercase << effect->uniqueId << ")";
    flags << effect->flags;
    const std::pair<int, const char*> names[]{ { vst2::hasEditor, "editor" }, { vst2::canReplace, "replacing" },
        { vst2::hasChunks, "chunks" }, { vst2::isInstrument, "instrument" },
        { vst2::silentWhenStopped, "silent in stop" }, { vst2::canReplaceDouble, "64-bit" } };
    for (const auto& [flag, name] : names)
        if (effect->flags & flag)
            flags << ", " << name;

    std::vector<Fact> facts{
        { "Name", AskText(Ask::getEffectName, 0, 32, "name") },
        { "Maker", AskText(Ask::getVendorText, 0, 64, "maker") },
        { "Product", AskText(Ask::getProductText, 0, 64, "product") },
        { "Id", id.str() },
        { "Version", std::to_string(effect->version) + ", VST " + std::to_string(Call(Ask::getVersion)) },
        { "Category", std::to_string(Call(Ask::getCategory)) },
        { "Flags", flags.str() },
        { "Programs", std::to_string(effect->numPrograms) },
        { "Parameters", std::to_string(effect->numParams) },
        { "Latency", std::to_string(effect->initialDelay) + " samples" },
        { "Tail", std::to_string(Call(Ask::getTailSize)) + " samples" },
    };

    const auto describePins = [&](Ask opcode, int count) {
        std::string text = std::to_string(count);
        for (int i = 0; i < count; ++i) {
            Guarded<vst2::PinProperties> pin;
            if (Call(opcode, i, 0, pin.Address()))
                text += (i ? ", " : ": ") + ToText(pin.Checked("a pin").label);
        }
        return text;
    };
    facts.emplace_back("Inputs", describePins(Ask::getInputProperties, effect->numInputs));
    facts.emplace_back("Outputs", describePins(Ask::getOutputProperties, effect->numOutputs));

    vst2::SpeakerArrangement surround{ 15, 6, {} };
    const bool taken = Call(Ask::setSpeakerArrangement, 0, reinterpret_cast<std::intptr_t>(&surround), &surround) != 0;
    vst2::SpeakerArrangement stereo{ 1, 2, {} };
    Call(Ask::setSpeakerArrangement, 0, reinterpret_cast<std::intptr_t>(&stereo), &stereo);
    facts.emplace_back("5.1 surround", taken ? "accepted" : "refused");

    std::string abilities;
    for (std::string question :
        std::initializer_list<std::string>{ "receiveVstEvents", "receiveVstMidiEvent", "sendVstEvents",
            "sendVstMidiEvent", "receiveVstTimeInfo", "bypass", "plugAsChannelInsert", "plugAsSend" }) {
        const auto answer = static_cast<std::int32_t>(Call(Ask::canDo, 0, 0, question.data()));
        if (answer)
            abilities += (abilities.empty() ? "" : ", ") + question + (answer > 0 ? " yes" : " no");
    }
    facts.emplace_back("Says it can", abilities);
    return facts;
}

Layout Vst2Plugin::GetLayout()
{
    // The format doesn't tell a side chain from a main input; hosts take the inputs beyond the outputs for one.
    const int sideChain = effect->numOutputs > 0 ? std::max(0, effect->numInputs - effect->numOutputs) : 0;
    return { effect->numInputs - sideChain, sideChain, effect->numOutputs };
}

Parameter Vst2Plugin::GetParameter(int index)
{
    // Formally there is room for 8 bytes; in practice every host gives at least 25, and plugins count on that.
    constexpr int room = 25;
    Parameter parameter;
    parameter.id = static_cast<std::uint32_t>(index);
    parameter.name = AskText(Ask::getParameterName, index, room, "parameter name");
    parameter.text = AskText(Ask::getParameterDisplay, index, room, "parameter value");
    parameter.unit = AskText(Ask::getParameterLabel, index, room, "parameter unit");
    parameter.value = parameter.initial = effect->getParameter(effect, index);
    parameter.automatable = Call(Ask::canBeAutomated, index) == 1;
    return parameter;
}

double Vst2Plugin::GetValue(std::uint32_t id)
{
    return effect->getParameter(effect, static_cast<std::int32_t>(id));
}

void Vst2Plugin::Start(const Setup& newSetup)
{
    setup = newSetup;
    silence.assign(setup.largestBlock, 0.0f);
    SetTime({});
    Call(Ask::setPrecision);
    Call(Ask::setSampleRate, 0, 0, nullptr, static_cast<float>(setup.rate));
    Call(Ask::setBlockSize, 0, setup.largestBlock);
    Call(Ask::switchOn, 0, 1);
    Call(Ask::startProcess);
}

void Vst2Plugin::Stop()
{
    Call(Ask::stopProcess);
    Call(Ask::switchOn, 0, 0);
}

void Vst2Plugin::SetTime(const Transport& transport)
{
    time.samplePosition = static_cast<double>(transport.samples);
    time.sampleRate = setup.rate;
    time.quarters = transport.quarters;
    time.tempo = transport.tempo;
    time.barStart = transport.BarStart();
    time.numerator = time.denominator = 4;
    time.flags = vst2::quartersValid | vst2::tempoValid | vst2::barStartValid | vst2::signatureValid
        | (transport.playing ? vst2::playing : 0);
}

void Vst2Plugin::SendMidi(const std::vector<MidiMessage>& messages)
{
    events.clear();
    for (const MidiMessage& message : messages) {
        vst2::MidiEvent event{};
        event.type = vst2::midiEventType;
        event.byteSize = sizeof(event);
        event.offset = static_cast<std::int32_t>(message.offset);
        std::copy(message.bytes.begin(), message.bytes.end(), event.bytes);
        events.push_back(event);
    }
    eventMemory.assign(sizeof(vst2::Events) / sizeof(std::intptr_t) + events.size(), 0);
    auto* block = reinterpret_cast<vst2::Events*>(eventMemory.data());
    block->count = static_cast<std::int32_t>(events.size());
    for (std::size_t i = 0; i < events.size(); ++i)
        block->List()[i] = &events[i];
    Call(Ask::processEvents, 0, 0, block);
}

void Vst2Plugin::Process(Block& block)
{
    SetTime(block.transport);
    inputs.assign(block.input.begin(), block.input.end());
    inputs.insert(inputs.end(), block.sideChain.begin(), block.sideChain.end());
    inputs.resize(std::max<std::size_t>(inputs.size(), effect->numInputs), silence.data());
    block.midiFromPlugin.clear();
    beingProcessed = &block;

    const Stopwatch watch;
    if (!block.midi.empty())
        SendMidi(block.midi);
    for (const ParameterChange& change : block.changes)
        effect->setParameter(effect, static_cast<std::int32_t>(change.id), static_cast<float>(change.value));
    effect->processReplacing(effect, inputs.data(), block.output.data(), block.frames);
    block.seconds = watch.Seconds();
    beingProcessed = nullptr;
}

void Vst2Plugin::Flush(std::span<const ParameterChange> changes)
{
    for (const ParameterChange& change : changes)
        effect->setParameter(effect, static_cast<std::int32_t>(change.id), static_cast<float>(change.value));
}

Plugin::State Vst2Plugin::SaveState()
{
    void* bytes = nullptr;
    const std::intptr_t size = Call(Ask::getChunk, 0, 0, &bytes);
    if (size <= 0 || !bytes)
        return {};
    const auto* first = static_cast<const unsigned char*>(bytes);
    return { first, first + size };
}

bool Vst2Plugin::LoadState(const State& state)
{
    // A copy that ends with this call, as a host's bytes do: a plugin that keeps the pointer is found out.
    State bytes = state;
    return Call(Ask::setChunk, 0, static_cast<std::intptr_t>(bytes.size()), bytes.data()) == 1;
}

std::unique_ptr<Editor> Vst2Plugin::CreateEditor()
{
    return effect->flags & vst2::hasEditor ? std::make_unique<Vst2Editor>(*this) : nullptr;
}

void Vst2Plugin::Provoke(std::mt19937& random)
{
    constexpr int largest = std::numeric_limits<std::int32_t>::max();
    const int indices[]{ -1, effect->numParams, effect->numParams + 1, largest, -largest - 1 };
    const int index = indices[random() % std::size(indices)];
    Guarded<char[256]> buffer;
    switch (random() % 9) {
    case 0:
        effect->setParameter(effect, index, 0.5f);
        break;
    case 1:
        effect->getParameter(effect, index);
        break;
    case 2:
        for (Ask opcode : { Ask::getParameterName, Ask::getParameterDisplay, Ask::getParameterLabel })
            Call(opcode, index, 0, buffer.Address());
        break;
    case 3:
        for (Ask opcode : { Ask::getInputProperties, Ask::getOutputProperties, Ask::getParameterProperties })
            Call(opcode, index, 0, buffer.Address());
        break;
    case 4:
        Call(Ask::setChunk, 0, 0, nullptr);
        break;
    case 5:
        LoadNoise(random);
        break;
    case 6:
        Call(Ask::setProgram, 0, index);
        Call(Ask::getProgramNameIndexed, index, -1, buffer.Address());
        break;
    case 7:
        Call(Ask::textToParameter, index, 0, nullptr);
        Call(Ask::canBeAutomated, index);
        break;
    default:
        Call(static_cast<Ask>(79 + random() % 100000), index, index, nullptr);
        break;
    }
    buffer.Checked("a text");
}

void Vst2Plugin::ProcessOddly(Block& block, std::mt19937& random)
{
    switch (random() % 3) {
    case 0:
        effect->processReplacing(effect, nullptr, nullptr, 0);
        break;
    case 1: {
        vst2::Events none{};
        Call(Ask::processEvents, 0, 0, &none);
        break;
    }
    default: // the old call, which adds to the output
        inputs.assign(effect->numInputs, silence.data());
        effect->process(effect, inputs.data(), block.output.data(), block.frames);
        break;
    }
}

std::intptr_t Vst2Plugin::Answer(
    vst2::Effect* effect, std::int32_t opcode, std::int32_t index, std::intptr_t value, void* data, float option)
{
    auto* plugin = beingMade;
    if (plugin && effect) {
        // Hosts write their link as soon as they see the record; the constructor looks whether it stays.
        effect->forHost[0] = reinterpret_cast<std::intptr_t>(plugin);
        plugin->linked = true;
    } else if (!plugin && effect) {
        plugin = reinterpret_cast<Vst2Plugin*>(effect->forHost[0]);
    }
    return plugin ? plugin->Answer(static_cast<HostAsk>(opcode), index, value, data, option) : 0;
}

std::intptr_t Vst2Plugin::Answer(HostAsk opcode, std::int32_t index, std::intptr_t value, void* data, float option)
{
    switch (opcode) {
    case HostAsk::automate:
        edits.Add(static_cast<std::uint32_t>(index), option);
        return 0;
    case HostAsk::sizeWindow:
        return editor && editor->resizeWindow({ index, static_cast<int>(value) });
    case HostAsk::version:
        return version;
    case HostAsk::getTime:
        return reinterpret_cast<std::intptr_t>(&time);
    case HostAsk::processEvents: {
        if (!beingProcessed || !data)
            return 0;
        auto* block = static_cast<vst2::Events*>(data);
        for (int i = 0; i < block->count; ++i)
            if (const vst2::MidiEvent& event = *block->List()[i]; event.type == vst2::midiEventType)
                beingProcessed->midiFromPlugin.push_back(
                    { event.offset, { event.bytes[0], event.bytes[1], event.bytes[2] } });
        return 1;
    }
    case HostAsk::ioChanged:
    case HostAsk::updateDisplay:
    case HostAsk::getLanguage:
        return 1;
    case HostAsk::getSampleRate:
        return static_cast<std::intptr_t>(setup.rate);
    case HostAsk::getBlockSize:
        return setup.largestBlock;
    case HostAsk::getProcessLevel:
        return beingProcessed ? 2 : 1;
    case HostAsk::getAutomationState:
        return 1;
    case HostAsk::getVendorText:
    case HostAsk::getProductText:
        std::strcpy(static_cast<char*>(data), "Small host");
        return 1;
    case HostAsk::getVendorVersion:
        return 1;
    case HostAsk::canDo: {
        const std::string_view question(static_cast<const char*>(data));
        for (const char* ability : { "sendVstEvents", "sendVstMidiEvent", "sendVstTimeInfo", "receiveVstEvents",
                 "receiveVstMidiEvent", "startStopProcess" })
            if (question == ability)
                return 1;
        return 0;
    }
    default:
        return 0;
    }
}

} // namespace host
