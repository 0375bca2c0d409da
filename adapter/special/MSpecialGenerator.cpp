#include "adapter/special/MSpecialGenerator.h"

#include "core/text/MFormat.h"
#include "dsp/generator/SignalGeneratorSettings.h"

#include <cmath>

namespace {

using GeneratorField = MSpecialField<MSignalGenerator>;
using GeneratorGroup = MSpecialFieldGroup<MSignalGenerator>;

// The many details of a generator are numbered behind the plugin's own parameters.
constexpr int detailsTag = 78;

std::optional<double> ParseStepShape(const MString& text)
{
    for (int type = 0; type < MStepSequence::typeCount; ++type)
        if (text.EqualsNoCase(GetStepShapeName(type)))
            return type;
    return ParseNumber(text);
}

constinit const MTextCallback stepShapeText(
    [](double type) -> MString { return GetStepShapeName(static_cast<int>(type)); }, ParseStepShape);
// The range of recorded automation has one value more than there are shapes; that value selects the last shape.
constexpr MSetting stepShapeScale
    = { .kind = MSetting::Kind::Integer, .range = { 0, MStepSequence::typeCount }, .text = &stepShapeText };

// Describes a float field. find returns a reference to that float in a generator.
GeneratorField DescribeFloat(MString name, const MSetting& scale, auto find)
{
    return { std::move(name), &scale, [find](const MSignalGenerator& generator) -> double { return find(generator); },
        [find](MSignalGenerator& generator, double value) { find(generator) = static_cast<float>(value); } };
}

void RandomizeSources(MSignalGenerator& generator, double amount)
{
    using namespace SignalGeneratorSettings;
    const auto draw = SharedRandom::DrawPosition;
    mainShape.SetPosition(generator, mainShape.GetPosition(generator) + (2 * draw() - 1) * amount);
    draw();
    generator.envelopeDepth = draw();
    stepSequencerDepth.Set(
        generator, amount < 1 ? generator.stepDepth + (draw() - 0.5) * amount / 2 : std::pow(draw(), 20));
}

GeneratorGroup DescribeSources()
{
    using namespace SignalGeneratorSettings;
    GeneratorGroup group = { .randomize = RandomizeSources };
    for (const Setting* setting : { &mainShape, &customShapeDepth, &stepSequencerDepth, &smoothness })
        group.fields.push_back(GeneratorField::Of(*setting));
    return group;
}

GeneratorGroup DescribeStepValues()
{
    GeneratorGroup group = { "Step sequencer", detailsTag };
    for (int i = 0; i < MStepSequence::maximalCount; ++i)
        group.fields.push_back(DescribeFloat(
            Format("Value {0}", i + 1),
            signedPercents, [i](auto& generator) -> auto& { return generator.steps.values[i]; }));
    return group;
}

GeneratorGroup DescribeStepTypes()
{
    GeneratorGroup group = { "Step sequencer", detailsTag };
    for (int i = 0; i < MStepSequence::maximalCount; ++i)
        group.fields.push_back({ Format("Shape {0}", i + 1), &stepShapeScale,
            [i](const MSignalGenerator& generator) -> double { return generator.steps.types[i]; },
            [i](MSignalGenerator& generator, double type) {
                generator.steps.types[i] = static_cast<std::int8_t>(std::min(type, MStepSequence::typeCount - 1.0));
            } });
    return group;
}

GeneratorGroup DescribeTransformations()
{
    GeneratorGroup group = { "Transformations", detailsTag };
    for (const auto* setting : SignalGeneratorSettings::transformations)
        group.fields.push_back(GeneratorField::Of(*setting, setting->hostName, signedPercents));
    return group;
}

GeneratorGroup DescribeAddedHarmonics()
{
    using namespace SignalGeneratorSettings;
    GeneratorGroup group = { "Shape harmonics", detailsTag };
    for (int i = 0; i < MSignalGenerator::Operations::harmonicCount; ++i) {
        group.fields.push_back(GeneratorField::Of(addedLevels[i], Format("Level {0}", i + 1), signedPercents));
        group.fields.push_back(GeneratorField::Of(addedPhases[i], Format("Phase {0}", i + 1), unsignedPercents));
    }
    return group;
}

GeneratorGroup DescribeHarmonics()
{
    using namespace SignalGeneratorSettings;
    GeneratorGroup group
        = { .minimalRecordTag = detailsTag, .randomize = [](MSignalGenerator& generator, double amount) {
               generator.harmonicsGenerator.Randomize(amount);
               generator.GenerateHarmonics();
           } };
    for (const Setting* setting : { &harmonicity, &slope, &fullness, &fundamentalMinimum, &sampleRatio, &sharpen,
             &noise, &clean, &compress, &harmonize })
        group.fields.emplace_back(GeneratorField::Of(*setting)).derive
            = [](MSignalGenerator& generator) { generator.GenerateHarmonics(); };
    for (int i = 0; i < 64; ++i) {
        group.fields.push_back(DescribeFloat(
            Format("Harmonics - Level {0}", i + 1),
            unsignedPercents, [i](auto& generator) -> auto& { return generator.harmonics.magnitudes[i]; }));
        group.fields.push_back(DescribeFloat(
            Format("Harmonics - Phase {0}", i + 1),
            unsignedPercents, [i](auto& generator) -> auto& { return generator.harmonics.phases[i]; }));
    }
    return group;
}

std::vector<GeneratorGroup> DescribeGenerator(MSpecialGenerator::Harmonics harmonics)
{
    std::vector groups = { DescribeSources(), DescribeStepValues(), DescribeStepTypes(), DescribeTransformations(),
        DescribeAddedHarmonics() };
    if (harmonics == MSpecialGenerator::Harmonics::Automated)
        groups.push_back(DescribeHarmonics());
    return groups;
}

} // namespace

MSpecialGenerator::MSpecialGenerator(MPlugin& effect, MSpecialNames names, Harmonics harmonics, MSignalGenerator first)
    : MSpecialRecord(effect, std::move(names), std::move(first), DescribeGenerator(harmonics))
{
}

void MSpecialGenerator::Store(const MXMLDocument& document, MSettingsChange& change)
{
    MSpecialRecord::Store(document, change);
    if (document.GetElement().FindSubItem(names.identifier) != nullptr)
        MPresetMark::Store(document.GetSubItem(names.identifier), change.Replace(presets.current));
}

bool MSpecialGenerator::StorePreset(const MXMLDocument& preset)
{
    MSignalGenerator stored = Get();
    stored.Store(preset);
    if (preset.IsLoading())
        Change([&](MSignalGenerator& generator) { generator = stored; });
    return true;
}
