#include "engine/SettingsPath.h"

#include "values/descriptions/BandWidth.h"

#include <cmath>
#include <limits>

namespace {

// Distances are counted in the longest steps that one cross-fade hides. These are such steps:
constexpr double frequencyStep = 0.1; // decades: a third of an octave
constexpr double gainStep = 2; // dB
constexpr double widthStep = 0.025; // up to half a slope of the shelves
constexpr double qStep = 0.3; // of its logarithm
constexpr double wetStep = gainStep / BandPoint::maximalGain;
constexpr double thresholdStep = 0.05;
constexpr double harmonicDepthStep = 0.05;
constexpr double semitoneStep = 0.5; // the last harmonic moves by many times as much

// Further than this is no sweep, however long the block: nobody wants to hear what lies on the way.
constexpr int longestSweep = 5;
constexpr double endless = std::numeric_limits<double>::infinity();

double Distance(double from, double to, double step)
{
    return std::abs(to - from) / step;
}

bool HaveSameLayout(const BandPoint& a, const BandPoint& b)
{
    const BandPoint::Harmonics &aHarmonics = a.harmonics, &bHarmonics = b.harmonics;
    return a.isEnabled == b.isEnabled && a.type == b.type && a.order == b.order && a.isLeft == b.isLeft
        && a.isRight == b.isRight && aHarmonics.isLinear == bHarmonics.isLinear && aHarmonics.areOn == bHarmonics.areOn
        && aHarmonics.maximalCount == bHarmonics.maximalCount;
}

double Distance(const BandPoint::Harmonics& from, const BandPoint::Harmonics& to)
{
    if (from.depth == 0 && to.depth == 0)
        return 0;
    return std::max(
        Distance(from.depth, to.depth, harmonicDepthStep), Distance(from.semitones, to.semitones, semitoneStep));
}

double Distance(const BandPoint::Dynamics& from, const BandPoint::Dynamics& to)
{
    const double fromDepth = from.isEnabled ? from.depth : 0, toDepth = to.isEnabled ? to.depth : 0;
    if (fromDepth == 0 && toDepth == 0)
        return 0;
    if (from.mode != to.mode || from.shape != to.shape || from.usesSideChain != to.usesSideChain)
        return endless;
    return std::max({ Distance(fromDepth, toDepth, gainStep), Distance(from.threshold, to.threshold, thresholdStep),
        Distance(from.levelGain, to.levelGain, gainStep),
        Distance(from.filters.highPass, to.filters.highPass, frequencyStep),
        Distance(from.filters.lowPass, to.filters.lowPass, frequencyStep) });
}

double WidthDistance(double from, double to)
{
    if (from == to)
        return 0;
    return std::max(Distance(from, to, widthStep), std::abs(std::log(GetQFromWidth(from) / GetQFromWidth(to))) / qStep);
}

double Distance(const BandPoint& from, const BandPoint& to)
{
    if (!from.isEnabled && !to.isEnabled)
        return 0;
    if (!HaveSameLayout(from, to))
        return endless;
    return std::max({ Distance(from.frequency, to.frequency, frequencyStep), Distance(from.gain, to.gain, gainStep),
        WidthDistance(from.width, to.width), Distance(from.harmonics, to.harmonics),
        Distance(from.dynamics, to.dynamics) });
}

// The steeper a filter, the longer it rings from a step.
double PassDistance(double from, int fromOrder, double to, int toOrder)
{
    return fromOrder == toOrder ? Distance(from, to, frequencyStep / std::max(1.0, toOrder / 3.0)) : endless;
}

// Without any wet sound, filters that have no gain are gone, too.
double WetDistance(double from, double to)
{
    return (from > 0) == (to > 0) ? Distance(from, to, wetStep) : endless;
}

double Distance(const BandListening& from, const BandListening& to)
{
    if (from.soloBand != to.soloBand || from.monitoredBand != to.monitoredBand || from.isAtPosition != to.isAtPosition)
        return endless;
    if (!to.isAtPosition)
        return 0;
    return std::max(
        std::abs(std::log10(from.frequency / to.frequency)) / frequencyStep, WidthDistance(from.width, to.width));
}

// The numbers that make a way; all else is there with the first step.
auto GetMovingNumbers(BandPoint& band)
{
    BandPoint::Dynamics& dynamics = band.dynamics;
    return std::array{ &band.frequency, &band.gain, &band.width, &band.harmonics.depth, &band.harmonics.semitones,
        &dynamics.depth, &dynamics.threshold, &dynamics.levelGain, &dynamics.filters.highPass,
        &dynamics.filters.lowPass };
}

auto GetMovingNumbers(EqualizerSettings& settings)
{
    return std::array{ &settings.wetAmount, &settings.highPass, &settings.lowPass, &settings.listening.frequency,
        &settings.listening.width };
}

auto GetMovingNumbers(EqualizerLevels& levels)
{
    return std::array{ &levels.inputGain, &levels.outputGain, &levels.softSaturation };
}

// Lets `arrive` assign the target, and takes the numbers back to a share of their way.
void MoveNumbers(auto& settings, double share, const auto& arrive)
{
    const auto numbers = GetMovingNumbers(settings);
    std::array<double, numbers.size()> starts;
    std::ranges::transform(numbers, starts.begin(), [](const double* number) { return *number; });
    arrive();
    for (std::size_t i = 0; i < numbers.size(); ++i)
        *numbers[i] = starts[i] + (*numbers[i] - starts[i]) * share;
}

} // namespace

void SettingsPath::Place::AssignCommon(const EqualizerSettings& source)
{
    settings = source;
    settings.bands = bands;
}

void SettingsPath::Reserve(std::size_t pointCount)
{
    for (Place* place : { &present, &target })
        for (BandPoint& band : place->bands)
            band.dynamics.gainShape.curve.points.reserve(pointCount);
}

void SettingsPath::SetTarget(const EqualizerSettings& settings)
{
    const EqualizerSettings& old = target.settings;
    if (settings.wetAmount != old.wetAmount || settings.listening != old.listening)
        changed.set();
    if (settings.highPass != old.highPass || settings.highPassOrder != old.highPassOrder)
        changed.set(Station::highPass);
    if (settings.lowPass != old.lowPass || settings.lowPassOrder != old.lowPassOrder)
        changed.set(Station::lowPass);
    target.AssignCommon(settings);
    for (int band = 0; band < EqualizerSettings::bandCount; ++band)
        if (target.bands[band] != settings.bands[band]) {
            target.bands[band] = settings.bands[band];
            changed.set(Station::firstBand + band);
        }
}

void SettingsPath::Arrive()
{
    for (int band = 0; band < EqualizerSettings::bandCount; ++band)
        if (changed[Station::firstBand + band])
            present.bands[band] = target.bands[band];
    present.AssignCommon(target.settings);
    present.levels = target.levels;
    changed.reset();
}

SettingsPath::Step SettingsPath::Advance(int stepCount)
{
    Step step{ .changed = changed, .leaping = FindLeaps(stepCount) };
    // Levels alone need no steps: they move with every sample.
    if (step.leaping.any() || changed.none() || stepCount == 1) {
        Arrive();
    } else {
        step.remainingSteps = stepCount;
        MoveBy(1.0 / stepCount);
    }
    return step;
}

Station::Set SettingsPath::FindLeaps(int stepCount) const
{
    const int reach = std::min(stepCount, longestSweep);
    Station::Set leaping;
    for (int station = 0; station < Station::count; ++station)
        leaping[station] = changed[station] && GetDistance(station) > reach;

    // What filters remember is only right for the input gain that they had. And two gains that move against each other
    // would be far too loud halfway.
    const bool inputLeaps = Distance(present.levels.inputGain, target.levels.inputGain, gainStep) > 1;
    const bool outputLeaps = Distance(present.levels.outputGain, target.levels.outputGain, gainStep) > 1;
    if (inputLeaps && (leaping.any() || outputLeaps))
        leaping.set();
    return leaping;
}

double SettingsPath::GetDistance(int station) const
{
    const EqualizerSettings &from = present.settings, &to = target.settings;
    const double listening = Distance(from.listening, to.listening);
    if (station == Station::highPass)
        return std::max(listening, PassDistance(from.highPass, from.highPassOrder, to.highPass, to.highPassOrder));
    if (station == Station::lowPass)
        return std::max(listening, PassDistance(from.lowPass, from.lowPassOrder, to.lowPass, to.lowPassOrder));
    const int band = station - Station::firstBand;
    return std::max(
        { listening, WetDistance(from.wetAmount, to.wetAmount), Distance(from.bands[band], to.bands[band]) });
}

void SettingsPath::MoveBy(double share)
{
    for (int band = 0; band < EqualizerSettings::bandCount; ++band)
        if (changed[Station::firstBand + band])
            MoveNumbers(present.bands[band], share, [&] { present.bands[band] = target.bands[band]; });
    MoveNumbers(present.settings, share, [&] { present.AssignCommon(target.settings); });
    MoveNumbers(present.levels, share, [&] { present.levels = target.levels; });
}
