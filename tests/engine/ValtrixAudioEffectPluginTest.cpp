#include "engine/ValtrixAudioEffectPlugin.h"
#include "core/SharedRandom.h"
#include "tests/io/Support.h"

#include <cmath>
#include <numbers>

// Moves every setting, so that none is at its default.
static void ChangeEverything(ValtrixAudioEffectPlugin& effect)
{
    for (MPluginParameter& parameter : effect.parameters.records)
        parameter.SetPosition(0.3);
    for (int index = 0; index < effect.bandAdapter.count; ++index)
        effect.bandAdapter.SetValue(index, 0.05 + 0.016 * index);
    MEqualizerBase& model = effect.model;
    for (BandPoint& band : model.bands) {
        band.order = 3;
        band.isRight = false;
        band.harmonics.areOn[7] = false;
        band.harmonics.maximalCount = 4;
        band.harmonics.isLinear = true;
        BandPoint::Dynamics& dynamics = band.dynamics;
        dynamics.isEnabled = false;
        dynamics.levelGain = 3;
        dynamics.linkChannels = 0.25;
        dynamics.mode = MDynamicBandEqMode::EntireSpectrum;
        dynamics.shape = MDynamicBandEqShape::Logarithmic;
        dynamics.usesSideChain = true;
        dynamics.filters = { true, 2, 0.5, 3, 0.25 };
        dynamics.gainShape.isEnabled = true;
        dynamics.gainShape.shift = 0.1;
        dynamics.gainShape.scale = 2;
        dynamics.gainShape.curve.points.insert(dynamics.gainShape.curve.points.begin() + 1, { .x = 0.5, .y = 0.125 });
    }
    FrequencyArea bass;
    bass.name = "Bass";
    bass.color = MColor::FromHexString("10203040");
    bass.isEnabled = false;
    bass.row = 2;
    model.areas.items.push_back(bass);
    model.areas.opacity = 0.75;
    model.areas.invertsRows = true;
    model.highPassType = MAudioFilters::HighPassType{ 4 };
    model.lowPassType = MAudioFilters::LowPassType{ 10 };
    model.autoListens = true;
    effect.isBandsPanelCollapsed = true;
}

TEST(ValtrixAudioEffectPlugin, GetsEverySettingBackFromDocuments)
{
    ValtrixAudioEffectPlugin changed;
    ChangeEverything(changed);
    MXMLElement saved("effect");
    changed.Save(saved);

    ValtrixAudioEffectPlugin loaded;
    MXMLElement defaults("effect");
    loaded.Save(defaults);
    MXMLElement document = Parse(Write(saved));
    loaded.Load(document);
    MXMLElement savedAgain("effect");
    loaded.Save(savedAgain);
    EXPECT_EQ(Write(savedAgain), Write(saved));

    // Nothing of the changed settings may be missing from the document, or it would compare equal without them.
    EXPECT_EQ(loaded.model.bands[4].dynamics.gainShape.curve.points[1].y, 0.125);
    EXPECT_EQ(loaded.model.areas.items[0].name, "Bass");
    EXPECT_NEAR(loaded.bandAdapter.GetValue(54), changed.bandAdapter.GetValue(54), 1e-9);
    loaded.Load(defaults);
    MXMLElement defaultsAgain("effect");
    loaded.Save(defaultsAgain);
    EXPECT_EQ(Write(defaultsAgain), Write(defaults)) << "loading defaults leaves nothing of other settings";
}

TEST(ValtrixAudioEffectPlugin, LoadsDamagedDocuments)
{
    ValtrixAudioEffectPlugin effect;
    ChangeEverything(effect);
    MXMLElement document
        = Parse(R"(<effect parameterDepth="nan" parameterGain="1e9" parameterHigh-pass="2.5" HighPassF="3"
        HighPassType="steep"><Graph><point y="40" type="bell"/></Graph></effect>)");
    effect.Load(document);
    EXPECT_EQ(effect.parameters.Get(EffectParameters::DryWet), 1);
    EXPECT_EQ(effect.parameters.Get(EffectParameters::InputGain), 24);
    EXPECT_EQ(effect.parameters.Get(EffectParameters::HighPass), 3) << "the line of the graph counts";
    EXPECT_EQ(static_cast<int>(effect.model.highPassType), 0);
    EXPECT_TRUE(effect.model.bands[0].isEnabled);
    EXPECT_EQ(effect.model.bands[0].gain, 24);
    EXPECT_FALSE(effect.model.bands[2].isEnabled) << "bands that the document lacks are off";
    EXPECT_TRUE(effect.model.areas.items.empty());
}

TEST(ValtrixAudioEffectPlugin, RandomizesWithinTheRanges)
{
    SharedRandom::Seed(1);
    ValtrixAudioEffectPlugin effect;
    effect.parameters.records[EffectParameters::InputGain].SetPosition(0.75);
    effect.Randomize(0.4);
    EXPECT_TRUE(effect.model.bands[2].isEnabled && !effect.model.bands[1].isEnabled) << "half a move is needed";
    for (int i = 0; i < 100; ++i) {
        effect.Randomize(1);
        for (const BandPoint& band : effect.model.bands) {
            EXPECT_TRUE(band.frequency >= BandPoint::lowestFrequency && band.frequency <= BandPoint::highestFrequency);
            EXPECT_LE(std::abs(band.gain), 24);
            EXPECT_TRUE(band.width >= 0 && band.width <= 1);
            EXPECT_LT(static_cast<int>(band.type), ValtrixProcessorFilters::filterTypeCount);
        }
    }
    EXPECT_EQ(effect.parameters.Get(EffectParameters::InputGain), 12) << "gains are never random";
}

// The whole way of a host: a document, blocks with a side chain, and automation while they run.
TEST(ValtrixAudioEffectPlugin, MakesItsSettingsHeard)
{
    ValtrixAudioEffectPlugin effect;
    MXMLElement document = Parse(R"(<effect><Graph><point x="3" y="0" q="1" Dynamics.Depth="-6"
        Dynamics.Threshold="0.5" Dynamics.Mode="Entire spectrum" Dynamics.Shape="Linear" Dynamics.SideChain="1"/>
        </Graph></effect>)");
    effect.Load(document);
    effect.Prepare(2, 48000);

    constexpr int length = 480; // ten periods of 1 kHz
    std::vector<float> sine(length), key(length, std::sqrt(0.5f)), left(length), right(length);
    for (int i = 0; i < length; ++i)
        sine[i] = static_cast<float>(std::sin(2 * std::numbers::pi * i / 48));
    const float* inputs[16] = { sine.data(), sine.data() };
    inputs[8] = inputs[9] = key.data();
    float* outputs[8] = { left.data(), right.data() };
    const auto measureGain = [&] {
        for (int block = 0; block < 200; ++block)
            effect.Process(inputs, outputs, length);
        double power = 0;
        for (const float sample : left)
            power += sample * sample;
        return 10 * std::log10(power / length * 2);
    };
    EXPECT_NEAR(measureGain(), -4.5, 0.001);

    MAutomationAdapter& bands = *effect.description.automationGroups[0].adapter;
    bands.SetValue(7, 0.5); // no dynamics
    bands.SetValue(2, 0.75);
    EXPECT_NEAR(measureGain(), 12, 0.001);
    effect.description.parameters[EffectParameters::OutputGain].SetPosition(0.25);
    EXPECT_NEAR(measureGain(), 0, 0.001);

    SharedRandom::Seed(5);
    effect.Randomize(1);
    const auto before = measureGain();
    effect.UpdateAfterParameterChange();
    EXPECT_NEAR(measureGain(), before, 0.001) << "random settings are heard at once";
}

TEST(ValtrixAudioEffectPlugin, AnalyzesTheChosenSound)
{
    struct Case {
        const char* attributes;
        double level;
    };
    for (const Case& c : { Case{ "", 0.1 }, { R"(UseSideChain="1")", 0.5 }, { R"(UseSideChain="1" Pre="1")", 1 } }) {
        ValtrixAudioEffectPlugin effect;
        MXMLElement document = Parse(std::string(R"(<effect><Analyzer Enabled="1" )") + c.attributes + "/></effect>");
        effect.Load(document);
        effect.parameters.records[EffectParameters::InputGain].SetPosition(4 / 48.0); // -20 dB
        effect.Prepare(1, 48000);
        effect.analyzer.SetDisplay(MSpectralAnalyzer::Display::Shown);

        std::vector<float> sound(4096), key(4096);
        for (int i = 0; i < 4096; ++i) {
            sound[i] = static_cast<float>(std::sin(2 * std::numbers::pi * 85 * i / 4096));
            key[i] = sound[i] / 2;
        }
        const float* inputs[16] = { sound.data() };
        inputs[8] = key.data();
        float* outputs[8] = { sound.data() };
        effect.Process(inputs, outputs, 4096);
        effect.analyzer.CatchUp();
        EXPECT_NEAR(effect.analyzer.GetSpectrum(MProcessorKind::Average)[579], c.level / 2, 1e-4) << c.attributes;
    }
}

TEST(ValtrixAudioEffectPlugin, ALoadBringsNoReleasedSoloBack)
{
    ValtrixAudioEffectPlugin effect;
    MXMLElement state;
    effect.Save(state);
    effect.model.listening.soloBand = 2;
    MSettingsChange change;
    effect.Load(state, change);
    effect.model.listening.soloBand = -1;
    change.Commit(*effect.lock);
    EXPECT_EQ(effect.model.listening.soloBand, -1);
}
