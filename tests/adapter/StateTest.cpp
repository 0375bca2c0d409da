/*
 * Checks that a plugin's state survives the way through XML: what a document holds is found again
 * in a later save, and a plugin loaded from another's state has the same parameters and plays the
 * same samples. Documents are parsed from literals or taken from Save, go in through Load, and are
 * compared as elements, as text or by parameter. Other tests cover refused documents, which must
 * leave the plugin as it was, and loading while sound plays. The last ones drive the audio path
 * itself: memory use, MIDI programs and gain ramps. Parameters are addressed by fixed index, so
 * these tests depend on the parameter order.
 */
#include "core/SharedRandom.h"
#include "core/text/MFormat.h"
#include "engine/BandSettings.h"
#include "plugin/MUserPreferences.h"
#include "tests/adapter/Song.h"
#include "tests/adapter/Support.h"
#include "tests/support/AllocationCounter.h"

#include <random>
#include <thread>

// A missing attribute reads as "-", which keeps it apart from one that is present but empty.
static MString Text(const MXMLElement& element, const char* name)
{
    return element.GetAttribute(name, "-");
}

TEST_F(Plugin, StateOfANewInstance)
{
    Valtrix plugin;
    const MXMLElement state = Save(plugin);
    // The "-" for Bypass means that the attribute is not written at all while bypass is off.
    const std::pair<const char*, const char*> expected[] = {
        { "AGC", "0" },
        { "Bypass", "-" },
        { "ChannelMode", "Left + Right" },
        { "CurrentPresetIndex", "-1" },
        { "hqupsampling", "1" },
        { "MaxLFOBlockSize", "32" },
        { "parameterHigh-pass", "1.30102999566" },
        { "PresetIndex", "0" },
        { "upsampling", "1" },
        { "Version", "461312" },
    };
    for (const auto& [name, value] : expected)
        EXPECT_EQ(Text(state, name), value) << name;
    // The snapshot in use, here 0, has no element of its own in a new instance; the other seven
    // do.
    EXPECT_FALSE(state.HasSubItem("Preset0"));
    for (int i = 1; i < 8; ++i)
        EXPECT_TRUE(state.HasSubItem("Preset" + MString::FromInt64(i))) << i;
}

// Walks the song recursively and looks up each of its attributes, texts and children in the state.
// The check goes one way: whatever the state holds beyond the song is accepted. Matched children
// are removed from the state during the walk, so callers hand over a fresh save.
static void ExpectHeld(MXMLElement state, const MXMLElement& song)
{
    for (const auto& [name, value] : song.GetAttributes())
        EXPECT_EQ(state.GetAttribute(name, "-"), value) << ToUTF8(name) << " of " << ToUTF8(song.GetName());
    // Text counts only where the song has some, as in the bank values of MultiParameter3.
    EXPECT_TRUE(song.GetText().IsEmpty() || state.GetText() == song.GetText()) << ToUTF8(song.GetName());
    for (const MXMLElement& child : song) {
        // Finds children by name, so equal names are matched in document order. The song's Graph
        // has two points: once the Notch is checked and removed, the lookup finds the one with
        // x="3". Without the removal that point would be compared with the Notch, whose x is "2".
        MXMLElement& held = state.GetRequiredSubItem(child.GetName());
        ExpectHeld(held, child);
        held.Remove(); // the next one of the same name comes after it
    }
}

TEST_F(Plugin, StateKeepsWhatSongsHold)
{
    // The song's channel mode is Surround, and the fixture starts from empty user settings, so the
    // preference is set here, before the plugin is built.
    MUserPreferences::SetSurroundEnabled(true);
    Valtrix plugin;
    Load(plugin, Parse(song));
    ExpectHeld(Save(plugin), Parse(song));
}

// A choice is stored as its text, which may also be one that users see.
TEST_F(Plugin, StateKeepsTheTextsOfItsChoices)
{
    // A document with placeholders and the texts to put into them, one document per text. The
    // member hides the global song inside this test.
    struct Choice {
        const char* song;
        std::vector<const char*> texts;
    };
    Valtrix plugin;
    for (const auto& [song, texts] :
        {
            Choice{ R"(<x ChannelMode="{0}"/>)",
                { "Left + Right", "Left", "Right", "Mono", "Stereo", "Mono + Stereo", "Left + Right (neg)" } },
            Choice{ R"(<x HighPassType="HP {0}" LowPassType="LP {1}"/>)",
                { "6", "12", "24", "36", "48", "60", "72", "84", "96", "108", "120" } },
            Choice{ R"(<x><Graph><point type="{0}"/></Graph></x>)",
                { "Peak", "BandShelfHO", "BandShelfOrderHO", "LowShelfHO", "HighShelfHO", "LowShelf", "HighShelf",
                    "LowSlope", "HighSlope", "BandPass", "Notch", "LowPass", "HighPass", "AllPass" } },
            Choice{ R"(<x><Graph><point Dynamics.Mode="{0}"/></Graph></x>)",
                { "Filtered compensated", "Filtered", "Entire spectrum" } },
            Choice{ R"(<x><Graph><point Dynamics.Shape="{0}"/></Graph></x>)", { "Linear", "Squared", "Logarithmic" } },
            Choice{
                R"(<x><Graph><point><DynamicGainShape><Point c="0.5" Type="{0}"/></DynamicGainShape></point></Graph></x>)",
                { "Mode 1", "Mode 2", "Free 1", "Double 1", "Smooth 1", "Smooth 2", "Stairs", "Pulses", "Saw",
                    "Triangles", "Sines" } },
            Choice{ R"(<x><MultiParameters><MultiParameter0 Name="A" Mode="{0}"/></MultiParameters></x>)",
                { "Normal", "Switch", "Trigger", "Banks" } },
            Choice{ R"(<x><MultiParameters><MultiParameter0 Name="A" ValueMode="{0}"/></MultiParameters></x>)",
                { "Percents", "By first parameter" } },
            Choice{ R"(<x><NoteControllers><NoteController0 Enabled="1" Mode="{0}"/></NoteControllers></x>)",
                { "Linear", "Logarithmic", "On/Off", "On/Off (all octaves)", "Switch", "Switch (all octaves)" } },
            Choice{ R"(<x><Analyzer AnalyzerChannelMode="{0}"/></x>)", { "Left", "Right", "Mix", "Left and right" } },
            Choice{ R"(<x><Analyzer WindowType="{0}"/></x>)",
                { "Rectangular", "Hamming", "Hann", "Blackman", "Cosine", "Lanczos", "Bartlett", "Gauss", "Kaiser" } },
        })
        for (const char* text : texts) {
            // The text is passed twice because the filter document has two placeholders: "24"
            // gives "HP 24" and "LP 24". The others use only {0}.
            const MXMLElement document = Parse(ToUTF8(Format(song, text, text)));
            Load(plugin, document);
            ExpectHeld(Save(plugin), document);
        }
}

TEST_F(Plugin, StateOfOtherVersionsLoads)
{
    Valtrix plugin;
    // This document names no version. It is saved again as 328448 instead of the 461312 of a new
    // instance, and settings it leaves out take other values than a new instance has.
    Load(plugin, Parse(R"(<x Bypass="1"/>)"));
    MXMLElement state = Save(plugin);
    EXPECT_EQ(Text(state, "Bypass"), "1");
    EXPECT_EQ(Text(state, "Version"), "328448");
    EXPECT_EQ(Text(state, "MaxLFOBlockSize"), "-") << "256, which is not written";
    EXPECT_EQ(Text(state.GetRequiredSubItem("Areas"), "MaximizeRows"), "0") << "it was named only when it was on";

    // Numbers out of range go to the nearest limit instead of being refused: index 9 becomes 7 and
    // a factor of -3 becomes 1.
    Load(plugin, Parse(R"(<x PresetIndex="9" upsampling="-3" ChannelMode="surround"><Analyzer Slope="4.5"/></x>)"));
    state = Save(plugin);
    EXPECT_EQ(Text(state, "PresetIndex"), "7") << "there are eight";
    EXPECT_EQ(Text(state, "upsampling"), "1");
    EXPECT_EQ(Text(state, "ChannelMode"), "Left + Right") << "a bus has two channels";
    EXPECT_EQ(Text(state.GetRequiredSubItem("Analyzer"), "Slope"), "4.5");
}

TEST_F(Plugin, StateHoldsControllersThatAreOff)
{
    Valtrix plugin;
    // The switch and the value of Controller0, then the value of Controller1, which lies five
    // parameters after that of Controller0.
    constexpr int enabled1 = 117, value1 = 118, value2 = 123;
    plugin.SetParameter(enabled1, 1);
    plugin.SetParameter(value2, 0.25);
    const MXMLElement state = Save(plugin);
    // Controller1 is off but still written, because its value was changed; untouched controllers
    // are left out. NoParameter is needed on Controller0, since an enabled controller that names
    // no parameter would be loaded as leading to the first one.
    EXPECT_EQ(Write(state.GetRequiredSubItem("Controllers")),
        R"(<Controllers Complete="1"><Controller0 Enabled="1" FullRange="4" MaxValue="1" NoParameter="1" )"
        R"(ParameterName=""/><Controller1 FullRange="4" MaxValue="1" ParameterName="" Value="0.25"/></Controllers>)");

    // The document has no Controllers element. Loading it switches Controller0 off, yet leaves the
    // 0.5 set here in place.
    plugin.SetParameter(value1, 0.5);
    Load(plugin, Parse("<x/>"));
    EXPECT_EQ(plugin.GetParameter(enabled1), 0);
    EXPECT_EQ(plugin.GetParameter(value1), 0.5) << "old documents say nothing of those that are off";
}

TEST_F(Plugin, StateWithoutAParameterMeansTheFirstWhereItIsOn)
{
    Valtrix plugin;
    // Controller0 is on and names no parameter, so it means the first; Controller1 has a value but
    // is off, so it means none. MultiParameter0 is merely present, and its first link gets the
    // first parameter too.
    Load(
        plugin, Parse(R"(<x><Controllers Complete="1"><Controller0 Enabled="1"/><Controller1 Value="0.5"/></Controllers>
        <MultiParameters><MultiParameter0/></MultiParameters></x>)"));
    plugin.SetParameter(plugin.control.GetMultiParameter(1).GetOwnParameter().index, 0.25); // a new one moves nothing
    // The first pass checks the document above, the second what came back through a save. A save
    // that did not tell "none" from "the first" would fail only in the second.
    for (int twice = 0; twice < 2; ++twice) {
        const MControlSettings settings = plugin.control.GetSettings();
        const MParameterTarget first{ plugin.GetParameterID(0), 0 };
        EXPECT_EQ(settings.controllers[0].target, first);
        EXPECT_TRUE(settings.controllers[1].target.IsNone());
        EXPECT_TRUE(settings.controllers[2].target.IsNone());
        EXPECT_EQ(settings.multiParameters[0].links[0].target, first);
        EXPECT_TRUE(settings.multiParameters[1].links[0].target.IsNone());
        EXPECT_EQ(plugin.GetParameter(0), 1);
        Load(plugin, Save(plugin));
    }
}

TEST_F(Plugin, StateGivesEverythingBack)
{
    // Makes the random settings the same in each run.
    SharedRandom::Seed(7);
    Valtrix plugin;
    // Both snapshot 0 and snapshot 3 get random values, so the state has to carry one that is in
    // use and one that is not.
    plugin.GetEffect().Randomize(1);
    plugin.OnChangePreset(3);
    plugin.GetEffect().Randomize(1);
    plugin.settings.autoGain = true;
    plugin.settings.channelMode = MChannelMode::MidSide;
    plugin.settings.upsamplingFactor = 3;
    const MXMLElement state = Save(plugin);

    Valtrix other;
    // Goes through text, so escaping and the rounding of numbers are tested along with the
    // elements.
    Load(other, Parse(Write(state)));
    EXPECT_EQ(Write(Save(other)), Write(state));
    // Switching back brings up the stored snapshot 0, which shows that its values arrived and not
    // just its element.
    plugin.OnChangePreset(0);
    other.OnChangePreset(0);
    EXPECT_EQ(Write(Save(other)), Write(Save(plugin)));
    EXPECT_EQ(other.GetParameter(7), plugin.GetParameter(7));
}

TEST_F(Plugin, StateGivesTheSameSamplesBack)
{
    // Default-seeded, so a failing round can be repeated. That also makes the order of the draws
    // matter: an added one changes all that follow.
    std::mt19937 random;
    const auto draw = [&] { return std::uniform_real_distribution<double>()(random); };
    // Plays 40 blocks of 50 samples, each at a constant level between -0.5 and 0.5. The jumps from
    // block to block give filters and dynamics something to react to.
    const auto render = [](Valtrix& plugin) {
        plugin.InitProcessing();
        std::vector<float> sound;
        for (int block = 0; block < 40; ++block)
            std::ranges::copy(Play(plugin, 50, std::sin(block * 1.9f) / 2), std::back_inserter(sound));
        return sound;
    };
    for (int round = 0; round < 200; ++round) {
        Valtrix edited, loaded;
        auto& equalizer = static_cast<ValtrixAudioEffectPlugin&>(edited.GetEffect());
        for (int index = 0; index < EffectParameters::Count; ++index)
            if (draw() < 0.5)
                edited.SetParameter(index, draw());
        equalizer.GetEqualizer().Change([&](MEqualizerBase& model) {
            for (BandPoint& band : model.bands) {
                for (const BandSetting* setting : BandSettings::all)
                    if (draw() < 0.6)
                        setting->SetPosition(band, draw());
                auto& points = band.dynamics.gainShape.curve.points;
                // Goes in after the first point, so the curve must already have one. Braces
                // evaluate their draws from left to right, which keeps the sequence repeatable.
                points.insert(points.begin() + 1, { .x = draw(), .y = draw(), .c = draw(), .smoothX1 = draw() });
            }
        });
        Load(loaded, Save(edited));
        // Compares exactly, without tolerance: a setting that lost even a little on its way
        // through the document may show here.
        ASSERT_TRUE(render(edited) == render(loaded)) << "round " << round;
    }
}

TEST_F(Plugin, StateOfNewInstancesIsTheDefaultOne)
{
    Valtrix plugin;
    plugin.SetParameter(1, 0.25);
    plugin.OnChangePreset(2);
    plugin.SetParameter(1, 0.75);
    plugin.bypass = true;
    plugin.SetDefaultSettingsToCurrent();

    // The defaults come from snapshot 2, which was in use when they were taken, so parameter 1
    // starts at 0.75 and not at the 0.25 of snapshot 0. Bypass and the choice of snapshot are not
    // part of them.
    Valtrix other;
    EXPECT_EQ(other.GetParameter(1), 0.75);
    EXPECT_FALSE(other.bypass);
    EXPECT_EQ(other.GetCurrentSnapshot(), 0);
    other.OnChangePreset(1);
    EXPECT_EQ(other.GetParameter(1), 0.75) << "all snapshots begin alike";
}

// An effect with one parameter, which may refuse documents.
struct PickyEffect final : MAudioEffectPlugin {
    // The list points at the member below, so it is valid only as long as this object stays where
    // it is.
    PickyEffect() { description.parameters = { &parameter, 1 }; }
    void Process(const float* const*, float* const*, int) override { }
    void PrepareProcessing(int, double) override { ++preparations; }
    // Refuses by asking for an attribute while loading. Saving passes and does not write that
    // attribute, so this effect's own saves would be refused as well.
    void StoreGuiState(const MXMLDocument& document, MSettingsChange&) override
    {
        if (document.IsLoading())
            document.GetElement().GetRequiredAttribute("Needed");
    }

    static constexpr MSetting level = { .storedName = "Level", .defaultValue = 0.5 };
    MPluginParameter parameter{ level };
    int preparations = 0;
};

TEST_F(Plugin, StateThatIsRefusedChangesNothing)
{
    MCorvaneAudioEffectPlugin plugin("Picky", std::make_unique<PickyEffect>());
    plugin.InitProcessing();
    // A third has no finite binary or decimal form. Restoring it from saved text could return a
    // slightly different number, which the exact comparison below would notice.
    plugin.SetParameter(0, 1.0 / 3);
    const std::string before = Write(Save(plugin));
    EXPECT_NE(
        GetError([&] { Load(plugin, Parse(R"(<x parameterLevel="0.75" AGC="1" Bypass="1" PresetIndex="2"/>)")); }), "");
    EXPECT_EQ(Write(Save(plugin)), before);
    EXPECT_EQ(plugin.GetParameter(0), 1.0 / 3) << "to the last bit";
    // The one preparation is that of InitProcessing above; a refused load must not add another.
    EXPECT_EQ(static_cast<PickyEffect&>(plugin.GetEffect()).preparations, 1) << "the sound goes on";

    // The same level is accepted once the attribute is there, even empty, so it was its absence
    // that caused the refusal.
    Load(plugin, Parse(R"(<x Needed="" parameterLevel="0.75"/>)"));
    EXPECT_EQ(plugin.GetParameter(0), 0.75);
}

TEST_F(Plugin, StateBeyondReasonIsRefused)
{
    const auto repeat = [](const char* text, int count) {
        std::string all;
        while (count-- > 0)
            all += text;
        return all;
    };
    // One more than the limit, the smallest count that must be refused.
    const std::string points = repeat("<Point/>", MXMLDocument::maximalListItems + 1);
    Valtrix plugin;
    EXPECT_EQ(GetError([&] {
        Load(plugin, Parse("<x><Graph><point><DynamicGainShape>" + points + "</DynamicGainShape></point></Graph></x>"));
    }),
        "There are too many elements \"Point\".");
}

TEST_F(Plugin, StateIsSavedAndLoadedWithoutSilencingTheSound)
{
    Valtrix plugin;
    std::atomic<bool> done = false;
    // Saves and loads without pause while this thread plays. The state stays the default one, so
    // each block should still end at the 0.5 that goes in.
    std::thread saver([&] {
        while (!done)
            Load(plugin, Save(plugin));
    });
    for (int block = 0; block < 500; ++block)
        EXPECT_NEAR(Play(plugin, 64).back(), 0.5f, 1e-3) << block;
    // Must be reached before the thread object goes away, since destroying a joinable std::thread
    // ends the program. The loop above therefore uses EXPECT, which carries on after a failure,
    // and not ASSERT, which would return.
    done = true;
    saver.join();
}

TEST_F(Plugin, TakesNoMemoryOnTheAudioThread)
{
    Valtrix plugin;
    std::vector<float> sound(1024, 0.5f);
    // Both inputs read the first half of the buffer, which is also the first output, so processing
    // runs in place and each block feeds the next.
    const float* in[maximalChannels] = { sound.data(), sound.data() };
    float* out[maximalChannels] = { sound.data(), sound.data() + 512 };
    // Counted after the buffer and the plugin have been made, so only the loop is measured.
    const long before = CountAllocations();
    for (int block = 0; block < 20; ++block) {
        // Moves every parameter before each block, through 0, 0.1 and so on up to 0.9, then once
        // more from 0.
        for (int index = 0; index < plugin.GetParameterCount(); ++index)
            plugin.SetParameter(index, block % 10 * 0.1);
        plugin.ProcessMIDIEvent(0, { 0x90, 60, 100 });
        plugin.ProcessAudio(in, out, 512, true);
    }
    EXPECT_EQ(CountAllocations(), before);
}

// Programs come with the audio thread's MIDI; nothing may be loaded there.
TEST_F(Plugin, SwitchesSnapshotsForMIDIPrograms)
{
    Valtrix plugin;
    plugin.SetParameter(1, 0.25);
    // A program change to 9 selects snapshot 1: there are eight, and counting starts over, 9 - 8 =
    // 1. An index of 9 in a document ends at 7 instead.
    plugin.ProcessMIDIEvent(0, { 0xC0, 9, 0 });
    // The switch happens on another thread, so the test waits until the 0.5 of the untouched
    // snapshot 1 appears. If the switch never came, this would not end.
    while (plugin.GetParameter(1) != 0.5)
        std::this_thread::yield();
    EXPECT_EQ(Text(Save(plugin), "PresetIndex"), "1");
    plugin.OnChangePreset(0);
    EXPECT_EQ(plugin.GetParameter(1), 0.25);
}

TEST_F(Plugin, LeadsAutomatedGainsToTheirNewValues)
{
    Valtrix plugin;
    // Turns a text into the parameter's position. The result is dereferenced unchecked, so the
    // text must be one that the parameter can parse.
    const auto set = [&](int index, const char* text) {
        plugin.SetParameter(index, *plugin.ParseParameterValueName(index, text));
    };
    plugin.SetParameter(6, 1);
    set(7, "20000");
    set(8, "6");
    set(9, "0.707107");
    plugin.SetParameter(10, 5 / 13.0); // low shelf
    // Lets the first gain settle. A low shelf raises a constant signal by its full gain, so 6 dB
    // turn 0.01 into 0.0199526.
    Play(plugin, 1024, 0.01f);
    plugin.SetParameter(8, 0.875);
    const std::vector<float> moving = Play(plugin, 1024, 0.01f);
    // The ramp starts at the old gain. It climbs 12 dB in 1024 samples, about 0.0117 dB or 0.135 %
    // each, so the last step is about 0.0794 * 0.00135 = 1.07e-4, just under the limit below.
    EXPECT_NEAR(moving.front(), 0.0199526f, 1e-6);
    for (int i = 1; i < 1024; ++i)
        ASSERT_NEAR(moving[i], moving[i - 1], 1.2e-4) << i; // evenly in dB, so steepest at the end
    // The new gain is 18 dB, 0.01 * 10^(18/20) = 0.0794328. The tolerance here is nearly a whole
    // step of the ramp; the next block has to meet the value closely.
    EXPECT_NEAR(moving.back(), 0.0794328f, 1e-4);
    EXPECT_NEAR(Play(plugin, 1024, 0.01f)[1023], 0.0794328f, 1e-6);
}
