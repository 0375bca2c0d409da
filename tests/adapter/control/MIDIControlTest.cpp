#include "tests/adapter/Support.h"

#include <future>

namespace {

using MIDIControl = Plugin;
constexpr int target = 1; // the input gain, which starts at 0.5

struct Case {
    const char* why;
    const char* attributes;
    std::vector<MMIDIMessage> messages;
    double expected;
};

// The first one of the MIDI or of the note controllers.
void Check(const char* kind, const Case& c, bool isSwitchedOn = true)
{
    Valtrix plugin;
    const std::string text = std::string("<x ") + kind + "sEnabled=\"" + (isSwitchedOn ? "1" : "0") + "\"><" + kind
        + "s><" + kind + "0 Enabled=\"1\" ParameterName=\"Input gain\" " + c.attributes + "/></" + kind + "s></x>";
    Load(plugin, Parse(text));
    for (const MMIDIMessage& message : c.messages)
        plugin.ProcessMIDIEvent(0, message);
    EXPECT_NEAR(plugin.GetParameter(target), c.expected, 1e-6) << c.why;
}

} // namespace

TEST_F(MIDIControl, ControllersMoveTheirTargets)
{
    for (const Case& c : {
             Case{ "an interval", R"(Controller="7" FullRange="4" MaxValue="1")", { { 0xB9, 7, 64 } }, 0.503937 },
             Case{ "without a maximal value it ends at 0", R"(FullRange="4" Value="1")", { { 0xB0, 1, 127 } }, 0 },
             Case{ "without a mode it goes up", R"(Value="0.8" Range="0.1")", { { 0xB0, 1, 127 } }, 0.9 },
             Case{ "inverted", R"(Invert="1")", { { 0xB0, 1, 0 } }, 1 },
             Case{ "another controller", "", { { 0xB0, 2, 127 } }, 0.5 },
             Case{ "only its channel", R"(Channel="5")", { { 0xB4, 1, 0 }, { 0xB5, 1, 127 } }, 0 },
             Case{ "aftertouch", R"(Controller="128")", { { 0xD0, 127, 0 } }, 1 },
             Case{ "pitch bend", R"(Controller="129")", { { 0xE0, 0, 32 } }, 0.25 },
             Case{ "the velocity of ends, too", R"(Controller="130")", { { 0x90, 60, 127 }, { 0x80, 60, 1 } }, 0 },
             Case{ "of beginnings only", R"(Controller="131")", { { 0x90, 60, 127 }, { 0x80, 60, 1 } }, 126 / 127.0 },
         })
        Check("Controller", c);
    Check("Controller", { "all are switched off", "", { { 0xB0, 1, 127 } }, 0.5 }, false);
}

TEST_F(MIDIControl, NotesMoveTheirTargets)
{
    constexpr MMIDIMessage on{ 0x90, 60, 100 }, off{ 0x80, 60, 0 }, bend{ 0xE0, 127, 127 }, bendOn2{ 0xE1, 127, 127 };
    constexpr MMIDIMessage pedalDown{ 0xB0, 64, 127 }, pedalUp{ 0xB0, 64, 0 };
    constexpr double note60 = 0.472560, semitone = 0.008362;
    for (const Case& c : {
             Case{ "logarithmic", "", { on }, note60 },
             Case{ "linear, in an old document", R"(Mode="Logarithmic" Logarithmic="0")", { on }, 0.025188 },
             Case{ "above 20 kHz", R"(Mode="Linear")", { { 0x90, 127, 100 } }, 1 },
             Case{ "a held note glides", "", { on, bend }, note60 + semitone },
             Case{ "one that has ended doesn't", "", { on, off, bend }, note60 },
             Case{ "nor while another channel plays", R"(Channel="1")", { on, off, { 0x91, 90, 100 }, bend }, note60 },
             Case{ "also after the pedal was used", "", { pedalDown, on, off, pedalUp, on, bend }, note60 + semitone },
             Case{ "another channel", R"(Channel="2")", { on }, 0.5 },
             Case{ "not to another channel's note", R"(Channel="1"/><NoteController1 Enabled="1" Channel="2")",
                 { on, { 0x91, 90, 100 }, bend }, note60 + semitone },
             Case{ "nor by its wheel", "", { on, bendOn2 }, note60 },
             Case{ "which a note ignores, too", "", { bendOn2, on }, note60 },
             Case{ "a key holds", R"(Mode="On/Off" Note="60")", { on }, 1 },
             Case{ "and lets go", R"(Mode="On/Off" Note="60")", { on, off }, 0 },
             Case{ "another octave", R"(Mode="On/Off")", { on }, 0.5 },
             Case{ "all octaves", R"x(Mode="On/Off (all octaves)")x", { on }, 1 },
             Case{ "a key switches", R"(Mode="Switch" Note="60")", { on, off }, 0 },
             Case{ "and back", R"x(Mode="Switch (all octaves)")x", { on, off, on, off }, 1 },
             Case{ "also between two low values", R"(Mode="Switch" Note="60" Value="0.1" MaxValue="0.3")",
                 { on, off, on, off, on, off }, 0.1 },
         })
        Check("NoteController", c);
    Check("NoteController", { "all are switched off", "", { on }, 0.5 }, false);
}

TEST_F(MIDIControl, StepsThroughPresetsAtTheThirds)
{
    Valtrix plugin;
    MMIDIControl& midi = plugin.control.GetMIDI();
    Load(plugin, Parse(R"(<x><PreviousNextPresetController Enabled="1" Controller="1"/></x>)"));
    int asked = 0;
    midi.stepPresets = [&](int steps) { asked += steps; };
    // Some hosts say that the pedal is up before it was ever pressed.
    for (const auto& [value, steps] :
        { std::pair(0.0, 0), { 0.5, 0 }, { 0.9, 1 }, { 0.95, 0 }, { 0.2, -1 }, { 0.1, 0 } }) {
        plugin.ProcessMIDIController({}, 0, 1, value);
        EXPECT_EQ(std::exchange(asked, 0), steps) << value;
    }
    midi.setup.presetSwitch.source = MController::VelocityOn;
    plugin.ProcessMIDIEvent(0, { 0x90, 60, 1 });
    plugin.ProcessMIDIEvent(0, { 0x80, 60, 1 });
    EXPECT_EQ(asked, 1);
}

TEST_F(MIDIControl, TellsWindowsWhatCameThoughNothingIsEnabled)
{
    struct Window : MEventTarget {
        void Hear(const MOnMIDIParams& params) { heard.push_back({ params.channel, params.number }); }
        std::vector<std::pair<int, int>> heard;
    } window;
    Valtrix plugin;
    plugin.editor.SetOpen(true);
    plugin.control.GetMIDI().onMIDIController.Connect(&window, &Window::Hear);
    plugin.control.GetMIDI().onMIDINote.Connect(&window, &Window::Hear);
    std::future<void> audio;
    {
        const MLocker busyWindow(GlobalObjectLock::Get());
        audio = std::async(std::launch::async, [&] {
            plugin.ProcessMIDIEvent(0, { 0xB2, 7, 0 });
            plugin.ProcessMIDIEvent(0, { 0x90, 60, 1 });
        });
        ASSERT_EQ(audio.wait_for(std::chrono::seconds(20)), std::future_status::ready) << "it waits for no window";
    }
    plugin.editor.Update();
    EXPECT_EQ(window.heard, (decltype(window.heard){ { 3, 7 }, { 1, 131 }, { 1, 60 } }));

    window.heard.clear();
    plugin.midiState.hasControllerChannels = false;
    plugin.ProcessMIDIEvent(0, { 0xB0, 7, 0 });
    plugin.ProcessMIDIEvent(0, { 0x92, 60, 1 });
    plugin.editor.Update();
    EXPECT_EQ(window.heard, (decltype(window.heard){ { 0, 7 }, { 3, 131 }, { 3, 60 } }));
}

TEST_F(MIDIControl, FreeControllersArePreparedForNamedMultiParameters)
{
    const Valtrix plugin;
    MControlSettings settings;
    settings.multiParameters[0].name = settings.multiParameters[2].name = "Named";
    settings.controllers[1].isEnabled = true;
    const MController used = settings.controllers[1];
    settings.SetDefaultMultiParameterControllers(plugin);
    EXPECT_EQ(settings.controllers[0].target.index, 61);
    EXPECT_EQ(settings.controllers[1], used);
    EXPECT_EQ(settings.controllers[2].target.index, 63);
    EXPECT_EQ(settings.controllers[2].source, 22);
    EXPECT_EQ(settings.controllers[3], MController());
}
