#include "platform/vst2/AudioEffectX.h"
#include "platform/vst2/Entry.h"
#include "platform/vst3/Entry.h"
#include "platform/vst3/IAudioProcessor.h"
#include "platform/vst3/IBStream.h"
#include "platform/vst3/IComponent.h"
#include "platform/vst3/IEditController.h"
#include "platform/vst3/IMidiMapping.h"

#include <algorithm>
#include <cstring>
#include <gtest/gtest.h>
#include <vector>

using namespace Steinberg;
using namespace Steinberg::Vst;

namespace {

constexpr int blockSize = 8;
using Block = std::array<float, blockSize>;

struct Note {
    int offset, pitch;
    bool on;
};

// The input of both formats, and the output that they have to give alike.
struct Sound {
    float level = 0.5f;
    bool bypass = false;
    std::vector<Note> notes{};
};

constexpr Block mainSignal{ 1, 2, 3, 4, 5, 6, 7, 8 };
constexpr Block sideSignal{ 0.5f, 0.5f, 0.5f, 0.5f, 0.5f, 0.5f, 0.5f, 0.5f };

// Objects of a host may be static and return constant counts.
template <typename Interface>
class HostObject : public Interface {
    Result queryInterface(const Uid&, void** object) override { return (*object = nullptr, kNoInterface); }
    std::uint32_t addRef() override { return 1; }
    std::uint32_t release() override { return 1; }
};

class Stream : public HostObject<IBStream> {
public:
    // Delivers in small pieces, as some hosts do.
    Result read(void* target, std::int32_t size, std::int32_t* count) override
    {
        const int given = std::min({ size, 5, static_cast<int>(bytes.size()) - position });
        std::memcpy(target, bytes.data() + position, given);
        position += given;
        if (count)
            *count = given;
        return kResultOk;
    }
    Result write(const void* source, std::int32_t size, std::int32_t*) override
    {
        bytes.append(static_cast<const char*>(source), size);
        return kResultOk;
    }
    Result seek(std::int64_t, std::int32_t, std::int64_t*) override { return kNotImplemented; }
    Result tell(std::int64_t*) override { return kNotImplemented; }

    std::string bytes;
    int position = 0;
};

class Changes : public HostObject<IParameterChanges>, public HostObject<IParamValueQueue> {
public:
    Changes(std::uint32_t id, std::vector<double> points)
        : id(id)
        , points(std::move(points))
    {
    }
    std::int32_t getParameterCount() override { return 1; }
    IParamValueQueue* getParameterData(std::int32_t) override { return this; }
    IParamValueQueue* addParameterData(const std::uint32_t&, std::int32_t&) override { return nullptr; }
    std::uint32_t getParameterId() override { return id; }
    std::int32_t getPointCount() override { return static_cast<std::int32_t>(points.size()); }
    Result getPoint(std::int32_t index, std::int32_t& sampleOffset, double& value) override
    {
        if (index < 0 || index >= getPointCount())
            return kInvalidArgument;
        sampleOffset = index;
        value = points[index];
        return kResultOk;
    }
    Result addPoint(std::int32_t, double, std::int32_t&) override { return kNotImplemented; }

private:
    std::uint32_t id;
    std::vector<double> points;
};

class Events : public HostObject<IEventList> {
public:
    explicit Events(const std::vector<Note>& notes)
        : notes(notes)
    {
    }
    std::int32_t getEventCount() override { return static_cast<std::int32_t>(notes.size()); }
    Result getEvent(std::int32_t index, Event& event) override
    {
        event = {};
        event.sampleOffset = notes[index].offset;
        event.type = notes[index].on ? Event::kNoteOnEvent : Event::kNoteOffEvent;
        event.noteOn.pitch = static_cast<std::int16_t>(notes[index].pitch);
        return kResultOk;
    }
    Result addEvent(Event&) override { return kNotImplemented; }

private:
    const std::vector<Note>& notes;
};

class Vst2Gain {
public:
    ~Vst2Gain() { Ask(Vst2::effClose); }

    std::intptr_t Ask(std::int32_t opcode, std::int32_t index = 0, std::intptr_t value = 0, void* data = nullptr)
    {
        return effect->dispatcher(effect, opcode, index, value, data, 0);
    }

    Block Play(const Sound& sound)
    {
        effect->setParameter(effect, 0, sound.level);
        EXPECT_EQ(Ask(Vst2::effSetBypass, 0, sound.bypass), 1);

        std::vector<Vst2::VstMidiEvent> midi;
        for (const Note& note : sound.notes)
            midi.push_back({ Vst2::kVstMidiType, 32, note.offset, 0, 0, 0,
                { static_cast<std::uint8_t>(note.on ? 0x90 : 0x80), static_cast<std::uint8_t>(note.pitch), 100, 0 }, 0,
                0, {} });
        struct {
            Vst2::VstEvents head;
            Vst2::VstMidiEvent* events[8];
        } block{ { static_cast<std::int32_t>(midi.size()), 0 }, {} };
        std::ranges::transform(midi, block.events, [](auto& event) { return &event; });
        EXPECT_EQ(Ask(Vst2::effProcessEvents, 0, 0, &block), 1);

        Block main = mainSignal, side = sideSignal, left{}, right{};
        float* inputs[] = { main.data(), main.data(), side.data(), side.data() };
        float* outputs[] = { left.data(), right.data() };
        effect->processReplacing(effect, inputs, outputs, blockSize);
        EXPECT_EQ(left, right);
        return left;
    }

    Vst2::AEffect* effect
        = VSTPluginMain([](Vst2::AEffect*, std::int32_t opcode, std::int32_t, std::intptr_t, void*,
                            float) -> std::intptr_t { return opcode == Vst2::audioMasterVersion ? 2400 : 0; });
};

class Vst3Gain {
public:
    Vst3Gain()
    {
        IPluginFactory* factory = GetPluginFactory();
        PClassInfo info;
        EXPECT_EQ(factory->getClassInfo(0, info), kResultOk);
        void* object = nullptr;
        EXPECT_EQ(factory->createInstance(info.cid, IComponent::iid, &object), kResultOk);
        factory->release();
        component = static_cast<IComponent*>(object);
        processor = Ask<IAudioProcessor>();
        controller = Ask<IEditController>();
        EXPECT_EQ(component->initialize(nullptr), kResultOk);
    }
    ~Vst3Gain()
    {
        component->terminate();
        processor->release();
        controller->release();
        EXPECT_EQ(component->release(), 0u);
    }

    template <typename Interface>
    Interface* Ask()
    {
        void* object = nullptr;
        EXPECT_EQ(component->queryInterface(Interface::iid, &object), kResultOk);
        return static_cast<Interface*>(object);
    }

    // Hosts send changes without any audio while they stand still.
    void Flush(std::uint32_t id, double value)
    {
        Changes changes(id, { 0.9, value });
        ProcessData data{};
        data.inputParameterChanges = &changes;
        EXPECT_EQ(processor->process(data), kResultOk);
    }

    Block Play(const Sound& sound)
    {
        Flush(0, sound.level);
        Flush(1, sound.bypass);

        Block main = mainSignal, side = sideSignal, left{}, right{};
        float* mainChannels[] = { main.data(), main.data() };
        float* sideChannels[] = { side.data(), side.data() };
        float* outputChannels[] = { left.data(), right.data() };
        AudioBusBuffers inputs[] = { { 2, 0, mainChannels }, { 2, 0, sideChannels } };
        AudioBusBuffers output{ 2, 3, outputChannels };
        Events events(sound.notes);
        ProcessData data{};
        data.numSamples = blockSize;
        data.numInputs = 2;
        data.numOutputs = 1;
        data.inputs = inputs;
        data.outputs = &output;
        data.inputEvents = &events;
        EXPECT_EQ(processor->process(data), kResultOk);
        EXPECT_EQ(output.silenceFlags, 0u);
        EXPECT_EQ(left, right);
        return left;
    }

    IComponent* component;
    IAudioProcessor* processor;
    IEditController* controller;
};

} // namespace

TEST(Gain, SoundsAlikeInBothFormats)
{
    struct Case {
        const char* why;
        Sound sound;
        Block expected;
    };
    for (const Case& c : {
             Case{ "the side chain is added", {}, { 1.5f, 2.5f, 3.5f, 4.5f, 5.5f, 6.5f, 7.5f, 8.5f } },
             Case{ "the gain counts for both", { 1 }, { 3, 5, 7, 9, 11, 13, 15, 17 } },
             Case{ "bypass leaves the main input", { 0.1f, true }, mainSignal },
             Case{ "a note silences from its sample to its end", { 1, false, { { 2, 60, true }, { 5, 60, false } } },
                 { 3, 5, 0, 0, 0, 13, 15, 17 } },
         }) {
        EXPECT_EQ(Vst2Gain().Play(c.sound), c.expected) << c.why;
        EXPECT_EQ(Vst3Gain().Play(c.sound), c.expected) << c.why;
    }
}

TEST(Gain, KeepsItsStateAcrossFormats)
{
    Vst2Gain first;
    first.Play({ 0.3f, true });
    void* chunk = nullptr;
    const std::intptr_t size = first.Ask(Vst2::effGetChunk, 0, 0, &chunk);
    ASSERT_GT(size, 0);

    Vst3Gain second;
    Stream given, saved;
    given.bytes.assign(static_cast<char*>(chunk), size);
    EXPECT_EQ(second.component->setState(&given), kResultOk);
    EXPECT_EQ(second.controller->getParamNormalized(0), 0.3f);
    EXPECT_EQ(second.controller->getParamNormalized(1), 1);
    EXPECT_EQ(second.controller->getState(&saved), kResultOk);
    EXPECT_EQ(saved.bytes, given.bytes);

    // A stream that was read before is empty, and foreign bytes are nobody's state: neither changes anything.
    EXPECT_EQ(second.controller->setState(&given), kResultOk);
    Stream foreign;
    foreign.bytes = "something else";
    EXPECT_EQ(second.component->setState(&foreign), kResultFalse);
    EXPECT_EQ(first.Ask(Vst2::effSetChunk, 0, foreign.bytes.size(), foreign.bytes.data()), 0);
    EXPECT_EQ(second.controller->getParamNormalized(0), 0.3f);
}

TEST(Gain, TakesWhatHostsLeaveOut)
{
    Vst3Gain gain;
    Block left{};
    left.fill(9);
    float* outputChannels[] = { left.data(), nullptr };
    AudioBusBuffers inputs[] = { { 2, 0, nullptr }, { 0, 0, nullptr } };
    AudioBusBuffers output{ 2, 0, outputChannels };
    ProcessData data{};
    data.numSamples = blockSize;
    data.numInputs = 2;
    data.numOutputs = 1;
    data.inputs = inputs;
    data.outputs = &output;
    EXPECT_EQ(gain.processor->process(data), kResultOk);
    EXPECT_EQ(left, Block{});

    IMidiMapping* mapping = gain.Ask<IMidiMapping>();
    std::uint32_t id = 99;
    EXPECT_EQ(mapping->getMidiControllerAssignment(0, 0, 130, id), kResultFalse);
    EXPECT_EQ(mapping->getMidiControllerAssignment(0, 3, 7, id), kResultOk);
    EXPECT_EQ(id, 0u);
    mapping->release();

    EXPECT_EQ(VSTPluginMain(nullptr), nullptr);
}
