#include "core/MException.h"
#include "core/text/UTF8.h"
#include "dsp/generator/MADSRComputer.h"
#include "dsp/generator/MSignalGeneratorComputer.h"
#include "io/xml/MXMLDocument.h"
#include "tests/support/PrintText.h"

#include <cmath>
#include <gmock/gmock.h>
#include <numbers>

namespace {

using Generator = MSignalGenerator;

MWave Compute(const Generator& generator)
{
    const auto computer = std::make_unique<MSignalGeneratorComputer>();
    computer->Prepare(generator);
    return computer->GetWave();
}

double Sine(double turns)
{
    return std::sin(2 * std::numbers::pi * turns);
}

std::shared_ptr<MAudioFileInfo> MakeTone(int frames, double period, double sampleRate = 44100)
{
    std::vector<float> sound(frames);
    for (int i = 0; i < frames; ++i)
        sound[i] = static_cast<float>(0.6 * Sine(i / period) + 0.15 * Sine(3 * i / period));
    return std::make_shared<MAudioFileInfo>(MAudioFileInfo{ .channels = { sound }, .sampleRate = sampleRate });
}

Generator Reload(Generator generator, Generator into = {})
{
    MXMLElement element("generator");
    generator.Store(MXMLDocument::Save(element));
    into.Store(MXMLDocument::Load(element));
    return into;
}

} // namespace

TEST(SignalGenerator, MakesTheWaveOfItsSettings)
{
    const struct {
        const char* why;
        void (*set)(Generator&);
        double (*expected)(double x);
    } cases[] = {
        { "a new one is a sine", [](Generator&) {}, Sine },
        { "and so is its fundamental", [](Generator& g) { g.mode = MSignalGeneratorMode::Harmonics; }, Sine },
        { "two saws are blended", [](Generator& g) { g.shapePosition = 12.5; }, [](double x) { return 1 - 1.5 * x; } },
        { "the phase delays", [](Generator& g) { g.operations.phase = -0.25; },
            [](double x) { return Sine(x + 0.25); } },
        { "skew", [](Generator& g) { g.operations.skew = 1; },
            [](double x) { return Sine(x * (3 + x * (4 * x - 6))); } },
        { "full skew", [](Generator& g) { g.operations.fullSkew = -std::log10(2); },
            [](double x) { return Sine(1 - (1 - x) * (1 - x)); } },
        { "halving", [](Generator& g) { g.operations.halve = 0.5; },
            [](double x) { return Sine(x < 0.75 ? x / 1.5 : 2 * x - 1); } },
        { "an added harmonic with its offset",
            [](Generator& g) { g.operations.harmonicAmounts[1] = 0.5, g.operations.harmonicOffsets[1] = 0.5; },
            [](double x) { return (Sine(x) - 0.5 * Sine(3 * x)) / 1.5; } },
        { "the drawn shape", [](Generator& g) { g.envelopeDepth = 1; },
            [](double x) { return std::asin(Sine(x)) * 2 / std::numbers::pi; } },
        { "a weak wave is raised ten times only", [](Generator& g) { g.stepDepth = 1, g.steps.values.fill(0.05f); },
            [](double) { return 0.5; } },
        { "the depth of steps counts twice", [](Generator& g) { g.stepDepth = 0.5, g.steps.values.fill(1); },
            [](double x) { return (0.5 * Sine(x) + 0.25) / 0.75; } },
        { "shaped steps rise from the bottom",
            [](Generator& g) { g.stepDepth = 1, g.steps.count = 1, g.steps.types[0] = 3; },
            [](double x) { return 2 * x * x - 1; } },
        { "the transform reads elsewhere",
            [](Generator& g) { g.operations.isTransformEnabled = true, g.transform.points[1].y = 0.5; },
            [](double x) { return Sine(x / 2); } },
        { "the amplitude transform comes last",
            [](Generator& g) { g.operations.isAmplitudeTransformEnabled = true, g.amplitudeTransform.points[1].y = 0; },
            [](double x) { return (Sine(x) - 1) / 2; } },
        { "smoothing wraps around", [](Generator& g) { g.operations.smoothness = 1; }, Sine },
    };
    for (const auto& c : cases) {
        Generator generator;
        c.set(generator);
        const MWave wave = Compute(generator);
        double worst = 0;
        for (int i = 0; i < waveLength; ++i)
            worst = std::max(worst, std::abs(wave[i] - c.expected(double(i) / waveLength)));
        EXPECT_LT(worst, 0.004) << c.why;
    }
}

TEST(SignalGenerator, HasItsTables)
{
    EXPECT_NEAR(GetSignalShape(10)[1024], 0.9330, 1e-4);
    EXPECT_FLOAT_EQ(GetSignalShape(11)[4098], -2 / 15.0f);
    EXPECT_FLOAT_EQ(GetSignalShape(14)[0], float(38 * 2.0 / 32767 - 1));
    EXPECT_EQ(GetStepShape(36)[23], GetStepShape(28)[1000]);
    EXPECT_STREQ(GetStepShapeName(17), "Saw");
    EXPECT_NEAR(GetStepShape(17)[511], 1, 0.001);

    MWave wave;
    RenderSteps({ .count = 3, .values = { 0.25, 0.5, 0.75 }, .types = { 0, 0, 15 }, .isBaseLowest = true }, wave);
    EXPECT_EQ(std::ranges::count(wave, 0.25f), 2730);
    EXPECT_EQ(std::ranges::count(wave, 0.5f), 2731);
    EXPECT_EQ(wave[5461], -1);
    EXPECT_EQ(wave.back(), 0.75);
}

TEST(SignalGenerator, ASeedStandsForItsTimbre)
{
    Generator generator;
    generator.Reset();
    generator.harmonicsGenerator.seed = 1;
    generator.AnalyzeSample();
    EXPECT_EQ(generator.analysis->text, "Sample not loaded or too short.");
    int k = 0;
    for (const double expected : { 0.757391, 1.0, 0.0, 0.318468, 0.032220, 0.0, 0.0, 0.037328 })
        EXPECT_NEAR(generator.harmonics.magnitudes[k++], expected, 1e-6) << k;
}

TEST(SignalGenerator, PostProcessesTheHarmonics)
{
    const MHarmonicSeries given = { .magnitudes = { 1, 0, 0.25f, 0, 0.475f } };
    const struct {
        MHarmonicsGenerator settings;
        int index;
        double expected;
    } cases[] = { { { .sharpen = 0.5 }, 2, 0.0625 }, { { .clean = 0.5 }, 2, 0 }, { { .clean = 0.5 }, 4, 0.25 },
        { { .compress = 0.25 / 0.499 }, 2, 0.75 }, { { .harmonize = 0.5 }, 11, 0.0625 } };
    for (const auto& c : cases)
        EXPECT_NEAR(c.settings.Generate(&given).magnitudes[c.index], c.expected, 1e-6) << &c - cases;
}

TEST(SignalGenerator, ConvertsItsShapeToHarmonics)
{
    Generator generator;
    generator.shapePosition = 7;
    generator.operations.phase = 0.1;
    const MWave before = Compute(generator);
    generator.SetFromPeriod(before);
    generator.shapePosition = 0;
    const MWave after = Compute(generator);
    for (int i = 0; i < waveLength; i += 37)
        ASSERT_NEAR(after[i], before[i], 1e-3);
}

TEST(SignalGenerator, TakesHarmonicsFromASample)
{
    Generator generator;
    generator.sample = MakeTone(44100, 200);
    generator.AnalyzeSample();
    EXPECT_THAT(ToUTF8(generator.analysis->text), testing::HasSubstr("Detected pitch 220."));
    EXPECT_EQ(generator.harmonics.magnitudes[0], 1);
    EXPECT_NEAR(generator.harmonics.magnitudes[2], 0.5, 0.02);

    // None of these may read past its end, or leave something that is no number.
    const auto broken = MakeTone(20000, 200), constant = MakeTone(8192, 1e9), late = MakeTone(8193, 8191.5);
    std::fill_n(broken->channels[0].begin() + 3700, 50, NAN);
    for (const auto& sample :
        { broken, constant, late, MakeTone(9000, 2000), MakeTone(9000, 4, 1), MakeTone(9000, 50, 4e9) }) {
        generator.sample = sample;
        generator.AnalyzeSample();
        generator.SetCustomSample(*sample);
        generator.customSampleDepth = 0.5;
        for (const auto mode : { MSignalGeneratorMode::Normal, MSignalGeneratorMode::Harmonics }) {
            generator.mode = mode;
            EXPECT_TRUE(std::ranges::all_of(Compute(generator), [](float value) { return std::abs(value) <= 1.001; }));
        }
    }
    EXPECT_THROW(generator.SetCustomSample({}), MException);
}

TEST(SignalGenerator, IsTheSameAfterSavingAndLoading)
{
    Generator generator;
    generator.shapePosition = 8.25;
    generator.envelopeDepth = generator.stepDepth = generator.customSampleDepth = 0.25;
    generator.envelope.points[1].y = generator.transform.points[0].y = generator.amplitudeTransform.points[0].y = 0.5;
    generator.steps.count = 3;
    generator.steps.types[1] = 22;
    generator.steps.isBaseLowest = false;
    generator.operations
        = { 0.5, -0.25, 0.125, -0.75, { 0, 0, 0, 0, 0, 0, 0.5 }, { 0, 0, 0, 0, 0, 0, 0.25 }, true, 0.5, true };
    generator.SetCustomSample(*MakeTone(300, 100));
    EXPECT_EQ(Compute(Reload(generator)), Compute(generator));
    EXPECT_EQ(Reload({}, generator).customSample, nullptr);

    generator.mode = MSignalGeneratorMode::Harmonics;
    generator.harmonicCount = 256;
    generator.harmonicsGenerator = { .slope = 0.25, .seed = ~0ull - 5, .noise = 0.5 };
    generator.GenerateHarmonics();
    const Generator loaded = Reload(generator);
    EXPECT_TRUE(loaded.harmonics == generator.harmonics && loaded.harmonicsGenerator == generator.harmonicsGenerator);
    MXMLElement saved("generator");
    generator.Store(MXMLDocument::Save(saved));
    EXPECT_EQ(saved.GetRequiredSubItem("Harmonics").GetAttribute("Seed"), "18446744073709551610");

    Generator other;
    other.sampleFilePath = "other.wav";
    other.sample = MakeTone(10, 5);
    EXPECT_EQ(Reload(generator, other).sample, nullptr) << "it belongs to another path";
}

TEST(SignalGenerator, ClampsWhatDocumentsHold)
{
    MXMLElement element("generator");
    element.SetAttribute("Mode", "Sine");
    element.SetAttribute("value", "-3");
    for (const char* name : { "StepItemCount", "StepDepth", "Item0", "Types0" })
        element.GetOrAddSubItem("Step").SetAttribute(name, "100");
    for (const char* name : { "Halve", "Skew", "Phase", "HarmonicPhase2", "Harmonic2" })
        element.GetOrAddSubItem("Operations").SetAttribute(name, "-1e300");
    Generator generator;
    generator.mode = MSignalGeneratorMode::Harmonics;
    generator.Store(MXMLDocument::Load(element));
    EXPECT_EQ(generator.shapePosition, 0);
    EXPECT_EQ(generator.steps.count, 32);
    EXPECT_EQ(generator.steps.types[0], 36);
    EXPECT_EQ(generator.operations.halve, -1);
    Compute(generator);

    element.SetAttribute("Mode", "harmonics");
    element.GetOrAddSubItem("Harmonics").SetAttribute("Count", "100000");
    element.GetOrAddSubItem("Harmonics").SetAttribute("X1", "7");
    generator.Store(MXMLDocument::Load(element));
    EXPECT_EQ(generator.harmonicCount, 256);
    EXPECT_EQ(generator.harmonics.magnitudes[1], 1) << "from the older form";

    element.GetOrAddSubItem("Harmonics").AddSubItem("Magnitudes").SetDataFromBuffer("four", 4, true);
    EXPECT_THROW(generator.Store(MXMLDocument::Load(element)), MException);
}

TEST(ADSR, RunsThroughItsStages)
{
    MADSR adsr;
    adsr.delay = adsr.attack = adsr.hold = adsr.decay = adsr.release = 0.5;
    adsr.sustain = 0.5;
    adsr.timeScale = 2;
    MADSRComputer computer;
    computer.Prepare(adsr);
    for (const auto& [time, level] :
        { std::pair(0.5, 0.0), { 1.5, 0.5 }, { 2.5, 1 }, { 3.5, 0.75 }, { 4.05, 0.5 }, { 4.6, 0.25 }, { 9, 0 } })
        EXPECT_NEAR(computer.ComputeAt(time), level, 1e-9) << time;

    adsr.usesCustomShape = true;
    adsr.attackEnvelope.points[1].y = 0.8;
    computer.Prepare(adsr);
    for (const auto& [time, level] : { std::pair(0.5, 0.4), { 1.05, 0.8 }, { 1.6, 0.4 }, { 2.1, 0 } })
        EXPECT_NEAR(computer.ComputeAt(time), level, 1e-9) << "drawn, at " << time;

    MADSR bent;
    bent.decay = bent.smoothing = bent.attackShape = 1;
    bent.decayShape = -1;
    bent.sustain = 0.5;
    computer.Prepare(bent);
    EXPECT_EQ(computer.ComputeAt(0.16), 1) << "its rounded corner would reach 2";

    adsr.delay = adsr.attack = adsr.hold = adsr.decay = adsr.release = 0;
    adsr.smoothing = 1;
    for (const bool isDrawn : { false, true }) {
        adsr.usesCustomShape = isDrawn;
        computer.Prepare(adsr);
        for (const double time : { 0.0, 0.05, 0.1, 0.2 })
            EXPECT_LE(std::abs(computer.ComputeAt(time)), 1) << "stages without a length, at " << time;
    }
}
