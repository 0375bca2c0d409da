#include "adapter/MAudioEffectPluginToAudioPluginAdapter.h"
#include "editors/plugin/MWindowsUser.h"
#include "editors/plugin/parameters/PluginParametersExt.h"
#include "gui/values/MControlValue.h"
#include "tests/support/AllocationCounter.h"
#include "tests/support/MTestUserData.h"
#include "tests/support/gui/MWindowTest.h"
#include "tools/session/MCurvesEffect.h"

#include <gmock/gmock.h>

namespace {

class SpecialParameters : public MWindowTest, private MAudioPluginAdapter {
protected:
    SpecialParameters()
        : MWindowTest(LoadBuiltInStyle())
    {
        MWindowsUser::InstallServices(GetWindows());
        plugin.hostAdapter = this;
        plugin.StoreSampleRate(48000);
        plugin.InitProcessing();
    }
    ~SpecialParameters() override { plugin.DetachHost(); }

    int IndexOf(const MString& id) const
    {
        for (int index = 0; index < plugin.GetParameterCount(); ++index)
            if (plugin.GetParameterID(index) == id)
                return index;
        throw MException("There is no parameter " + id);
    }
    void Set(const MString& id, double position) { plugin.SetParameter(IndexOf(id), position); }
    double Get(const MString& id) const { return plugin.GetParameter(IndexOf(id)); }
    MString TextOf(const MString& id) const { return plugin.GetParameterValueName(IndexOf(id)); }

    // A period of the note has 100 samples.
    using Block = std::array<float, 1000>;
    Block Play()
    {
        Block left = {}, right = {};
        const float* inputs[2 * busStride] = { left.data(), right.data() };
        float* const outputs[2 * busStride] = { left.data(), right.data() };
        plugin.ProcessAudio(inputs, outputs, static_cast<int>(left.size()), true);
        return left;
    }

    MXMLElement Save()
    {
        MXMLElement state("settings");
        plugin.Store(MXMLDocument::Save(state));
        return state;
    }

    const MTestUserData user;
    MAudioEffectPluginToAudioPluginAdapter plugin{ "Curves", std::make_unique<MCurvesEffect>() };
    MCurvesEffect& effect = static_cast<MCurvesEffect&>(plugin.GetEffect());
    std::vector<MString> recorded;

private:
    void SendAutomation(int index, double) override { recorded.push_back(plugin.GetParameterID(index)); }
    void SendBypassAutomation(bool) override { }
    void GenerateMIDIEvent(int, const MMIDIMessage&) override { }
    void ReportLatency() override { }
    bool ChangeEditorSize(MSize) override { return true; }
};

} // namespace

TEST_F(SpecialParameters, AreKnownToHosts)
{
    EXPECT_EQ(IndexOf("Voice - Tremolo - Shape"), 1);
    EXPECT_EQ(IndexOf("Fade - Point 5 smoothness"), 4 + 4 + 11 + 20 + 20);
    const int firstDetail = IndexOf("Preset trigger - next") + 1;
    EXPECT_EQ(IndexOf("Voice - Tremolo - Step sequencer - Value 1"), firstDetail);
    EXPECT_EQ(IndexOf("Voice - Oscillator - Harmonics - Phase 64"), firstDetail + 2 * 82 + 137);

    const struct {
        const char* id;
        double position;
        const char* text;
    } cases[] = {
        { "Voice - Tremolo - Shape", 0.5, "50% More harmonics, 50% Disharmonics" },
        { "Voice - Tremolo - Step sequencer - Value 32", 0.25, "-50.0%" },
        { "Voice - Tremolo - Step sequencer - Shape 2", 19 / 37.0, "Sine saw" },
        { "Voice - Tremolo - Transformations - Phase", 0.75, "50.0%" },
        { "Voice - Tremolo - Shape harmonics - Phase 7", 0.75, "75.0%" },
        { "Voice - Oscillator - Post-processor - Sharpen", 0, "-100.0%" },
        { "ADSR - Attack", 0.5, "625 ms" },
        { "ADSR - Reserved", 0.25, "0.250000" },
        { "Shaper - Point 2 Y", 0.25, "25.0%" },
        { "Fade - Point 1 curvature", 0, "-100.0%" },
    };
    for (const auto& c : cases) {
        Set(c.id, c.position);
        EXPECT_NEAR(Get(c.id), c.position, 1e-7) << c.id;
        EXPECT_EQ(TextOf(c.id), c.text);
        EXPECT_NEAR(plugin.ParseParameterValueName(IndexOf(c.id), c.text).value_or(-1), c.position, 1e-7) << c.id;
    }
    Set("Voice - Tremolo - Step sequencer - Shape 2", 1);
    EXPECT_EQ(effect.tremolo.Get().steps.types[1], 36);
}

TEST_F(SpecialParameters, PointsKeepTheirOrder)
{
    Set("Fade - Point 2 X", 1);
    Set("Fade - Point 1 X", 0.3);
    Set("Fade - Point 4 Y", 0.3);
    EXPECT_DOUBLE_EQ(Get("Fade - Point 2 X"), 1 - 1e-10);
    EXPECT_EQ(Get("Fade - Point 1 X"), 0) << "an end is fixed";
    EXPECT_EQ(TextOf("Fade - Point 4 Y"), "") << "there is no such point";
}

TEST_F(SpecialParameters, AreHeardInRamps)
{
    // The loudest sample of the first and of the last period, without the tremolo.
    effect.tremolo.Change([](MSignalGenerator& edited) { edited.stepDepth = 1, edited.steps.values.fill(1); });
    const auto playLevels = [&] {
        const Block block = Play();
        return std::pair(
            *std::max_element(block.begin(), block.begin() + 100), *std::max_element(block.end() - 100, block.end()));
    };
    Play();
    for (const char* id : { "Level", "Fade - Point 1 Y" }) {
        const float before = playLevels().second;
        Set(id, Get(id) / 4);
        const auto [first, last] = playLevels();
        EXPECT_GT(first, 0.9 * before) << id;
        EXPECT_LT(last, 0.6 * before) << id;
    }
    EXPECT_EQ(effect.level.GetProcessingValue(), 0.125);
}

TEST_F(SpecialParameters, AutomationTakesNoMemory)
{
    effect.oscillator.Change([](MSignalGenerator& edited) {
        edited.mode = MSignalGeneratorMode::Harmonics;
        edited.sampleFilePath = "a path that is too long for any short string.wav";
    });
    effect.adsr.Change([](MADSR& edited) { edited.usesCustomShape = true; });
    Play();
    std::vector<int> indices;
    for (const MPluginAutomationGroup& group : effect.description.automationGroups)
        for (const MAutomationAdapter* adapter : group.special->GetAdapters())
            for (int index = 0; index < adapter->count; ++index)
                indices.push_back(adapter->firstIndex + index);

    const long before = CountAllocations();
    for (const double position : { 1.0, 0.0, 0.3 }) {
        for (const int index : indices)
            plugin.SetParameter(index, position);
        for (const float sample : Play())
            ASSERT_LE(std::abs(sample), 2);
    }
    EXPECT_EQ(CountAllocations(), before);
}

TEST_F(SpecialParameters, DrawnHarmonicsSurviveRampsAndRepeatedValues)
{
    const MString slope = "Voice - Oscillator - Generator - Slope";
    Play();
    Set(slope, 0.3);
    EXPECT_NE(effect.oscillator.Get().harmonics, MHarmonicSeries()) << "they are made anew";
    effect.oscillator.Change([](MSignalGenerator& edited) { edited.harmonics.magnitudes[100] = 0.125; });
    Play();
    Set(slope, static_cast<float>(Get(slope)));
    EXPECT_EQ(effect.oscillator.Get().harmonics.magnitudes[100], 0.125);
}

TEST_F(SpecialParameters, AreRandomisedAndStored)
{
    Set("Shaper - Point 2 Y", 0.25);
    plugin.GenerateRandomSettings(1);
    const auto look = [&] {
        return std::vector{ Get("Voice - Tremolo - Custom morph"), Get("ADSR - Release"), Get("Shaper - Point 2 Y") };
    };
    const std::vector<double> saved = look();
    MXMLElement state = Save();
    plugin.GenerateRandomSettings(1);
    Set("Shaper - Point 2 Y", 1);
    const std::vector<double> other = look();
    EXPECT_THAT(other, testing::Pointwise(testing::Ne(), saved));

    MXMLElement damaged = state;
    damaged.GetOrAddSubItem("Oscillator").AddSubItem("CustomSample");
    EXPECT_THROW(plugin.Store(MXMLDocument::Load(damaged)), MException);
    EXPECT_EQ(look(), other) << "a load that fails changes nothing";
    plugin.Store(MXMLDocument::Load(state));
    EXPECT_THAT(look(), testing::Pointwise(testing::DoubleNear(1e-9), saved));
}

TEST_F(SpecialParameters, AChangeWithoutMemoryLeavesEverythingAsItWas)
{
    plugin.hostAdapter = nullptr; // its list of what it was told takes memory too
    const MSignalGenerator before = effect.tremolo.Get();
    for (long allocation = 1;; ++allocation) {
        try {
            const MMemoryShortage shortage(allocation, MMemoryShortage::Kind::Lasting);
            effect.tremolo.Change([](MSignalGenerator& edited) {
                edited.envelopeDepth = 1;
                edited.transform.points.resize(100, edited.transform.points.back());
            });
            break;
        } catch (const std::bad_alloc&) {
            ASSERT_TRUE(effect.tremolo.Get() == before) << allocation;
            ASSERT_NEAR(effect.tremolo.GetComputer().ComputeAt(0.125), 0.707, 0.001) << allocation;
        }
    }
    EXPECT_NEAR(effect.tremolo.GetComputer().ComputeAt(0.125), 0.5, 0.001);
}

TEST_F(SpecialParameters, GeneratorsAreBredFromTheirPresets)
{
    Set("Voice - Tremolo - Smoothness", 0.5);
    for (const char* name : { "One", "Two" })
        effect.tremolo.presets.AddPreset(effect.tremolo.presets.library.Read(), name);
    Set("Voice - Tremolo - Smoothness", 0);
    for (const char* name : { "One", "Two" })
        plugin.presets.AddPreset(plugin.presets.library.Read(), name);
    ASSERT_GT(plugin.GenerateRandomSettingsSmart(), 0);
    EXPECT_EQ(Get("Voice - Tremolo - Smoothness"), 0.5);
}

TEST_F(SpecialParameters, ThePanelFollowsTheHostAndTellsIt)
{
    MWindow window;
    window.AddClient<PluginParametersExt>("panel", plugin).BuildContainer(&effect);
    Open(window);
    Set("Voice - Tremolo - Shape", 1);
    window.GetTopLevel().ActualiseWindowTree();
    Settle();
    EXPECT_EQ(dynamic_cast<MControlValue*>(Find("Tremolo").FindControl("Shape"))->GetValue()->GetText(), "Mess");
    EXPECT_TRUE(IsUpToDate(window));

    Wheel(*Find("Tremolo").FindControl("Viewer"), 1);
    Click(*Find("Oscillator").FindControl("HarmonicsButton"));
    Click(*Find("Oscillator").FindControl("Generator"));
    Wheel(Find("Fullness"), 1);
    EXPECT_THAT(recorded,
        testing::ElementsAre("Voice - Tremolo - Transformations - Phase", "Voice - Oscillator - Generator - Fullness"));
}
