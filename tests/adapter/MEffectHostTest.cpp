#include "tests/adapter/Support.h"

namespace {

// An effect with one fixed parameter, and temporary ones of these names.
struct ChangingEffect final : MAudioEffectPlugin {
    ChangingEffect() { description.parameters = { &fixed, 1 }; }
    void Replace(std::initializer_list<const char*> names)
    {
        const MLocker held(lock);
        host->DestroyTemporaryAutomationAdapters();
        temporary = std::vector<MPluginParameter>(names.size(), fixed);
        int index = 0;
        for (const char* name : names)
            temporary[index++].name = name;
        description.temporaryParameters = temporary;
        host->RebuildTemporaryAutomationAdapters();
    }
    void OnParameterChange(int index) override { lastChanged = index; }
    void Process(const float* const*, float* const*, int) override { }
    void PrepareProcessing(int, double) override { }

    static constexpr MSetting setting = { .hostName = "Fixed" };
    MPluginParameter fixed{ setting };
    std::vector<MPluginParameter> temporary;
    int lastChanged = -1;
};

// An effect that turns its right channel down for one block after each note.
struct DuckingEffect final : MAudioEffectPlugin, MMIDIListener {
    DuckingEffect()
    {
        description.reportsGainReduction = true;
        description.midiReceiver = this;
        channelMask = 1;
    }
    void ProcessNote(const MNoteEvent&) override { hasHeardNote = true; }
    void Process(const float* const*, float* const*, int) override
    {
        if (std::exchange(hasHeardNote, false))
            description.gainFactors[1] = 0.25f;
    }
    void PrepareProcessing(int, double) override { }

    bool hasHeardNote = false;
};

} // namespace

TEST_F(Plugin, PassesMIDIToItsEffectAndMetersItsGainReduction)
{
    MCorvaneAudioEffectPlugin plugin("Ducking", std::make_unique<DuckingEffect>());
    plugin.InitProcessing();
    plugin.editor.SetOpen(true);
    plugin.ProcessMIDIEvent(0, { 0x95, 60, 100 });
    Play(plugin, 64);
    EXPECT_EQ(plugin.meters.gainReduction.Take(0), 0);
    EXPECT_EQ(plugin.meters.gainReduction.Take(1), 0.75f);
    Play(plugin, 64);
    EXPECT_EQ(plugin.meters.gainReduction.Take(1), 0) << "a factor holds for its block only";
}

TEST_F(Plugin, GivesItsEffectNoMoreBusesThanItTakes)
{
    auto effect = std::make_unique<DuckingEffect>();
    effect->description.inputBusCount = 2;
    effect->description.maximalInputBuses = 1;
    MCorvaneAudioEffectPlugin plugin("Ducking", std::move(effect));
    plugin.InitProcessing();
    EXPECT_EQ(plugin.inputChannelNames.Count(), 4);
    EXPECT_EQ(plugin.GetChannelLayout().inputBuses, 1);
}

TEST_F(Plugin, KeepsItsTargetsWhenTemporaryParametersChange)
{
    MCorvaneAudioEffectPlugin plugin("Changing", std::make_unique<ChangingEffect>());
    auto& effect = static_cast<ChangingEffect&>(plugin.GetEffect());
    const int fixedCount = plugin.GetParameterCount();
    effect.Replace({ "Goes", "Stays" });
    Load(plugin, Parse(R"(<x><MultiParameters><MultiParameter0>
        <Parameter ParameterName="Goes"/><Parameter ParameterName="Stays"/></MultiParameter0></MultiParameters></x>)"));

    effect.Replace({ "Stays", "New", "Newer" });
    EXPECT_EQ(plugin.GetParameterCount(), fixedCount + 3);
    EXPECT_EQ(plugin.GetFixedParameterCount(), fixedCount);
    EXPECT_EQ(plugin.control.GetSettings().multiParameters[0].links.size(), 1u);
    plugin.control.GetMultiParameter(0).SetValue(0.75);
    EXPECT_EQ(effect.temporary[0].value, 0.75);
    EXPECT_EQ(effect.temporary[1].value, 0);
    EXPECT_EQ(effect.lastChanged, 1) << "the indices go on behind the fixed ones";
}

TEST_F(Plugin, OpenEditorHearsThatProcessingWasPreparedAnew)
{
    struct Editor final : MEffectEditor {
        void CreateEditor(void*) override { }
        void ForgetEditor() override { }
        void ProcessUpdate() override { }
        void InitProcessingGUI() override { ++count; }
        int count = 0;
    };
    Valtrix plugin;
    plugin.GetEffect().editor = std::make_unique<Editor>();
    plugin.editor.SetOpen(true);
    plugin.InitProcessing();
    MEventProcessor::GetGlobal().ProcessPosted();
    EXPECT_EQ(static_cast<Editor&>(*plugin.GetEffect().editor).count, 1);
}

namespace {

// Plays a second of a tone, at half the amplitude on the right, and returns the latest peak of each output.
std::array<float, 2> PlaySecond(MAudioPlugin& plugin, double hertz)
{
    constexpr int length = 480;
    std::array<float, 2> peaks{};
    for (int block = 0; block < 100; ++block) {
        float left[length], right[length], sound[2][length];
        for (int i = 0; i < length; ++i) {
            left[i] = static_cast<float>(0.4 * std::sin(hertz * (block * length + i) / 7639.437));
            right[i] = left[i] / 2;
        }
        const float* in[maximalChannels] = { left, right };
        float* out[maximalChannels] = { sound[0], sound[1] };
        plugin.ProcessAudio(in, out, length, true);
        peaks = { std::ranges::max(sound[0]), std::ranges::max(sound[1]) };
    }
    return peaks;
}

} // namespace

TEST_F(Plugin, MetersWhatLeavesIt)
{
    struct Case {
        const char* why;
        bool matchesGain, isBypassed;
        MChannelMode mode;
        double left;
    };
    Valtrix plugin;
    plugin.editor.SetOpen(true);
    auto& effect = static_cast<ValtrixAudioEffectPlugin&>(plugin.GetEffect());
    effect.GetParameterValue(EffectParameters::OutputGain)->SetValue(-12);
    for (const Case& c : {
             Case{ "the effect alone", false, false, MChannelMode::LeftRight, 0.1 },
             Case{ "raised by the automatic gain", true, false, MChannelMode::LeftRight, 0.4 },
             Case{ "mid and side, raised as well", true, false, MChannelMode::MidSide, 0.4 },
             Case{ "bypassed", false, true, MChannelMode::LeftRight, 0.4 },
         }) {
        plugin.bypass = c.isBypassed;
        plugin.ChangeProcessing([&](MProcessingSettings& settings) {
            settings.autoGain = c.matchesGain;
            settings.channelMode = c.mode;
        });
        for (int second = 0; second < 4; ++second) {
            PlaySecond(plugin, 1000);
            plugin.meters.output.Take(0);
        }
        const auto [left, right] = PlaySecond(plugin, 1000);
        EXPECT_NEAR(left, c.left, 0.01) << c.why;
        const float shown = c.mode == MChannelMode::MidSide ? (left + right) / 2 : left;
        EXPECT_NEAR(plugin.meters.output.Take(0), shown, 0.001) << c.why;
    }
}

TEST_F(Plugin, AnalyzesTheMixThatIsHeard)
{
    Valtrix plugin;
    MSpectralAnalyzer& analyzer = static_cast<ValtrixAudioEffectPlugin&>(plugin.GetEffect()).analyzer;
    analyzer.SetDisplay(MSpectralAnalyzer::Display::Hidden); // it also runs while the editor is closed
    analyzer.GetLiveSettings().Change([](MAnalyzerSettings& settings) { settings.isEnabled = true; });
    for (const auto& [factor, mode] : { std::pair(1, MChannelMode::LeftRight), std::pair(2, MChannelMode::LeftRight),
             std::pair(1, MChannelMode::MidSide) }) {
        plugin.ChangeProcessing([&](MProcessingSettings& settings) {
            settings.upsamplingFactor = factor;
            settings.channelMode = mode;
        });
        for (const double hertz : { 500, 4000 }) {
            plugin.bypass = hertz > 1000;
            PlaySecond(plugin, hertz);
            analyzer.CatchUp();
            const MSpectrum spectrum = analyzer.GetSpectrum(MProcessorKind::Average);
            const auto loudest = std::ranges::max_element(spectrum) - spectrum.begin();
            EXPECT_NEAR(20 * std::pow(1000, loudest / 1024.0), hertz, 0.03 * hertz) << factor;
            EXPECT_NEAR(spectrum[loudest], 0.14, 0.015) << "half the amplitude, between two bins a little less";
        }
    }
}
