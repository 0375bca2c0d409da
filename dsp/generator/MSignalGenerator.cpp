#include "dsp/generator/MSignalGenerator.h"

#include "core/MException.h"
#include "core/text/Translate.h"
#include "dsp/generator/SignalGeneratorSettings.h"
#include "io/xml/MXMLDocument.h"
#include "platform/signal/Vector.h"

#include <cmath>

namespace {

void ClampLoaded(std::span<float> values, float minimum)
{
    for (float& value : values)
        value = std::isnan(value) ? 0 : std::clamp(value, minimum, 1.0f);
}

// Saves or loads the values as the element's compressed text.
void StoreFloats(const MXMLDocument& document, std::span<float> values)
{
    const int size = static_cast<int>(values.size_bytes());
    if (document.IsSaving())
        document.GetElement().SetDataFromBuffer(values.data(), size, true);
    else
        document.GetElement().GetDataToBuffer(values.data(), size, true);
}

// Loading skips a child that is missing.
std::optional<MXMLDocument> FindStoredChild(const MXMLDocument& document, const char* name)
{
    if (document.IsLoading() && document.GetElement().FindSubItem(name) == nullptr)
        return std::nullopt;
    return document.GetSubItem(name);
}

void StoreCurve(const MXMLDocument& document, const char* name, MEnvelope& curve)
{
    if (const auto child = FindStoredChild(document, name))
        curve.Store(*child);
}

} // namespace

MSignalGenerator::MSignalGenerator()
{
    envelope.minY = -1;
    envelope.AddEndPoints(0, 0);
    for (MEnvelope::Point& end : envelope.points)
        end.Set(MEnvelope::Point::YFixed, true);
    envelope.points.insert(envelope.points.begin() + 1, { { .x = 0.25, .y = 1 }, { .x = 0.75, .y = -1 } });

    for (int step = 0; step < MStepSequence::maximalCount; ++step)
        steps.values[step] = step % 2 == 0 ? 1.0f : -1.0f;
    steps.isBaseLowest = true;

    transform.AddEndPoints(0, 1);
    amplitudeTransform.minX = amplitudeTransform.minY = -1;
    amplitudeTransform.AddEndPoints(-1, 1);
}

void MSignalGenerator::Reset()
{
    using namespace SignalGeneratorSettings;
    for (const Setting* setting : { &generatorMode, &customShapeDepth, &stepSequencerDepth, &stepBaseLowest,
             &sampleDepth, &count, &analyzedPosition })
        setting->Reset(*this);
    customSample = nullptr;
    operations = {};
    harmonics = {};
    harmonicsGenerator = {};
    RenewAnalysis();
}

void MSignalGenerator::SetCustomSample(const MAudioFileInfo& sound)
{
    const std::int64_t frames = sound.GetFrameCount();
    if (frames < 1)
        throw MException(Translate("Specified sample is empty"));
    const auto period = std::make_shared<MWave>();
    for (int i = 0; i < waveLength; ++i) {
        const float value = sound.channels[0][i * frames / waveLength];
        (*period)[i] = std::isfinite(value) ? value : 0;
    }
    if (const float peak = VectorMaxAbs(period->data(), waveLength); peak > 1e-8f)
        for (float& value : *period)
            value /= peak;
    customSample = period;
}

void MSignalGenerator::SetFromPeriod(const MWave& period)
{
    harmonics = MHarmonicSeries::FromPeriod(period);
    mode = MSignalGeneratorMode::Harmonics;
}

void MSignalGenerator::AnalyzeSample()
{
    const MAudioFileInfo none;
    analysis = std::make_shared<MSampleAnalysis>(sample ? *sample : none, samplePosition);
    if (analysis->harmonics)
        mode = MSignalGeneratorMode::Harmonics;
    GenerateHarmonics();
}

void MSignalGenerator::GenerateHarmonics()
{
    harmonics = harmonicsGenerator.Generate(analysis && analysis->harmonics ? &*analysis->harmonics : nullptr);
}

void MSignalGenerator::Store(const MXMLDocument& document)
{
    if (document.IsLoading())
        mode = MSignalGeneratorMode::Normal; // also for a name that is unknown
    SignalGeneratorSettings::generatorMode.Store(document, *this);
    if (mode == MSignalGeneratorMode::Normal)
        StoreShape(document);
    else
        StoreHarmonics(document.GetSubItem("Harmonics"));
}

void MSignalGenerator::StoreShape(const MXMLDocument& document)
{
    using namespace SignalGeneratorSettings;
    StoreSettings(document, std::array{ &mainShape, &smoothness, &customShapeDepth }, *this);
    StoreCurve(document, "Envelope", envelope);

    if (const auto stored = FindStoredChild(document, "Step")) {
        StoreSettings(*stored, std::array{ &stepCount, &stepSequencerDepth, &stepBaseLowest }, *this);
        const auto used = static_cast<std::size_t>(stepCount.Clamp(steps.count));
        stored->StoreFloatValueArray("Item", 0, std::span(steps.values).first(used));
        stored->StoreByteValueArray("Types", 0, std::span(steps.types).first(used));
        ClampLoaded(steps.values, -1);
        for (std::int8_t& type : steps.types)
            type = std::clamp<std::int8_t>(type, 0, MStepSequence::typeCount - 1);
    }
    StoreCustomSample(document);

    const MXMLDocument stored = document.GetSubItem("Operations");
    StoreSettings(stored, transformations, *this);
    for (int added = 0; added < Operations::harmonicCount; ++added)
        StoreSettings(stored, std::array{ &addedLevels[added], &addedPhases[added] }, *this);
    StoreSettings(stored, std::array{ &transformEnable, &amplitudeTransformEnable }, *this);
    StoreCurve(stored, "Transform", transform);
    StoreCurve(stored, "AmplitudeTransform", amplitudeTransform);
}

void MSignalGenerator::StoreCustomSample(const MXMLDocument& document)
{
    if (document.IsSaving() ? !customSample : !document.GetElement().FindSubItem("CustomSample")) {
        document.GetElement().RemoveSubItems("CustomSample");
        customSample = nullptr;
        customSampleDepth = 0;
        return;
    }
    const MXMLDocument stored = document.GetSubItem("CustomSample");
    SignalGeneratorSettings::sampleDepth.Store(stored, *this);
    const auto period = std::make_shared<MWave>(customSample ? *customSample : MWave());
    StoreFloats(stored, *period);
    ClampLoaded(*period, -1);
    if (document.IsLoading())
        customSample = period;
}

void MSignalGenerator::StoreHarmonics(const MXMLDocument& document)
{
    using namespace SignalGeneratorSettings;
    count.Store(document, *this);
    const auto used = static_cast<std::size_t>(count.Clamp(harmonicCount));
    const std::span magnitudes = std::span(harmonics.magnitudes).first(used);
    const std::span phases = std::span(harmonics.phases).first(used);
    if (const auto storedMagnitudes = FindStoredChild(document, "Magnitudes")) {
        StoreFloats(*storedMagnitudes, magnitudes);
        if (const auto storedPhases = FindStoredChild(document, "Phases"))
            StoreFloats(*storedPhases, phases);
    } else { // the older form
        document.StoreFloatValueArray("X", 0, magnitudes);
        document.StoreFloatValueArray("Y", 0, phases);
    }
    ClampLoaded(magnitudes, 0);
    ClampLoaded(phases, 0);

    StoreSettings(document, timbre, *this);
    StoreSettings(document, postProcessor, *this);
    StoreSettings(document, std::array{ &sampleRatio, &analyzedPosition }, *this);
    document.Store("Seed", harmonicsGenerator.seed, harmonicsGenerator.seed);
    const MString pathBefore = sampleFilePath;
    document.Store("SampleFilePath", sampleFilePath, pathBefore);
    if (document.IsSaving())
        return;
    if (sampleFilePath != pathBefore)
        sample = nullptr;
    RenewAnalysis();
}

void MSignalGenerator::RenewAnalysis()
{
    analysis = sample ? std::make_shared<MSampleAnalysis>(*sample, samplePosition) : nullptr;
}
