#include "dsp/generator/MHarmonicsGenerator.h"

#include "core/RoundHalfUp.h"
#include "platform/signal/Vector.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int harmonicCount = MHarmonicSeries::maximalCount;
using Levels = std::array<float, harmonicCount>;

// The random generator for timbres. A stored seed must keep giving the same timbre, so neither this sequence nor the
// order of the draws may change.
class TimbreRandom {
public:
    explicit TimbreRandom(std::uint64_t seed)
        : state((seed + 1) * (seed * 2882400018u))
    {
    }

    // Returns a number from 0 to 1.
    double Draw()
    {
        state = state * 214013 + 2531011;
        return static_cast<double>(state) * 0x1p-64;
    }

private:
    std::uint64_t state;
};

// How well a harmonic goes with the fundamental, from 0 to 1: by its interval, and by how far it is out of tune.
double GetConsonance(int number)
{
    static constexpr double ofInterval[12] = { 1, 0.1, 0.6, 0.3, 0.3, 0.5, 0.15, 0.8, 0.15, 0.4, 0.45, 0.2 };
    const double semitones = 12 * std::log2(number);
    const double nearest = RoundHalfUp(semitones);
    const double detuning = 2 * (semitones - nearest);
    return std::max(ofInterval[static_cast<int>(nearest) % 12] - detuning * detuning, 0.0);
}

double WeighByHarmonicity(double consonance, double harmonicity)
{
    const double liked = harmonicity < 0 ? 1 - consonance : consonance;
    const double strength = std::abs(harmonicity);
    return strength < 0.5 ? std::lerp(1.0, liked, 2 * strength) : std::pow(liked, (strength - 0.5) * 8 + 1);
}

// Mixes a random timbre into the series. share, from 0 to 1, is how much of the series it replaces.
void MixInTimbre(const MHarmonicsGenerator& settings, double share, TimbreRandom& random, MHarmonicSeries& series)
{
    const auto mix = [share](float& old, double made) { old = static_cast<float>(old * (1 - share) + made * share); };
    mix(series.magnitudes[0], std::lerp(settings.fundamentalMinimum, 1.0, random.Draw()));
    mix(series.phases[0], 0);

    // The wider the range of the draws, the more of them fall below zero.
    const double sparseness = std::pow(1 - settings.fullness, 10);
    const double steepness = 10 * settings.slope * settings.slope;
    for (int k = 1; k < harmonicCount; ++k) {
        mix(series.phases[k], random.Draw());
        const double drawn = std::clamp(std::lerp(-1000 * sparseness, 200 * sparseness + 1, random.Draw()), 0.0, 1.0);
        const double height = static_cast<double>(k) / harmonicCount;
        const double tilt = std::pow(settings.slope >= 0 ? height : 1 - height, steepness);
        mix(series.magnitudes[k], drawn * tilt * WeighByHarmonicity(GetConsonance(k + 1), settings.harmonicity));
    }
}

// Each harmonic feeds its octaves.
void AddOctaves(Levels& levels, double amount)
{
    for (int number = harmonicCount / 2; number >= 1; --number) {
        double added = levels[number - 1];
        for (int octave = 2 * number; octave <= harmonicCount && added >= 1e-5; octave *= 2) {
            added *= amount;
            levels[octave - 1] += static_cast<float>(added);
        }
    }
}

void PostProcess(const MHarmonicsGenerator& settings, TimbreRandom& random, Levels& levels)
{
    constexpr double minimalAmount = 1e-5;
    const auto map = [](std::span<float> values, auto function) {
        for (float& value : values)
            value = static_cast<float>(function(value));
    };

    if (settings.sharpen != 0)
        map(levels, [exponent = std::pow(4, settings.sharpen)](double level) { return std::pow(level, exponent); });
    if (settings.noise > minimalAmount)
        map(std::span(levels).subspan(1),
            [&](double level) { return std::clamp(level + (2 * random.Draw() - 1) * settings.noise, 0.0, 1.0); });
    // A gate that opens over the last tenth below its threshold.
    if (const double threshold = settings.clean; threshold > minimalAmount)
        map(levels, [=](double level) { return std::clamp((level - 0.9 * threshold) * 10, 0.0, level); });
    if (settings.compress > minimalAmount)
        map(levels, [knee = 0.5 - settings.compress * 0.499](double level) {
            return level >= knee ? (level - knee) * knee / (1 - knee) + (1 - knee) : level * (1 - knee) / knee;
        });
    if (settings.harmonize > minimalAmount)
        AddOctaves(levels, settings.harmonize);
    VectorClamp(levels.data(), harmonicCount, 0, 1);
}

} // namespace

MHarmonicSeries MHarmonicsGenerator::Generate(const MHarmonicSeries* ofSample) const
{
    MHarmonicSeries series = ofSample != nullptr ? *ofSample : MHarmonicSeries();
    TimbreRandom random(seed);
    if (const double share = ofSample != nullptr ? 1 - sampleRatio : 1; share > 0)
        MixInTimbre(*this, share, random, series);
    if (const float strongest = std::ranges::max(series.magnitudes); strongest > 1e-10f)
        for (float& magnitude : series.magnitudes)
            magnitude /= strongest;
    PostProcess(*this, random, series.magnitudes);
    return series;
}

void MHarmonicsGenerator::Randomize(double amount)
{
    if (amount < 1) {
        for (double* setting : { &harmonicity, &slope, &fullness, &fundamentalMinimum, &sharpen, &noise, &clean,
                 &compress, &harmonize, &sampleRatio }) {
            const double minimum = setting == &harmonicity || setting == &slope || setting == &sharpen ? -1 : 0;
            *setting = std::clamp(*setting + (SharedRandom::Draw() - 16383) / 16384.0 * amount, minimum, 1.0);
        }
        return;
    }

    const auto draw = SharedRandom::DrawPosition;
    const auto drawEveryOtherTime = [&] { return draw() <= 0.5 ? draw() : 0; };
    harmonicity = 2 * std::sqrt(draw()) - 1;
    slope = 2 * std::pow(draw(), 2) - 1;
    fullness = draw();
    fundamentalMinimum = std::sqrt(draw());
    seed = SharedRandom::DrawSeed();
    sharpen = 2 * drawEveryOtherTime() - 1;
    for (double* setting : { &noise, &clean, &compress, &harmonize, &sampleRatio })
        *setting = drawEveryOtherTime();
}
