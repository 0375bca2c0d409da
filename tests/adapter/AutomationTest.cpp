#include "core/text/MFormat.h"
#include "plugin/MParameterLookup.h"
#include "plugin/MUserPreferences.h"
#include "tests/adapter/Support.h"

// Hosts store the numbers in songs.
TEST_F(Plugin, KeepsTheNumbersOfItsParameters)
{
    const Valtrix plugin;
    EXPECT_EQ(plugin.GetParameterCount(), 375);
    struct Case {
        int index;
        const char* id;
        double value;
    };
    for (const Case& c : {
             Case{ 0, "Dry/wet", 1 },
             Case{ 5, "Low-pass", 1 },
             Case{ 8, "Equalizer band 1 - Gain 1", 0.5 },
             Case{ 60, "Equalizer band 5 - Threshold 5", 0 },
             Case{ 61, "MultiParameter 1", 0.5 },
             Case{ 64, "MultiParameter 4", 0.5 },
             Case{ 65, "MultiParameter 1 - Value", 0.5 },
             Case{ 66, "MultiParameter 1 - MaxValue", 0.5 },
             Case{ 80, "MultiParameter 4 - Switch time", 1.0 / 60 },
             Case{ 81, "MultiParameter 1 - Parameter 2 Value", 0.5 },
             Case{ 116, "MultiParameter 4 - Parameter 4 Range", 1 },
             Case{ 117, "MIDI controllers - Controller 1 Enabled", 0 },
             Case{ 276, "MIDI controllers - Controller 32 Invert", 0 },
             Case{ 277, "MIDI note controllers - Note controller 1 Enabled", 0 },
             Case{ 372, "MIDI note controllers - Note controller 32 MaxValue", 1 },
             Case{ 373, "Preset trigger - previous", 0 },
             Case{ 374, "Preset trigger - next", 0 },
         }) {
        EXPECT_EQ(plugin.GetParameterID(c.index), c.id) << c.index;
        EXPECT_NEAR(plugin.GetParameter(c.index), c.value, 1e-9) << c.id;
    }
    int index = 6;
    for (const char* name : { "Enable", "Frequency", "Gain", "Q", "Type", "Harmonics", "Harmonics semitones",
             "Dynamics", "Attack", "Release", "Threshold" })
        EXPECT_EQ(plugin.GetParameterID(index++), Format("Equalizer band 1 - {0} 1", name));
}

TEST_F(Plugin, FindsParametersUnderOldNames)
{
    const Valtrix plugin;
    const MParameterLookup parameters(plugin);
    struct Case {
        const char* why;
        const char* name;
        int index;
    };
    for (const Case& c : {
             Case{ "no name stands for the first parameter", "", 0 },
             Case{ "case doesn't matter", "preset trigger - NEXT", 374 },
             Case{ "without dashes", "MultiParameter 2 Switch time", 72 },
             Case{ "what stood behind in brackets stands in front", "Gain 2 (Equalizer band 2)", 19 },
             Case{ "brackets at the start are dropped", "(Equalizer band 2) Gain 2", 19 },
             Case{ "the most similar one", "Old controller 7 Invert", 151 },
             Case{ "nothing in common with any", "xyz", 0 },
         })
        EXPECT_EQ(parameters.FindParameterByName(c.name), c.index) << c.why;
    EXPECT_EQ(parameters.FindParameterByID("MultiParameter 2 Switch time"), -1);
}

TEST_F(Plugin, NamesItsChannels)
{
    const Valtrix stereo;
    EXPECT_EQ(stereo.inputChannelNames, (MList<MString>{ "In L", "In R", "Sidechain L", "Sidechain R" }));
    EXPECT_EQ(stereo.outputChannelNames, (MList<MString>{ "Out L", "Out R" }));

    MUserPreferences::SetSurroundEnabled(true);
    const Valtrix surround;
    EXPECT_EQ(surround.inputChannelNames.Count(), 16);
    EXPECT_EQ(surround.inputChannelNames[7], "In 7");
    EXPECT_EQ(surround.inputChannelNames[8], "Sidechain 0");
    EXPECT_EQ(surround.outputChannelNames.Count(), 8);
}

TEST_F(Plugin, TellsTheHostOfEveryLatency)
{
    struct Host final : MAudioPluginAdapter {
        void SendAutomation(int, double) override { }
        void SendBypassAutomation(bool) override { }
        void GenerateMIDIEvent(int, const MMIDIMessage&) override { }
        void ReportLatency() override { latency = plugin.GetLatency(); }
        bool ChangeEditorSize(MSize) override { return false; }

        Valtrix plugin;
        int latency = 0;
    } host;
    host.plugin.hostAdapter = &host;
    host.plugin.UpdateUpsamplingFactor(4);
    EXPECT_EQ(host.latency, 384);
    host.plugin.StoreSampleRate(96000);
    host.plugin.InitProcessing();
    EXPECT_EQ(host.latency, 1536) << "a higher rate needs longer filters";
}

TEST_F(Plugin, CorrectsItsOutputGain)
{
    Valtrix plugin;
    struct Case {
        double factor;
        bool done;
        const char* text;
        double dryWet = 1;
    };
    for (const Case& c : {
             Case{ 2, true, "+6.02 dB" },
             Case{ std::nan(""), false, "+6.02 dB" },
             Case{ 1000, true, "+24.00 dB" },
             Case{ 0.5, true, "+24.00 dB", 0 },
             Case{ 0.2512, true, "+0.00 dB", 0.5 },
             Case{ 2, true, "+12.04 dB", 0.1 }, // and not +24 dB, which would blast at 100 %
             Case{ 1.741101, true, "+12.04 dB", 0.1 },
             Case{ 0.5, true, "-24.00 dB", 0.1 },
             Case{ 1.584893, true, "-8.00 dB", 0.25 },
         }) {
        plugin.SetParameter(0, c.dryWet);
        EXPECT_EQ(plugin.ApplyGainCorrection(c.factor), c.done) << c.factor;
        EXPECT_EQ(plugin.GetParameterValueName(2), c.text) << "dry/wet " << c.dryWet;
    }
}

TEST_F(Plugin, HandsTheAutomaticGainOverToItsOutputGainUnheard)
{
    struct Case {
        const char* why;
        int blockLength, upsampling;
        double clickAfter; // seconds
        double dryWet = 1;
        double outputGain = 0.25; // -12 dB
    };
    for (const Case& c : {
             Case{ "blocks shorter than the fade of the output gain", 64, 1, 2.5 },
             Case{ "long blocks", 1024, 1, 2.5 },
             Case{ "the output gain is heard later", 256, 2, 2.5 },
             Case{ "sound is measured from the start", 256, 1, 0.5 },
             Case{ "half of each dB is heard", 256, 1, 2.5, 0.5 },
             Case{ "the output gain falls", 256, 1, 2.5, 1, 0.75 },
         }) {
        Valtrix plugin;
        plugin.SetParameter(0, c.dryWet);
        plugin.SetParameter(2, c.outputGain);
        plugin.ChangeProcessing([&](MProcessingSettings& processing) {
            processing.autoGain = true;
            processing.upsamplingFactor = c.upsampling;
        });
        int position = 0;
        float level = 0.1f;
        const auto play = [&](double seconds) {
            std::vector<double> levels; // of each half wave
            for (const int end = position + static_cast<int>(seconds * 48000); position < end;) {
                std::vector<float> tone(c.blockLength);
                for (float& sample : tone)
                    sample = level * std::sin(static_cast<float>(position++ % 48) * 0.13089969f);
                float* channels[maximalChannels] = { tone.data(), tone.data() };
                plugin.ProcessAudio(channels, channels, c.blockLength, true);
                for (const float sample : tone)
                    levels.push_back(std::abs(sample));
            }
            std::vector<double> peaks;
            for (std::size_t i = 0; i + 24 <= levels.size(); i += 24)
                peaks.push_back(*std::max_element(levels.begin() + i, levels.begin() + i + 24));
            return peaks;
        };
        const auto click = [&] { EXPECT_TRUE(plugin.ApplyGainCorrection(plugin.GetMeasuredGain())) << c.why; };

        play(c.clickAfter);
        click();
        if (c.clickAfter > 2) {
            for (const double peak : play(1))
                ASSERT_NEAR(peak, 0.1, 0.002) << c.why;
        }
        click();
        click();
        EXPECT_NEAR(plugin.GetParameter(2) * 48 - 24, 0, 0.05) << c.why << ": a second click corrects nothing twice";

        level = 0;
        play(1);
        level = 0.1f;
        EXPECT_LT(std::ranges::max(play(0.05)), 0.11) << c.why << ": the next sound begins with a burst";
    }
}

TEST_F(Plugin, AsksForAPresetStepEachTimeThatATriggerRises)
{
    Valtrix plugin; // only for its parameters
    MPresetTrigger trigger;
    plugin.DestroyAutomationAdapters();
    trigger.CreateParameters(plugin);
    plugin.IndexAutomationAdapters();

    struct Case {
        const char* why;
        double previous;
        double next;
        int steps;
    };
    for (const Case& c : {
             Case{ "below two thirds", 0, 0.5, 0 },
             Case{ "exactly there", 0, 2.0 / 3, 1 },
             Case{ "rising on", 0, 1, 0 },
             Case{ "fallen", 0.5, 0.1, 0 },
             Case{ "again", 0.5, 0.9, 1 },
             Case{ "the other one", 1, 0.9, -1 },
         }) {
        plugin.SetParameter(0, c.previous);
        plugin.SetParameter(1, c.next);
        EXPECT_EQ(trigger.TakeSteps(), c.steps) << c.why;
    }
    plugin.DestroyAutomationAdapters();
}
