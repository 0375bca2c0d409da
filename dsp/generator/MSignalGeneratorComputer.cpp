#include "dsp/generator/MSignalGeneratorComputer.h"

#include "core/RoundHalfUp.h"
#include "dsp/MResampler.h"
#include "dsp/generator/SignalGeneratorSettings.h"
#include "platform/signal/Vector.h"

#include <cmath>
#include <numbers>

namespace {

constexpr int lastPlace = waveLength - 1;
constexpr double widestSmoothing = 256;

// Reads the wave with linear interpolation. The wave is periodic, so any finite position not far below zero is valid.
float ReadBetween(const MWave& wave, double place)
{
    const auto before = static_cast<std::int64_t>(place);
    const auto part = static_cast<float>(place - static_cast<double>(before));
    return (1 - part) * wave[before & lastPlace] + part * wave[(before + 1) & lastPlace];
}

void MixInto(MWave& wave, const MWave& added, double depth)
{
    VectorMultiply(wave.data(), waveLength, static_cast<float>(1 - depth));
    VectorAddScaled(wave.data(), added.data(), waveLength, static_cast<float>(depth));
}

} // namespace

void MSignalGeneratorComputer::Reserve(const MSignalGenerator& generator)
{
    curve.Reserve(std::max({ generator.envelope.points.size(), generator.transform.points.size(),
        generator.amplitudeTransform.points.size() }));
    if (fft.GetSize() != 0)
        return;
    smoothing.SetWidth(widestSmoothing);
    smoothing.ApplyPeriodic(source.data(), wave.data(), waveLength);
    GetSignalShape(0);
    GetStepShape(0);
    fft.Prepare(waveLength);
}

void MSignalGeneratorComputer::Prepare(const MSignalGenerator& generator)
{
    if (generator.mode == MSignalGeneratorMode::Harmonics)
        SumHarmonics(generator);
    else
        ComputeShape(generator);
}

float MSignalGeneratorComputer::ComputeAt(double position) const
{
    return ReadBetween(wave, position * waveLength);
}

void MSignalGeneratorComputer::Resample(auto placeOf)
{
    source = wave;
    for (int i = 0; i < waveLength; ++i)
        wave[i] = ReadBetween(source, placeOf(i));
}

void MSignalGeneratorComputer::RenderCurve(const MEnvelope& envelope, double step, MWave& values)
{
    curve.Prepare(envelope);
    curve.ComputeBlock(values.data(), 0, step, waveLength);
}

void MSignalGeneratorComputer::ComputeShape(const MSignalGenerator& generator)
{
    const MSignalGenerator::Operations& operations = generator.operations;
    MixSources(generator);
    BendTime(operations);
    AddHarmonics(operations);
    if (operations.isTransformEnabled) {
        RenderCurve(generator.transform, 1.0 / lastPlace, places);
        // Smooth segments can overshoot below zero.
        Resample([this](int i) { return (places[i] - std::floor(places[i])) * waveLength; });
    }
    if (const double smoothness = SignalGeneratorSettings::smoothness.Clamp(operations.smoothness); smoothness > 0) {
        // The kernel ignores a change within a whole number, which would make the wave depend on the one before.
        smoothing.SetWidth(0);
        smoothing.SetWidth(smoothness * widestSmoothing);
        smoothing.ApplyPeriodic(wave.data(), wave.data(), waveLength);
    }

    VectorMultiply(wave.data(), waveLength, 1 / std::max(VectorMaxAbs(wave.data(), waveLength), 0.1f));
    if (operations.isAmplitudeTransformEnabled) {
        curve.Prepare(generator.amplitudeTransform);
        for (float& value : wave)
            value = static_cast<float>(curve.ComputeAt(value));
    }
}

void MSignalGeneratorComputer::MixSources(const MSignalGenerator& generator)
{
    const auto isOn = [](double depth) { return depth >= 0.00001; };
    const auto isFull = [](double depth) { return depth >= 0.99999; };
    const double drawn = generator.envelopeDepth;
    const double stepped = generator.stepDepth;
    const double sampled = generator.customSample ? generator.customSampleDepth : 0;
    if (isFull(sampled)) {
        wave = *generator.customSample;
        return;
    }

    wave.fill(0);
    if (!isFull(drawn) && !isFull(stepped)) {
        const double position = SignalGeneratorSettings::mainShape.Clamp(generator.shapePosition);
        const int shape = static_cast<int>(position);
        wave = GetSignalShape(shape);
        MixInto(wave, GetSignalShape(shape + 1), position - shape);
    }
    if (isOn(drawn) && !isFull(stepped)) {
        RenderCurve(generator.envelope, 1.0 / waveLength, source);
        MixInto(wave, source, drawn);
    }
    if (isOn(stepped)) {
        source.fill(0);
        RenderSteps(generator.steps, source, stepped);
        // The step levels are already scaled by the depth. Presets rely on the depth being applied a second time,
        // except when the steps are mixed with the drawn shape alone.
        const bool countsTwice = !isFull(drawn) || isOn(sampled);
        VectorMultiply(wave.data(), waveLength, static_cast<float>(1 - stepped));
        VectorAddScaled(wave.data(), source.data(), waveLength, countsTwice ? static_cast<float>(stepped) : 1);
    }
    if (isOn(sampled))
        MixInto(wave, *generator.customSample, sampled);
}

void MSignalGeneratorComputer::BendTime(const MSignalGenerator::Operations& operations)
{
    using namespace SignalGeneratorSettings;
    const int shift = static_cast<int>(RoundHalfUp(phase.Clamp(operations.phase) * waveLength)) & lastPlace;
    std::rotate(wave.begin(), wave.end() - shift, wave.end());

    // A cubic from corner to corner, with this slope at both.
    if (const double steepness = std::pow(3, skew.Clamp(operations.skew)); steepness != 1)
        Resample([steepness](int i) {
            const double x = static_cast<double>(i) / lastPlace;
            return lastPlace * x * (steepness + x * (3 - 3 * steepness + x * (2 * steepness - 2)));
        });

    if (const double bend = fullSkew.Clamp(operations.fullSkew); bend != 0)
        Resample([bend, exponent = std::pow(10, std::abs(bend))](int i) {
            const double x = static_cast<double>(i) / lastPlace;
            return lastPlace * (bend > 0 ? std::pow(x, exponent) : 1 - std::pow(1 - x, exponent));
        });

    // Each half keeps at least two values.
    constexpr int half = waveLength / 2;
    if (const int split = half + static_cast<int>(halve.Clamp(operations.halve) * (half - 2)); split != half) {
        source = wave;
        MResampler::Process(std::span(source).first(half), std::span(wave).first(split));
        MResampler::Process(std::span(source).subspan(half), std::span(wave).subspan(split));
    }
}

void MSignalGeneratorComputer::AddHarmonics(const MSignalGenerator::Operations& operations)
{
    source = wave;
    for (int added = 0; added < operations.harmonicCount; ++added) {
        const auto amount = static_cast<float>(operations.harmonicAmounts[added]);
        if (amount == 0)
            continue;
        const int number = operations.firstHarmonic + added;
        const double offset = MRange::ClampPosition(operations.harmonicOffsets[added]) * waveLength;
        for (int i = 0; i < waveLength; ++i)
            wave[i] += amount * ReadBetween(source, offset + number * i);
    }
}

void MSignalGeneratorComputer::SumHarmonics(const MSignalGenerator& generator)
{
    wave.fill(0);
    for (int k = 0; k < std::min(generator.harmonicCount, MHarmonicSeries::maximalCount); ++k) {
        const float amplitude = generator.harmonics.magnitudes[k] * generator.harmonics.magnitudes[k];
        const float angle = generator.harmonics.phases[k] * 2 * std::numbers::pi_v<float>;
        wave[2 * k + 2] = amplitude * std::sin(angle);
        wave[2 * k + 3] = -amplitude * std::cos(angle);
    }
    fft.Prepare(waveLength);
    fft.Inverse(wave.data());
    if (const float peak = VectorMaxAbs(wave.data(), waveLength); peak > 1e-10f)
        VectorMultiply(wave.data(), waveLength, 1 / peak);
}
