#include "tests/adapter/Support.h"
#include "tests/support/AllocationCounter.h"

#include <thread>

namespace {

constexpr int gain1 = 8, gain2 = 19, firstMulti = 61, secondMulti = 62, firstLinkValue = 65, secondLinkValue = 81;

// The first multiparameter with these attributes and children. GAIN1 and GAIN2 begin links to the gains of two bands.
MXMLElement WithMultiParameter(const char* attributes, const char* children, const char* others = "")
{
    std::string text = std::string("<x><MultiParameters><MultiParameter0 ") + attributes + ">" + children
        + "</MultiParameter0>" + others + "</MultiParameters></x>";
    for (const auto& [mark, name] :
        { std::pair("GAIN1", "Gain 1 (Equalizer band 1)"), { "GAIN2", "Equalizer band 2 - Gain 2" } })
        while (text.find(mark) != text.npos)
            text.replace(text.find(mark), 5, std::string("Parameter ParameterName=\"") + name + "\"");
    return Parse(text);
}

const char* const banks = "<GAIN1>CDCC4C3ECDCC4C3F0000003F6666663F</Parameter>"; // 0.2, 0.8, 0.5, 0.9
const char* const jump
    = R"(<GAIN1 ShapeEnabled="1"><Shape><Point Type="Stairs"/><Point x="1" y="1"/></Shape></Parameter>)";

using MultiParameter = Plugin;

} // namespace

TEST_F(MultiParameter, MovesItsTargets)
{
    struct Case {
        const char* why;
        const char* attributes;
        const char* links;
        double value;
        double first;
        double second = 0.5;
    };
    for (const Case& c : {
             Case{ "a link under an old name", "", "<GAIN1/>", 0.25, 0.25 },
             Case{ "inverted", "", R"(<GAIN1 Invert="1"/>)", 0.25, 0.75 },
             Case{ "disabled", "", R"(<GAIN1 ParameterEnabled="0"/><GAIN2/>)", 0.25, 0.5, 0.25 },
             Case{ "up and down ends at the nearer end", "", R"(<GAIN1 Value="0.1"/>)", 1, 0.2 },
             Case{
                 "the full range moves away from it", "", R"(<GAIN1 Value="0.1" Range="0.5" FullRange="1"/>)", 1, 0.5 },
             Case{ "up only", "", R"(<GAIN1 Value="0.8" Range="0.5" FullRange="2"/>)", 0.5, 0.9 },
             Case{ "down only", "", R"(<GAIN1 Value="0.2" Range="0.5" FullRange="3"/>)", 0.5, 0.1 },
             Case{ "an interval that falls", "", R"(<GAIN1 Value="0.8" MaxValue="0.4" FullRange="4"/>)", 0.25, 0.7 },
             Case{ "the first range, but its own inversion", "",
                 R"(<GAIN1 Range="0.5"/><GAIN2 UseFirstRange="1" Invert="1"/>)", 0, 0.25, 0.75 },
             Case{ "a shape", "",
                 R"(<GAIN1 ShapeEnabled="1"><Shape><Point y="0.2"/><Point x="1" y="0.4"/></Shape></Parameter>)", 0.5,
                 0.3 },
             Case{ "a smooth shape that swings beyond its points", "",
                 R"(<GAIN1 Value="0.5" MaxValue="0.6" FullRange="4" ShapeEnabled="1"><Shape><Point Type="Smooth 2"/>)"
                 R"(<Point x="0.25" y="1" Type="Smooth 2"/><Point x="0.75" y="1" Type="Smooth 2"/><Point x="1"/>)"
                 R"(</Shape></Parameter>)",
                 0.5, 0.6 },
             Case{ "the later link wins", "", R"(<GAIN1/><GAIN1 Invert="1"/>)", 0.25, 0.75 },
             Case{ "a link to itself", "", R"(<Parameter ParameterName="MultiParameter 1" Invert="1"/><GAIN1/>)", 0.25,
                 0.25 },
             Case{ "the single link of old documents", R"(ParameterName="Equalizer band 1 Gain 1")", "", 0.25, 0.25 },
             Case{ "between banks", R"(Mode="Banks")", banks, 0.5, 0.65 },
             Case{ "beyond the last bank", R"(Mode="Banks")", banks, 2, 0.9 },
             Case{ "halves go to the next bank", R"(Mode="Banks")",
                 R"(<GAIN1 Interpolate="0">CDCC4C3ECDCC4C3F0000003F6666663F</Parameter>)", 0.5, 0.5 },
             Case{ "too many banks, and no numbers in them", R"(Mode="Banks" BankCount="40")",
                 "<GAIN1>FFFFFFFF</Parameter>", 0, 0 },
         }) {
        Valtrix loaded, plugin;
        Load(loaded, WithMultiParameter(c.attributes, c.links));
        Load(plugin, Parse(Write(Save(loaded))));
        EXPECT_EQ(plugin.GetParameter(gain1), 0.5) << "loading moves nothing: " << c.why;
        plugin.SetParameter(firstMulti, c.value);
        EXPECT_NEAR(plugin.GetParameter(gain1), c.first, 1e-7) << c.why;
        EXPECT_NEAR(plugin.GetParameter(gain2), c.second, 1e-7) << c.why;
    }
}

TEST_F(MultiParameter, MovesNothingWhenNew)
{
    Valtrix plugin;
    plugin.SetParameter(firstMulti, 0.25);
    EXPECT_EQ(plugin.GetParameter(0), 1);
}

TEST_F(MultiParameter, ShowsHostsTheMappingsOfItsLinks)
{
    Valtrix plugin;
    Load(plugin, WithMultiParameter("", R"(<GAIN1 Value="0.75"/><GAIN2 Value="0.25" FullRange="2"/>)"));
    EXPECT_EQ(plugin.GetParameterValueName(firstLinkValue), "+12.00 dB");
    EXPECT_EQ(plugin.ParseParameterValueName(firstLinkValue, "-12"), 0.25);
    EXPECT_EQ(plugin.GetParameterValueName(secondLinkValue), "25.0%");
    plugin.SetParameter(secondLinkValue, 0.125);
    plugin.SetParameter(firstMulti, 0);
    EXPECT_EQ(plugin.GetParameter(gain2), 0.125);
}

TEST_F(MultiParameter, ShowsAndReadsItsValueWithoutChangingAnything)
{
    const char* const byFirst = R"(ValueMode="By first parameter")";
    struct Case {
        const char* why;
        const char* attributes;
        const char* links;
        const char* text;
        double value;
    };
    constexpr double none = -1;
    for (const Case& c :
        {
            Case{ "percents", "", "<GAIN1/>", "25.0%", 0.25 },
            Case{ "the number of a bank", R"(Mode="Banks")", banks, "2.50", 0.5 },
            Case{ "no number of a bank", R"(Mode="Banks")", banks, "50%", none },
            Case{ "the first banks that hold it", R"(Mode="Banks" ValueMode="By first parameter")", banks, "+6.00 dB",
                0.425 / 0.6 / 3 },
            Case{ "a rising link", byFirst, "<GAIN1/>", "+12.00 dB", 0.75 },
            Case{ "a falling link", byFirst, R"(<GAIN1 Invert="1"/>)", "+12.00 dB", 0.25 },
            Case{ "its own text as the target's", byFirst, R"(<Parameter ParameterName="MultiParameter 1"/>)", "25.0%",
                0.25 },
            Case{ "a rounded end", byFirst, R"(<GAIN1 Value="0.12343" MaxValue="0.87663" FullRange="4"/>)", "+18.08 dB",
                1 },
            Case{ "out of the link's reach", byFirst, R"(<GAIN1 Value="0.2" Range="0.5" FullRange="2"/>)", "20", none },
            Case{ "inside a jump of the shape", byFirst, jump, "+1.23 dB", none },
            Case{ "no value", byFirst, "<GAIN1/>", "loud", none },
        }) {
        Valtrix plugin;
        Load(plugin, WithMultiParameter(c.attributes, c.links));
        EXPECT_NEAR(plugin.ParseParameterValueName(firstMulti, c.text).value_or(none), c.value, 1e-7) << c.why;
        if (c.value != none) {
            EXPECT_EQ(plugin.GetParameterValueNameFrom01(firstMulti, c.value), c.text) << c.why;
        }
        EXPECT_EQ(plugin.GetParameter(firstMulti), 0.5) << c.why;
        EXPECT_EQ(plugin.GetParameter(gain1), 0.5) << c.why;
    }
}

TEST_F(MultiParameter, SwitchReachesItsEndWhileAnotherThreadReadsTexts)
{
    for (const int blockSize : { 700, 31, 4096 }) {
        Valtrix plugin;
        Load(plugin, WithMultiParameter(R"(Mode="Switch" Value="0" ValueMode="By first parameter")", "<GAIN1/>"));
        std::jthread reader([&](std::stop_token stop) {
            while (!stop.stop_requested()) {
                plugin.ParseParameterValueName(firstMulti, "3 dB");
                std::this_thread::sleep_for(std::chrono::microseconds(100));
            }
        });
        plugin.SetParameter(firstMulti, 1);
        const int blocks = 48000 / blockSize;
        for (int block = 0; block < blocks; ++block)
            Play(plugin, blockSize);
        EXPECT_NEAR(plugin.GetParameter(gain1), blocks * blockSize / 48000.0, 1e-9) << blockSize;
        Play(plugin, blockSize);
        EXPECT_EQ(plugin.GetParameter(gain1), 1) << blockSize;
    }
}

TEST_F(MultiParameter, ButtonsTurnRound)
{
    constexpr double untouched = -1;
    struct Step {
        double value; // then a quarter of the switch time passes
        double target;
    };
    struct Case {
        const char* attributes;
        std::vector<Step> steps;
    };
    for (const Case& c : {
             Case{ R"(Mode="Switch" SwitchTime="0.1" Value="1")", { { 0, 0.75 }, { 0, 0.5 }, { 1, 0.75 } } },
             Case{ R"(Mode="Switch" SwitchTime="0" Value="0")", { { 1, 1 }, { 0, 0 } } },
             Case{ R"(Mode="Trigger" SwitchTime="0.05" Value="0")",
                 { { 1, 0.5 }, { untouched, 1 }, { untouched, 0.5 }, { 1, 1 }, { untouched, 0.5 }, { untouched, 0 },
                     { untouched, 0 } } },
         }) {
        Valtrix plugin;
        MXMLElement state = WithMultiParameter(c.attributes, "<GAIN1/>");
        state.SetAttribute("MaxLFOBlockSize", "8");
        Load(plugin, state);
        for (const Step& step : c.steps) {
            if (step.value != untouched)
                plugin.SetParameter(firstMulti, step.value);
            Play(plugin, 1200);
            EXPECT_NEAR(plugin.GetParameter(gain1), step.target, 0.02) << c.attributes << &step - c.steps.data();
        }
    }
}

TEST_F(MultiParameter, ATapWithinOneBlockFiresATrigger)
{
    Valtrix plugin;
    Load(plugin, WithMultiParameter(R"(Mode="Trigger" SwitchTime="0.1" Value="0")", "<GAIN1/>"));
    for (const double value : { 1, 0, 1, 0 })
        plugin.SetParameter(firstMulti, value);
    Play(plugin, 4800);
    EXPECT_NEAR(plugin.GetParameter(gain1), 1, 0.1);
    Play(plugin, 9600);
    EXPECT_EQ(plugin.GetParameter(gain1), 0);
}

TEST_F(MultiParameter, ButtonsMoveNothingUntilTheyArePressed)
{
    using Mode = MMultiParameterMode;
    for (const Mode mode : { Mode::Switch, Mode::Trigger })
        for (const double value : { 0.25, 0.5, 0.75 }) {
            Valtrix plugin;
            Load(plugin, WithMultiParameter(R"(SwitchTime="0.1")", "<GAIN1/>"));
            plugin.SetParameter(firstMulti, value);
            plugin.control.Change([&](MControlSettings& settings) {
                MMultiParameter::modeSetting.Set(settings.multiParameters[0], static_cast<int>(mode));
            });
            Play(plugin, 9600);
            EXPECT_NEAR(plugin.GetParameter(gain1), value, 1e-9) << int(mode);

            plugin.control.GetMultiParameter(0).StartSwitch();
            Play(plugin, 1200);
            const bool turnsOff = mode == Mode::Switch && value >= 0.5;
            EXPECT_NEAR(plugin.GetParameter(gain1), value + (turnsOff ? -0.25 : 0.25), 0.06) << int(mode);
            Play(plugin, 9600);
            EXPECT_EQ(plugin.GetParameter(gain1), mode == Mode::Switch && !turnsOff) << int(mode);
        }
}

TEST_F(MultiParameter, ButtonGoesOnWhereItWasSaved)
{
    for (const char* attributes : { R"(Mode="Switch" Value="0")", R"(Mode="Trigger" Value="0")" })
        for (const int samplesBefore : { 0, 12000, 60000 }) {
            Valtrix saved, loaded;
            Load(saved, WithMultiParameter(attributes, "<GAIN1/>"));
            saved.SetParameter(firstMulti, 1);
            Play(saved, samplesBefore);
            Load(loaded, Save(saved));
            Play(saved, 4800);
            Play(loaded, 4800);
            EXPECT_NEAR(loaded.GetParameter(gain1), saved.GetParameter(gain1), 1e-6) << attributes << samplesBefore;
        }
}

TEST_F(MultiParameter, TellsTheHostWhatTheUserDidWithNoLockHeld)
{
    struct Host final : MAudioPluginAdapter {
        void SendAutomation(int index, double value) override
        {
            // Hosts ask back from threads of their own.
            std::thread([&] { heard.push_back({ index, value, plugin.GetParameter(gain1) }); }).join();
        }
        void SendBypassAutomation(bool) override { }
        void GenerateMIDIEvent(int, const MMIDIMessage&) override { }
        void ReportLatency() override { }
        bool ChangeEditorSize(MSize) override { return false; }

        std::vector<std::tuple<int, double, double>> heard;
        Valtrix plugin;
    } host;
    Load(host.plugin, WithMultiParameter("", "<GAIN1/>", R"(<MultiParameter1 Mode="Switch" Value="0"/>)"));
    host.plugin.hostAdapter = &host;
    host.plugin.control.GetMultiParameter(0).SetValue(0.25);
    host.plugin.control.GetMultiParameter(1).StartSwitch();
    EXPECT_EQ(host.heard, (decltype(host.heard){ { firstMulti, 0.25, 0.25 }, { secondMulti, 1, 0.25 } }));
}

TEST_F(MultiParameter, ChainsThroughOthersEndSoonAndTakeNoMemory)
{
    std::string text = "<x><MultiParameters>";
    for (int index = 0; index < 4; ++index) {
        text += "<MultiParameter" + std::to_string(index) + ">";
        for (int link = 0; link < 500; ++link)
            text += "<Parameter ParameterName=\"MultiParameter " + std::to_string(link % 4 + 1) + "\"/>";
        text += R"(<Parameter ParameterName="Input gain"/></MultiParameter)" + std::to_string(index) + ">";
    }
    Valtrix plugin;
    Load(plugin, Parse(text + "</MultiParameters></x>"));
    const long before = CountAllocations();
    plugin.SetParameter(firstMulti, 0.25);
    EXPECT_EQ(CountAllocations(), before);
    EXPECT_EQ(plugin.GetParameter(firstMulti + 3), 0.25);
    EXPECT_EQ(plugin.GetParameter(1), 0.25);
}

TEST_F(MultiParameter, IsSavedUnderPresentNamesAndOnce)
{
    Valtrix plugin;
    Load(plugin, WithMultiParameter(R"(Mode="Banks" Name="Air")", banks));
    MXMLElement state = Save(plugin);
    plugin.Store(MXMLDocument::Save(state));
    const MXMLElement& all = state.GetRequiredSubItem("MultiParameters");
    ASSERT_EQ(all.GetSubItemCount(), 1);
    ASSERT_EQ(all.GetSubItem(0).GetSubItemCount(), 1);
    all.GetSubItem(0).GetSubItem(0).ClearSubItems();
    EXPECT_EQ(Write(all),
        R"(<MultiParameters><MultiParameter0 Mode="Banks" Name="Air" Value="0.5" ValueMode="Percents">)"
        R"(<Parameter FullRange="0" ParameterName="Equalizer band 1 - Gain 1">CDCC4C3ECDCC4C3F0000003F6666663F)"
        R"(</Parameter></MultiParameter0></MultiParameters>)");

    const std::string before = Write(Save(plugin));
    EXPECT_NE(
        GetError([&] { Load(plugin, WithMultiParameter(R"(Mode="Banks")", "<GAIN2>no digits</Parameter>")); }), "");
    EXPECT_EQ(Write(Save(plugin)), before);
}

TEST_F(MultiParameter, KeepsItsBanksInOtherModes)
{
    Valtrix plugin;
    Load(plugin,
        WithMultiParameter(
            R"(Mode="Banks" BankCount="3")", R"(<GAIN1 Interpolate="0">CDCC4C3ECDCC4C3F0000003F</Parameter>)"));
    const auto save = [&] { return Write(Save(plugin).GetRequiredSubItem("MultiParameters")); };
    const auto setMode = [&](MMultiParameterMode mode) {
        plugin.control.Change([=](MControlSettings& settings) { settings.multiParameters[0].SetMode(mode); });
    };
    const std::string before = save();
    setMode(MMultiParameterMode::Normal);
    plugin.OnChangePreset(1);
    plugin.OnChangePreset(0);
    setMode(MMultiParameterMode::Banks);
    EXPECT_EQ(save(), before);

    Load(plugin, WithMultiParameter(R"(Name="Air")", "<GAIN1>0000C07Fno digits</Parameter>"));
    const MMultiParameter loaded = plugin.control.GetSettings().multiParameters[0];
    EXPECT_EQ(loaded.name, "Air") << "damaged banks that aren't in use have kept the project from loading";
    EXPECT_EQ(loaded.links[0].banks[0], 0.5f);
}
