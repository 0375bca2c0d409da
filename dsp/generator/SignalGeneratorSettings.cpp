#include "dsp/generator/SignalGeneratorSettings.h"

#include "values/descriptions/SignalGeneratorShapes.h"
#include "values/descriptions/TextCallbacks.h"

namespace SignalGeneratorSettings {

namespace {

using Generator = MSignalGenerator;
using Operations = Generator::Operations;
template <auto member>
using OfOperations = MField<&Generator::operations, member>;
template <auto member>
using OfTimbre = MField<&Generator::harmonicsGenerator, member>;

constexpr auto always = MSetting::Written::Always;
constexpr MRange bothWays = { -1, 1 };

template <auto array, int index>
struct OfAddedHarmonic {
    static constexpr auto& Of(auto& generator) { return (generator.operations.*array)[index]; }
};

template <int number>
constexpr Setting DescribeAddedLevel(const char* storedName)
{
    return { OfAddedHarmonic<&Operations::harmonicAmounts, number - Operations::firstHarmonic>(),
        { .storedName = storedName, .range = bothWays, .text = &PercentTextCallback } };
}

template <int number>
constexpr Setting DescribeAddedPhase(const char* storedName)
{
    return { OfAddedHarmonic<&Operations::harmonicOffsets, number - Operations::firstHarmonic>(),
        { .storedName = storedName, .text = &DegreesTextCallback } };
}

} // namespace

constinit const Setting generatorMode(MField<&Generator::mode>(), { .storedName = "Mode", .written = always });

constinit const Setting mainShape(MField<&Generator::shapePosition>(),
    { .storedName = "value",
        .label = "Main shape",
        .hostName = "Shape",
        .range = { 0, lastSignalGeneratorShape },
        .defaultValue = 5,
        .text = &SignalGeneratorShapeTextCallback,
        .written = always });
constinit const Setting customShapeDepth(MField<&Generator::envelopeDepth>(),
    { .storedName = "EnvelopeDepth",
        .label = "Custom shape",
        .hostName = "Custom morph",
        .text = &PercentTextCallback,
        .written = always,
        .missing = 0 });
constinit const Setting stepSequencerDepth(MField<&Generator::stepDepth>(),
    { .storedName = "StepDepth",
        .label = "Step sequencer",
        .hostName = "Step sequencer",
        .text = &PercentTextCallback,
        .written = always });
constinit const Setting smoothness(OfOperations<&Operations::smoothness>(),
    { .storedName = "Smoothness",
        .label = "Smoothness",
        .hostName = "Smoothness",
        .text = &PercentTextCallback,
        .written = always });
constinit const Setting stepCount(MField<&Generator::steps, &MStepSequence::count>(),
    { .storedName = "StepItemCount",
        .range = { 1, MStepSequence::maximalCount },
        .defaultValue = 8,
        .written = always });
constinit const Setting stepBaseLowest(
    MField<&Generator::steps, &MStepSequence::isBaseLowest>(), { .storedName = "StepBaseLowest", .defaultValue = 1 });
constinit const Setting sampleDepth(MField<&Generator::customSampleDepth>(),
    { .storedName = "Depth", .label = "Depth", .text = &PercentTextCallback, .written = always });

constinit const Setting phase(OfOperations<&Operations::phase>(),
    { .storedName = "Phase", .label = "Phase", .hostName = "Phase", .range = bothWays, .text = &DegreesTextCallback });
constinit const Setting skew(OfOperations<&Operations::skew>(),
    { .storedName = "Skew", .label = "Skew", .hostName = "Skew", .range = bothWays, .text = &PercentTextCallback });
constinit const Setting fullSkew(OfOperations<&Operations::fullSkew>(),
    { .storedName = "FullSkew",
        .label = "Full skew",
        .hostName = "Full skew",
        .range = bothWays,
        .text = &PercentTextCallback });
constinit const Setting halve(OfOperations<&Operations::halve>(),
    { .storedName = "Halve", .label = "Halve", .hostName = "Halve", .range = bothWays, .text = &PercentTextCallback });
constinit const std::array<Setting, Operations::harmonicCount> addedLevels = { DescribeAddedLevel<2>("Harmonic2"),
    DescribeAddedLevel<3>("Harmonic3"), DescribeAddedLevel<4>("Harmonic4"), DescribeAddedLevel<5>("Harmonic5"),
    DescribeAddedLevel<6>("Harmonic6"), DescribeAddedLevel<7>("Harmonic7"), DescribeAddedLevel<8>("Harmonic8") };
constinit const std::array<Setting, Operations::harmonicCount> addedPhases = { DescribeAddedPhase<2>("HarmonicPhase2"),
    DescribeAddedPhase<3>("HarmonicPhase3"), DescribeAddedPhase<4>("HarmonicPhase4"),
    DescribeAddedPhase<5>("HarmonicPhase5"), DescribeAddedPhase<6>("HarmonicPhase6"),
    DescribeAddedPhase<7>("HarmonicPhase7"), DescribeAddedPhase<8>("HarmonicPhase8") };
constinit const Setting transformEnable(
    OfOperations<&Operations::isTransformEnabled>(), { .storedName = "TransformEnable" });
constinit const Setting amplitudeTransformEnable(
    OfOperations<&Operations::isAmplitudeTransformEnabled>(), { .storedName = "AmplitudeTransformEnable" });

constinit const Setting count(MField<&Generator::harmonicCount>(),
    { .storedName = "Count",
        .label = "Count",
        .range = { 1, MHarmonicSeries::maximalCount },
        .defaultValue = 32,
        .written = always });
constinit const Setting analyzedPosition(MField<&Generator::samplePosition>(),
    { .storedName = "SamplePosition", .defaultValue = 0.2, .text = &PercentTextCallback, .written = always });

constinit const Setting harmonicity(OfTimbre<&MHarmonicsGenerator::harmonicity>(),
    { .storedName = "Harmonicity",
        .label = "Harmonicity",
        .hostName = "Generator - Harmonicity",
        .range = bothWays,
        .defaultValue = 0.5,
        .text = &PercentTextCallback,
        .written = always,
        .help = "<name>Harmonicity</name> controls the ratio between natural harmonics and those, which sound "
                "disharmonically (despite the title \"harmonics\"). Assuming 1st harmonic is the fundamental, 2nd "
                "harmonic is 1 octave above, 4th is 2 octaves above, both can be considered very natural. 3rd harmonic "
                "is a 1 octave and 5th above the fundamental, and is still pretty harmonic, but less than octaves. 5th "
                "harmonic is 2 octaves and major 3rd above the fundamental. Such a tone may sound very disharmonic in "
                "minor scales for example. Higher harmonics are often very disharmonic and create typical ringing "
                "timbres. <p>When harmonicity parameter is set to 100%, only octaves are allowed. By lowering the "
                "value more and more disharmonic harmonics are created and with 0% all frequencies are allowed. For "
                "values below 0% disharmonics are preferred, hence you can expect more ringing timbres." });
constinit const Setting slope(OfTimbre<&MHarmonicsGenerator::slope>(),
    { .storedName = "Slope",
        .label = "Slope",
        .hostName = "Generator - Slope",
        .range = bothWays,
        .defaultValue = -0.5,
        .text = &PercentTextCallback,
        .written = always,
        .help = "<name>Slope</name> defines the amount of higher harmonics compared to lower ones. When 0%, the "
                "higher harmonics have the same levels as lower ones. Typically you use values below 0%, which "
                "attenuates the higher harmonics making the resulting sound darker. Similarly values above 0% "
                "make the sound brighter." });
constinit const Setting fullness(OfTimbre<&MHarmonicsGenerator::fullness>(),
    { .storedName = "Fullness",
        .label = "Fullness",
        .hostName = "Generator - Fullness",
        .defaultValue = 0.5,
        .text = &PercentTextCallback,
        .written = always,
        .help = "<name>Fullness</name> controls the number of generated harmonics. With values around 0% the resulting "
                "timbres will contain only a few harmonics making the sound clear. Higher values increase number of "
                "harmonics making the timbre rich." });
constinit const Setting fundamentalMinimum(OfTimbre<&MHarmonicsGenerator::fundamentalMinimum>(),
    { .storedName = "FundamentalMinimum",
        .label = "Fundamental minimum",
        .hostName = "Generator - Fundamental minimum",
        .defaultValue = 0.75,
        .text = &PercentTextCallback,
        .written = always,
        .help = "<name>Fundamental minimum</name> controls the minimum level of the fundamental (1st harmonic). "
                "Most sounds have the fundamental very strong as it carries the pitch." });
constinit const Setting sampleRatio(OfTimbre<&MHarmonicsGenerator::sampleRatio>(),
    { .storedName = "SampleRatio",
        .label = "Sample ratio",
        .hostName = "Generator - Sample ratio",
        .defaultValue = 1,
        .text = &PercentTextCallback,
        .written = always,
        .help = "<name>Sample ratio</name> controls the ratio between the harmonics generator and the sample "
                "analyzer. When this is 0% the sample analyzer is disabled. When this is 100% the harmonics "
                "generator is disabled." });

constinit const Setting sharpen(OfTimbre<&MHarmonicsGenerator::sharpen>(),
    { .storedName = "PostProcess.Sharpen",
        .label = "Sharpen",
        .hostName = "Post-processor - Sharpen",
        .range = bothWays,
        .text = &PercentTextCallback,
        .help = "<name>Sharpen</name> is a sort of soft compression/expanding unit. Values below 0% increase the level "
                "of quiet harmonics, while values above 0% decrease it." });
constinit const Setting noise(OfTimbre<&MHarmonicsGenerator::noise>(),
    { .storedName = "PostProcess.Noise",
        .label = "Noise",
        .hostName = "Post-processor - Noise",
        .text = &PercentTextCallback,
        .help = "<name>Noise</name> defines amount of noise added to the timbre. Noise can make the results dirty"
                " providing much richer timbres." });
constinit const Setting clean(OfTimbre<&MHarmonicsGenerator::clean>(),
    { .storedName = "PostProcess.Clean",
        .label = "Clean",
        .hostName = "Post-processor - Clean",
        .text = &PercentTextCallback,
        .help = "<name>Clean</name> controls the threshold of a gate. It basically attenuates or removes "
                "harmonics below this level making the output cleaner." });
constinit const Setting compress(OfTimbre<&MHarmonicsGenerator::compress>(),
    { .storedName = "PostProcess.Compress",
        .label = "Compress",
        .hostName = "Post-processor - Compress",
        .text = &PercentTextCallback,
        .help = "<name>Compress</name> reduces the dynamic range of the harmonics by increasing levels of the silent "
                "ones, but keeping levels of the loud ones." });
constinit const Setting harmonize(OfTimbre<&MHarmonicsGenerator::harmonize>(),
    { .storedName = "PostProcess.Harmonize",
        .label = "Harmonize",
        .hostName = "Post-processor - Harmonize",
        .text = &PercentTextCallback,
        .help = "<name>Harmonize</name> creates additional higher harmonics from existing ones. This is "
                "especially useful to transform rich dirty disharmonic timbres into similarly rich but more "
                "harmonic timbres." });

} // namespace SignalGeneratorSettings
