#include "io/MMemoryStream.h"
#include "io/xml/MXMLElement.h"
#include "io/xml/MXMLParser.h"
#include "tests/support/PrintText.h"
#include "tools/host/Machine.h"
#include "tools/host/commands/Program.h"
#include "tools/host/commands/Rendering.h"
#include "tools/host/plugin/PluginLibrary.h"
#include "tools/host/sound/Signal.h"

#include <gmock/gmock.h>

#include <sstream>

using namespace host;
using testing::HasSubstr;

// The finished library as hosts meet it, in both formats. The small host finds it by itself.
namespace {

const PluginLibrary& Library()
{
    static const PluginLibrary library(
        machine::ProgramFolder() / ".." / ".." / (std::string("Valtrix") + SharedLibrary::Extension()));
    return library;
}

std::string Output(std::vector<std::string> words)
{
    std::ostringstream out;
    RunProgram(words, out, out);
    return out.str();
}

Plugin::State Bytes(std::string_view text)
{
    return { text.begin(), text.end() };
}

MXMLElement Parse(const Plugin::State& state)
{
    MMemoryStream stream(MData::Refer(state.data(), static_cast<int>(state.size())));
    MXMLElement document;
    MXMLParser::ParseZLibOrPlain(document, stream);
    return document;
}

// The first band lifts everything that is heard by 6 dB.
const char* const sixDecibels
    = R"(<settings><Graph><point type="LowShelf" x="4.30102999566" y="6"/></Graph></settings>)";

} // namespace

class Valtrix : public testing::TestWithParam<Format> {
protected:
    std::unique_ptr<Plugin> plugin = Library().Create(GetParam());
};

INSTANTIATE_TEST_SUITE_P(Formats, Valtrix, testing::Values(Format::vst2, Format::vst3),
    [](const auto& format) { return format.param == Format::vst2 ? "Vst2" : "Vst3"; });

TEST(ValtrixLibrary, IntroducesItself)
{
    // Projects find the plugin and its parameters by their ids.
    const std::string info = Output({ "info" });
    for (const char* text : {
             "VtqX (0x56747158)", "Flags         49, editor, replacing, chunks", "Programs      0",
             "Inputs        4: In L, In R, Sidechain L, Sidechain R", "Outputs       2: Out L, Out R",
             "Audio in      Stereo In (2 channels, main, active); Sidechain (2 channels, auxiliary, inactive)",
             "Audio out     Stereo Out (2 channels, main, active)", "Events in     Midi In (16 channels, main, active)",
             "Mono>stereo   accepted, then 2 channels out", "Stereo side   accepted, then 1 channels out",
             "No side       accepted, then 2 channels out", "5.1 surround  refused, then 2 channels out",
             "Class         76 72 6F 43 6E 61 20 65 56 74 71 58 56 74 71 58", "10000  Controller 1 ", "32767  Bypass",
             "Parameters    375",
             "Parameters    506", // with bypass and the MIDI controllers
         })
        EXPECT_THAT(info, HasSubstr(text));
    EXPECT_THAT(Output({ "info", "--host-version", "0" }), HasSubstr("refuses a host of VST version 0"));
}

TEST(ValtrixLibrary, TakesItsStatesInBothFormatsAndNoDamagedOnes)
{
    EXPECT_THAT(Output({ "state", "--set", "#8=0.7", "--damage", "100", "--repeat", "1" }),
        HasSubstr("Each format takes the other's state."));
}

TEST(ValtrixLibrary, StandsStress)
{
    // Whether blocks are late depends on the machine; crashes, wrong samples and forgotten objects don't.
    EXPECT_THAT(
        Output({ "stress", "--seconds", "2", "--instances", "6" }), HasSubstr("; 0 references to them are left"));
}

TEST_P(Valtrix, SavesCompressedDocuments)
{
    const Plugin::State state = plugin->SaveState();
    ASSERT_GT(state.size(), 2u);
    EXPECT_EQ(state[0], 0x78);
    EXPECT_EQ(state[1], 0xDA);

    const MXMLElement settings = Parse(state);
    EXPECT_EQ(settings.GetName(), "settings");
    for (const auto& [name, value] : { std::pair("AGC", "0"), { "ChannelMode", "Left + Right" },
             { "MaxLFOBlockSize", "32" }, { "Version", "461312" }, { "parameterHigh-pass", "1.30102999566" } })
        EXPECT_EQ(settings.GetAttribute(name), value) << name;
    EXPECT_TRUE(settings.HasSubItem("Preset1"));
    EXPECT_TRUE(settings.HasSubItem("Preset7"));
}

TEST_P(Valtrix, LoadsPlainDocumentsAndRefusesEmptyStates)
{
    EXPECT_TRUE(plugin->LoadState(Bytes(R"(<x Bypass="1"/>)")));
    const Plugin::State state = plugin->SaveState();
    EXPECT_EQ(Parse(state).GetAttribute("Bypass"), "1");
    EXPECT_EQ(Parse(state).GetAttribute("Version"), "328448");

    for (const char* nothing : { "", " ", "no document" }) {
        EXPECT_FALSE(plugin->LoadState(Bytes(nothing))) << nothing;
        EXPECT_EQ(plugin->SaveState(), state) << nothing;
    }
}

TEST_P(Valtrix, LeadsGainsEvenlyToWhereAutomationEnds)
{
    ASSERT_TRUE(plugin->LoadState(Bytes(sixDecibels)));
    plugin->Start({ 48000, 1024, false });
    Task task;
    task.input = Signal::Generate("dc:0.01", 48000, 3072);
    task.blockSize = 1024;
    task.automation = { "#8=1024:0.75" }; // 12 dB
    const Rendering rendering = Render(*plugin, task, {});
    for (const std::vector<float>& channel : rendering.output.channels)
        for (int sample = 1000; sample < 3072; sample += 50) {
            const double gain = 6 + 6 * std::clamp(sample / 1024.0 - 1, 0.0, 1.0);
            EXPECT_NEAR(20 * std::log10(channel[sample] / 0.01), gain, 0.05) << "at sample " << sample;
        }
}

TEST_P(Valtrix, TakesTheLastOfSeveralChangesAlsoWithoutSound)
{
    plugin->Start({});
    plugin->Flush(std::vector<ParameterChange>{ { 0, 8, 0.2 }, { 100, 8, 0.7 } });
    EXPECT_NEAR(plugin->GetValue(8), 0.7, 1e-6);
    EXPECT_TRUE(plugin->GetParameter(8).name.ends_with(" band 1 - Gain 1"));
}

TEST_P(Valtrix, GivesEveryParameterBackFromItsState)
{
    constexpr std::uint32_t count = 373; // all but the preset triggers, which are momentary
    const auto getAll = [&] {
        std::vector<double> values;
        for (std::uint32_t id = 0; id < count; ++id)
            values.push_back(plugin->GetValue(id));
        return values;
    };
    const std::vector<double> initial = getAll();
    std::mt19937 random(1);
    // In every other round most of them are at their defaults, which documents leave out.
    const auto scatter = [&](bool all) {
        std::vector<ParameterChange> changes;
        for (std::uint32_t id = 0; id < count; ++id)
            changes.push_back({ 0, id, all || random() % 8 == 0 ? random() % 1001 / 1000.0 : initial[id] });
        plugin->Flush(changes);
    };
    plugin->Start({});
    for (int round = 0; round < 30; ++round) {
        scatter(round % 2);
        const std::vector<double> values = getAll();
        const Plugin::State state = plugin->SaveState();
        scatter(true);
        ASSERT_TRUE(plugin->LoadState(state));
        for (std::uint32_t id = 0; id < count; ++id)
            ASSERT_NEAR(plugin->GetValue(id), values[id], 1e-6) << id;
    }
}

TEST_P(Valtrix, LetsMIDIMoveAParameterThroughAMultiParameter)
{
    ASSERT_TRUE(plugin->LoadState(Bytes(R"(<x ControllersEnabled="1" NoteControllersEnabled="1">
        <Controllers><Controller0 Enabled="1" ParameterName="MultiParameter 1" Controller="7" Channel="5"/></Controllers>
        <NoteControllers><NoteController0 Enabled="1" ParameterName="Input gain"/></NoteControllers>
        <MultiParameters><MultiParameter0 ParameterName="Equalizer band 1 - Gain 1" Invert="1"/></MultiParameters></x>)")));
    plugin->Start({ 48000, 512, false });
    Task task;
    task.input = Signal::Generate("dc:0.01", 48000, 512);
    task.midi = { { 0, { 0xB4, 7, 64 } }, { 0, { 0x90, 60, 100 } } }; // VST 3 doesn't tell a controller's channel
    Render(*plugin, task, {});
    EXPECT_NEAR(plugin->GetValue(8), 1 - 0.503937, 1e-6);
    EXPECT_NEAR(plugin->GetValue(1), 0.472560, 1e-6);
}
