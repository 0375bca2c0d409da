/*
 * Drives the VST3 adapter as a host does. Parameter curves and MIDI data go in with ProcessData,
 * and what the plugin changes by itself comes back through the output changes or the component
 * handler. Small host objects play the lists and queues of the host, and answer just what these
 * tests need. Some effects of a program change come after the block that brought it, so a test may
 * have to go on processing until they show. User data and handlers are declared before the plugin,
 * so that they outlive it.
 */
#include "plugin/MUserPreferences.h"
#include "tests/hosts/vst3/Support.h"
#include "tests/support/AllocationCounter.h"
#include "tests/support/MTestUserData.h"

#include <gtest/gtest.h>

#include <chrono>
#include <cmath>
#include <thread>

namespace {

// Collects the values that the plugin reports during a block. It is the list and the queue in one:
// addParameterData opens an entry and returns the object itself, and the addPoint that follows
// fills in this entry. To a reader it looks empty, as it serves for output alone.
class Changes final : public HostObject<IParameterChanges>, public HostObject<IParamValueQueue> {
public:
    std::vector<std::pair<std::uint32_t, double>> values;

private:
    std::int32_t getParameterCount() override { return 0; }
    IParamValueQueue* getParameterData(std::int32_t) override { return nullptr; }
    IParamValueQueue* addParameterData(const std::uint32_t& id, std::int32_t&) override
    {
        // No normalized value is -1, so a queue that was opened but never got a point shows in a
        // comparison.
        values.emplace_back(id, -1);
        return this;
    }
    std::uint32_t getParameterId() override { return 0; }
    std::int32_t getPointCount() override { return 0; }
    Result getPoint(std::int32_t, std::int32_t&, double&) override { return kInvalidArgument; }
    Result addPoint(std::int32_t, double value, std::int32_t&) override
    {
        // Needs an entry from addParameterData. A further point replaces the earlier one, so the
        // last value counts.
        values.back().second = value;
        return kResultOk;
    }
};

// What happens to a parameter within one block.
class Curve final : public HostObject<IParameterChanges>, public HostObject<IParamValueQueue> {
public:
    Curve(std::uint32_t id, const std::vector<double>& values)
        : id(id)
        , values(values)
    {
    }

private:
    std::int32_t getParameterCount() override { return 1; }
    // The only queue is this object itself.
    IParamValueQueue* getParameterData(std::int32_t) override { return this; }
    IParamValueQueue* addParameterData(const std::uint32_t&, std::int32_t&) override { return nullptr; }
    std::uint32_t getParameterId() override { return id; }
    std::int32_t getPointCount() override { return static_cast<std::int32_t>(values.size()); }
    // Gives the values in their order, without their places in the block.
    Result getPoint(std::int32_t index, std::int32_t&, double& value) override
    {
        value = values[index];
        return kResultOk;
    }
    Result addPoint(std::int32_t, double, std::int32_t&) override { return kNotImplemented; }

    const std::uint32_t id;
    // A copy, so that a curve can be made from a braced list that is gone after the call.
    const std::vector<double> values;
};

// A list with one data event, the MIDI message for program 3 on the first channel. The bytes are
// static because the event only points to them, and the plugin reads them after getEvent has
// returned.
class ProgramChange final : public HostObject<IEventList> {
    std::int32_t getEventCount() override { return 1; }
    Result getEvent(std::int32_t, Event& event) override
    {
        static constexpr std::uint8_t bytes[] = { 0xC0, 3 };
        event = {};
        event.type = Event::kDataEvent;
        event.data.size = sizeof bytes;
        event.data.bytes = bytes;
        return kResultOk;
    }
    Result addEvent(Event&) override { return kNotImplemented; }
};

// Accepts edits without noting them and counts the calls of restartComponent, whatever their
// flags, as the way in which a new latency is told.
struct Handler final : HostObject<IComponentHandler> {
    Result beginEdit(std::uint32_t) override { return kResultOk; }
    Result performEdit(std::uint32_t, double) override { return kResultOk; }
    Result endEdit(std::uint32_t) override { return kResultOk; }
    Result restartComponent(std::int32_t) override { return ++restarts, kResultOk; }

    int restarts = 0;
};

// Plays 1 into the first channel of the main input, 2 into the next and so on, and `sideChainLevel` into the last one
// of the side chain. Returns the last sample of each output.
std::vector<float> PlayBuses(const Vst3Instance& plugin, const int (&channelCounts)[3], float sideChainLevel)
{
    float samples[3][8][Vst3Instance::blockSize] = {};
    float* channels[3][8];
    AudioBusBuffers buses[3];
    for (int bus = 0; bus < 3; ++bus) {
        for (int channel = 0; channel < 8; ++channel)
            channels[bus][channel] = samples[bus][channel];
        // The 0 is the set of silence flags: no channel is declared silent, not even those that
        // hold zeros.
        buses[bus] = { channelCounts[bus], 0, channels[bus] };
    }
    for (int channel = 0; channel < channelCounts[0]; ++channel)
        std::fill_n(channels[0][channel], Vst3Instance::blockSize, static_cast<float>(channel + 1));
    // An empty side chain has no last channel, and the index would be -1.
    if (channelCounts[1] > 0)
        std::fill_n(channels[1][channelCounts[1] - 1], Vst3Instance::blockSize, sideChainLevel);
    // The first two buses lie side by side as the inputs, main input before side chain; the third
    // is the output.
    ProcessData data{ kRealtime, kSample32, Vst3Instance::blockSize, 2, 1, buses, buses + 2, {}, {}, {}, {}, {} };
    plugin->process(data);
    std::vector<float> heard;
    for (int channel = 0; channel < channelCounts[2]; ++channel)
        heard.push_back(samples[2][channel][Vst3Instance::blockSize - 1]);
    return heard;
}

} // namespace

TEST(MAudioPluginVST3Adapter, TellsOfTheValuesOfAnotherSnapshotAlongWithABlock)
{
    const MTestUserData user;
    const Vst3Instance plugin;
    // Snapshot 3 has 0.5 for this parameter, so it is the one value that differs after the program
    // change.
    plugin->setParamNormalized(1, 0.25);

    ProgramChange program;
    Changes changes;
    // All zero, so the blocks have no samples and carry nothing but events and parameter changes.
    ProcessData data{};
    data.outputParameterChanges = &changes;
    data.inputEvents = &program;
    plugin->process(data);
    // Sent once only, or every further block would choose the program anew.
    data.inputEvents = nullptr;
    // The report may come some blocks later. The pauses of at least 1 ms add up to a minute or
    // more before the test gives up.
    for (int tries = 0; changes.values.empty() && tries < 60'000; ++tries) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        plugin->process(data);
    }
    EXPECT_EQ(changes.values, (std::vector{ std::pair(1u, 0.5) })) << "the rest is as it was";

    // The gain runs from -24 to 24 dB, so 12 dB lies at (12 + 24) / 48 = 0.75.
    plugin.Load(R"(<x parameterGain="12"/>)");
    // The plugin reported 0.5 before the load, so the first 0.5 that comes back is taken for the
    // host's answer to that report. This uses up the report, and the same value counts the second
    // time.
    plugin->setParamNormalized(1, 0.5);
    EXPECT_EQ(plugin->getParamNormalized(1), 0.75) << "the host's late echo undoes nothing";
    plugin->setParamNormalized(1, 0.5);
    EXPECT_EQ(plugin->getParamNormalized(1), 0.5) << "but its user may";
}

TEST(MAudioPluginVST3Adapter, HearsATapThatFitsIntoOneBlock)
{
    const MTestUserData user;
    // Controllers appear as parameters from firstControllerId on. Number 20 is tied to the
    // multiparameter in the state below, so the tap comes once directly and once by way of MIDI.
    constexpr std::uint32_t gain = 1, multiParameter = 61, controller = MAudioPluginVST3Adapter::firstControllerId + 20;
    for (const std::uint32_t tapped : { multiParameter, controller }) {
        const Vst3Instance plugin;
        plugin.Load(
            R"(<x ControllersEnabled="1"><MultiParameters><MultiParameter0 Mode="Trigger" Value="0" SwitchTime="0.002">
            <Parameter ParameterName="Input gain"/></MultiParameter0></MultiParameters>
            <Controllers><Controller0 Enabled="1" Controller="20" ParameterName="MultiParameter 1"/></Controllers></x>)");
        const auto fires = [&](const std::vector<double>& values) {
            Curve curve(tapped, values);
            ProcessData data{};
            data.inputParameterChanges = &curve;
            // The whole curve arrives in this one call, without samples. The block played next
            // gives the trigger the time to move the gain.
            plugin->process(data);
            plugin.Play(0.5f);
            // The input gain rests at 0 dB, which is 0.5, so anything above 0.6 means that the
            // trigger has moved it.
            const bool hasFired = plugin->getParamNormalized(gain) > 0.6;
            // Lets the trigger run out, so that the next curve starts with the gain at rest.
            for (int i = 0; i < 10; ++i)
                plugin.Play(0.5f);
            return hasFired;
        };
        // The three curves build on each other. The first ends at 0, released. The second rises to
        // 1 and ends pressed. The third starts at 1 as the first one did, but now this is the same
        // press still held, so it must not fire.
        EXPECT_TRUE(fires({ 1, 0 })) << tapped;
        EXPECT_TRUE(fires({ 0, 0.5, 1 })) << tapped;
        EXPECT_FALSE(fires({ 1, 0.75, 0 })) << "held for longer, it was pressed once only: " << tapped;
    }
}

TEST(MAudioPluginVST3Adapter, TakesNoMemoryForBlocksWithAutomationAndMIDI)
{
    const MTestUserData user;
    const Vst3Instance plugin;
    Curve curve(1, { 0.25, 0.75, 0.5 });
    ProgramChange program;
    ProcessData data{};
    data.inputParameterChanges = &curve;
    data.inputEvents = &program;
    // The curve, the event list and the plugin are made before this point. The sound block and the
    // block with automation and a program change both fall between the two counts.
    const long before = CountAllocations();
    plugin.Play(0.5f);
    plugin->process(data);
    EXPECT_EQ(CountAllocations(), before);
}

TEST(MAudioPluginVST3Adapter, LoadsStatesOfAnyLength)
{
    const MTestUserData user;
    const Vst3Instance plugin;
    // Space before the first element means nothing in the state, so the length is all that sets
    // this load apart from a short one.
    EXPECT_TRUE(plugin.Load(std::string(100'000, ' ') + R"(<x parameterGain="12"/>)"));
    EXPECT_EQ(plugin->getParamNormalized(1), 0.75);
}

TEST(MAudioPluginVST3Adapter, TakesTheValuesOfTheHostsOwnSliders)
{
    const MTestUserData user;
    const Vst3Instance plugin, other;
    constexpr std::uint32_t gain = 1, bypass = MAudioPluginVST3Adapter::bypassId;
    plugin->setParamNormalized(gain, 0.25);
    EXPECT_EQ(plugin->getParamNormalized(gain), 0.25);
    other.Load(plugin.Save());
    EXPECT_EQ(other->getParamNormalized(gain), 0.25) << "saved while no blocks run";
    // A position of 0.25 is -12 dB, so the output has to fall clearly below the 0.5 that goes in.
    EXPECT_LT(plugin.Play(0.5f), 0.499f);

    double value = -1;
    for (const auto& [text, meant] : { std::pair(u"Off", 0), std::pair(u"On", 1) }) {
        EXPECT_EQ(plugin->getParamValueByString(bypass, text, value), kResultOk);
        EXPECT_EQ(value, meant);
    }
    // The loop has left the position of "On" in the value.
    plugin->setParamNormalized(bypass, value);
    EXPECT_EQ(plugin->getParamNormalized(bypass), 1);
}

TEST(MAudioPluginVST3Adapter, HasATextForWhateverValueAHostAsksAbout)
{
    const MTestUserData user;
    const Vst3Instance plugin;
    ParameterInfo info{};
    String128 text;
    // The infos end with the first index that is refused. The values lie above and below the range
    // of 0 to 1, or are no number at all.
    for (int i = 0; plugin->getParameterInfo(i, info) == kResultOk; ++i)
        for (const double value : { 2.0, -1.0, std::nan("") })
            EXPECT_EQ(plugin->getParamStringByValue(info.id, value, text), kResultOk) << i;
}

TEST(MAudioPluginVST3Adapter, ReadsTypedTextsAsTheEditorDoes)
{
    const MTestUserData user;
    const Vst3Instance plugin;
    constexpr std::uint32_t inputGain = 1, frequency = 7, linkValue = 65, bypass = MAudioPluginVST3Adapter::bypassId;
    // Also marks the texts that have to be refused: a case that expects this position wants
    // kResultFalse and an untouched value.
    constexpr double before = 0.125;
    struct Case {
        std::uint32_t parameter;
        const char16_t* typed;
        double position;
    };
    // A comma works as the decimal point: -3.5 dB in the range of -24 to 24 lies at 20.5 / 48.
    // "1,5k" is 1500 Hz on a logarithmic scale from 20 Hz over three decades, so log10(1500 / 20)
    // / 3. Numbers beyond the range go to its nearest end, as with 150% and -20, while "nan" is
    // refused like a word.
    for (const Case& c : { Case{ inputGain, u"-3,5", 20.5 / 48 }, { frequency, u"1,5k", std::log10(75) / 3 },
             { inputGain, u"loud", before }, { inputGain, u"", before }, { linkValue, u"150%", 1 },
             { linkValue, u"-20", 0 }, { linkValue, u"nan", before }, { bypass, u"2", 1 } }) {
        double value = before;
        const Result wanted = c.position == before ? kResultFalse : kResultOk;
        EXPECT_EQ(plugin->getParamValueByString(c.parameter, c.typed, value), wanted) << c.position;
        EXPECT_NEAR(value, c.position, 1e-9);
    }
}

TEST(MAudioPluginVST3Adapter, ServesWhateverBusesFitTheLimitAndSoundsAfterARefusal)
{
    const MTestUserData user;
    // An arrangement has one bit for each speaker: a single bit is mono, and the six bits of 0x3F
    // are 5.1.
    constexpr SpeakerArrangement none = 0, mono = 1 << 19, surround51 = 0x3F;
    struct Case {
        const char* why;
        bool isSurround;
        std::vector<SpeakerArrangement> inputs;
        SpeakerArrangement output;
        Result answer;
        std::vector<float> heard; // when the input's channels hold 1, 2, 3 and so on
    };
    // After a refusal the buses have to be stereo as before, so these cases hear 1 and 2 whatever
    // they asked for. A mono input on a stereo output is heard on both sides, as 1 and 1.
    for (Case c : {
             Case{ "stereo", false, { kStereo, kStereo }, kStereo, kResultOk, { 1, 2 } },
             Case{ "an empty side chain", false, { kStereo, none }, kStereo, kResultOk, { 1, 2 } },
             Case{ "a mono side chain", false, { kStereo, mono }, kStereo, kResultOk, { 1, 2 } },
             Case{ "a mono track with a stereo side chain", false, { mono, kStereo }, mono, kResultOk, { 1 } },
             Case{ "a mono track that becomes stereo", false, { mono, mono }, kStereo, kResultOk, { 1, 1 } },
             Case{ "the side chain left out", false, { mono }, mono, kResultOk, { 1 } },
             Case{ "three inputs", false, { mono, mono, mono }, kStereo, kResultFalse, { 1, 2 } },
             Case{ "too many channels", false, { kStereo, kStereo }, surround51, kResultFalse, { 1, 2 } },
             Case{ "too large a side chain", false, { mono, surround51 }, mono, kResultFalse, { 1, 2 } },
             Case{ "no channels", false, { none, none }, kStereo, kResultFalse, { 1, 2 } },
             Case{ "surround", true, { surround51, kStereo }, surround51, kResultOk, { 1, 2, 3, 4, 5, 6 } },
             Case{ "a mono track on a surround plugin", true, { mono, mono }, kStereo, kResultOk, { 1, 1 } },
         }) {
        SCOPED_TRACE(c.why);
        // The preference lasts beyond a case, so each one sets it, before its plugin is made.
        MUserPreferences::SetSurroundEnabled(c.isSurround);
        const Vst3Instance plugin;
        EXPECT_EQ(plugin->setBusArrangements(c.inputs.data(), int(c.inputs.size()), &c.output, 1), c.answer);

        const bool isServed = c.answer == kResultOk;
        int channelCounts[] = { 2, 2, 2 }; // of main input, side chain and output
        for (int bus = 0; bus < 3; ++bus) {
            SpeakerArrangement found = none;
            // Inputs are numbered 0 and 1 and the output 0, which is what bus % 2 gives for 0, 1
            // and 2.
            plugin->getBusArrangement(bus < 2 ? kInput : kOutput, bus % 2, found);
            // A side chain that the host left out isn't in the list of the case, and must have
            // stayed stereo like the buses after a refusal.
            if (isServed && (bus == 2 || bus < std::ssize(c.inputs)))
                EXPECT_EQ(found, bus == 2 ? c.output : c.inputs[bus]);
            else
                EXPECT_EQ(found, kStereo) << "changed";
            BusInfo info{};
            plugin->getBusInfo(kAudio, bus < 2 ? kInput : kOutput, bus % 2, info);
            // Stores the count as well: PlayBuses has to hand over as many channels as each bus
            // now has.
            EXPECT_EQ(channelCounts[bus] = info.channelCount, ChannelCount(found));
        }
        EXPECT_EQ(PlayBuses(plugin, channelCounts, 0), c.heard);

        // Without channels there is no side chain that could be heard.
        if (channelCounts[1] == 0)
            continue;
        // The right side, or the only one, follows the last channel of the side chain.
        plugin->activateBus(kAudio, kInput, 1, true);
        plugin.Load(
            R"(<x><Graph><point Dynamics.Enabled="1" Dynamics.Depth="12" Dynamics.SideChain="1" type="LowShelf" x="3"/></Graph></x>)");
        // Plays 100 blocks first, so that the dynamics have settled. The index is 1 for an output
        // with several channels and 0 for mono.
        const auto playFor = [&](float sideChain) {
            for (int i = 0; i < 100; ++i)
                PlayBuses(plugin, channelCounts, sideChain);
            return PlayBuses(plugin, channelCounts, sideChain)[channelCounts[2] > 1];
        };
        // PlayBuses fills just the last channel of the side chain, so a difference shows that this
        // channel reaches the dynamics.
        EXPECT_NE(playFor(0), playFor(1));
    }
}

TEST(MAudioPluginVST3Adapter, HearsTheSideChainOnlyWhileItIsActive)
{
    const MTestUserData user;
    // Makes a new plugin for each call, so that no run hears the dynamics of the one before.
    const auto play = [](bool isActive, float sideChainLevel) {
        const Vst3Instance plugin;
        plugin->activateBus(kAudio, kInput, 1, isActive);
        plugin.Load(
            R"(<x><Graph><point Dynamics.Enabled="1" Dynamics.Depth="12" Dynamics.SideChain="1" x="3"/></Graph></x>)");
        for (int i = 0; i < 100; ++i)
            plugin.Play(0.1f, sideChainLevel);
        return plugin.Play(0.1f, sideChainLevel);
    };
    EXPECT_NE(play(true, 1), play(true, 0));
    // A loud side chain that isn't active has to give exactly the sound of an active one that is
    // silent.
    EXPECT_EQ(play(false, 1), play(true, 0));
}

// Some hosts hang when they hear of it from inside their own calls, or on the thread that loads a project.
TEST(MAudioPluginVST3Adapter, HasTheRightLatencyBeforeTheHostAsksAndTellsOfLaterOnes)
{
    const MTestUserData user;
    // The plugin gets a pointer to this object, which therefore has to be there until the plugin
    // is gone.
    Handler host;
    const Vst3Instance plugin;
    plugin->setComponentHandler(&host);
    plugin.Load(R"(<x upsampling="4"/>)");
    // At either rate the latency has to be right when the host asks, before processing starts. The
    // host learns it by asking, so no restart may be requested, neither for the new rate nor for
    // the state loaded above.
    for (const auto& [rate, latency] : { std::pair(44100, 384u), { 96000, 1536u } }) {
        plugin.SetSampleRate(rate);
        EXPECT_EQ(plugin->getLatencySamples(), latency);
        plugin->setProcessing(true);
        EXPECT_EQ(host.restarts, 0);
    }
    // The latency falls from 1536 to 0 after the host has asked, so now one restart has to tell
    // it.
    plugin.Load(R"(<x upsampling="1"/>)");
    EXPECT_EQ(host.restarts, 1) << "the host has asked already";
    EXPECT_EQ(plugin->getLatencySamples(), 0u);
}
