#include "engine/SettingsPath.h"

#include "values/descriptions/BandWidth.h"

#include <cmath>
#include <limits>

namespace {

// Distances between settings are counted in steps: the largest changes that one cross-fade hides.
constexpr double frequencyStep = 0.1; // decades: a third of an octave
constexpr double gainStep = 2; // dB
constexpr double widthStep = 0.025; // up to half a slope of the shelves
constexpr double qStep = 0.3; // of its logarithm
constexpr double thresholdStep = 0.05;
constexpr double harmonicDepthStep = 0.05;
constexpr double semitoneStep = 0.5; // the last harmonic moves by many times as much

// Dry/wet and the gain of a peak always glide, because a band that restarted would let the tone through that it is
// suppressing. A large change takes several steps of this many dB, if need be beyond the end of the block.
constexpr double peakGainStep = 6, shelfGainStep = 3;
// The largest gain change in dB for which a shelf or slope glides; beyond it a leap arrives sooner.
constexpr double longestShelfGlide = 12;
// During a transition the sound may be this many dB louder than at either end.
constexpr double harmlessRise = 3;
// When a boost falls by more than this many dB, the bands after it can't keep suppressing their tones anyway.
constexpr double deepFall = 12;
// Two opposite fades of up to this many dB stay below harmlessRise halfway.
constexpr double harmlessFall = 9;

// The most steps that a setting glides, however long the block. A larger change leaps, since nobody wants to hear what
// lies between.
constexpr int longestSweep = 5;
constexpr double endless = std::numeric_limits<double>::infinity();

double Distance(double from, double to, double step)
{
    return std::abs(to - from) / step;
}

const ValtrixProcessorFilters::FilterKindTraits& GetKindTraits(const BandPoint& band)
{
    return GetTraits(GetTraits(band.type).kind);
}

bool IsPeak(const BandPoint& band)
{
    return band.type == ValtrixProcessorFilters::FilterType::Peak;
}

bool HaveSameLayout(const BandPoint& a, const BandPoint& b)
{
    const BandPoint::Harmonics &aHarmonics = a.harmonics, &bHarmonics = b.harmonics;
    const bool haveSameHarmonics = (aHarmonics.depth == 0 && bHarmonics.depth == 0)
        || (aHarmonics.isLinear == bHarmonics.isLinear && aHarmonics.areOn == bHarmonics.areOn
            && aHarmonics.maximalCount == bHarmonics.maximalCount);
    return a.isEnabled == b.isEnabled && a.type == b.type && (a.order == b.order || !GetKindTraits(a).hasOrder)
        && a.isLeft == b.isLeft && a.isRight == b.isRight && haveSameHarmonics;
}

// A band's gain and dynamic depth in dB, scaled by dry/wet. Both are 0 for a type without gain.
struct HeardGains {
    HeardGains(const EqualizerSettings& settings, int index)
    {
        const BandPoint& band = settings.bands[index];
        if (!band.isEnabled || !GetKindTraits(band).hasGain)
            return;
        gain = settings.wetAmount * band.gain;
        depth = band.dynamics.isEnabled ? settings.wetAmount * band.dynamics.depth : 0;
    }

    double GetDistanceTo(const HeardGains& other) const
    {
        return std::max(std::abs(other.gain - gain), std::abs(other.gain + other.depth - gain - depth));
    }
    double GetHighestBoost() const { return std::max({ 0.0, gain, gain + depth }); }

    double gain = 0, depth = 0;
};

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
    // The depth glides as a gain does, but the switch takes all of it at once.
    const double switched
        = from.isEnabled == to.isEnabled ? 0 : std::max(std::abs(from.depth), std::abs(to.depth)) / gainStep;
    if (from.mode != to.mode || from.shape != to.shape || from.usesSideChain != to.usesSideChain)
        return endless;
    return std::max({ switched, Distance(from.threshold, to.threshold, thresholdStep),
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
    const auto& kind = GetKindTraits(to);
    if (kind.hasGain && !IsPeak(to) && std::abs(to.gain - from.gain) > longestShelfGlide)
        return endless;
    return std::max({ Distance(from.frequency, to.frequency, frequencyStep),
        kind.hasWidth ? WidthDistance(from.width, to.width) : 0, Distance(from.harmonics, to.harmonics),
        kind.hasGain ? Distance(from.dynamics, to.dynamics) : 0 });
}

// The steeper a filter, the longer it rings from a step.
double PassDistance(double from, int fromOrder, double to, int toOrder)
{
    return fromOrder == toOrder ? Distance(from, to, frequencyStep / std::max(1.0, toOrder / 3.0)) : endless;
}

// The distance that a change of dry/wet means for a band. Filters without a gain, and a band that is heard alone, don't
// scale with it: they are fully on at any wet amount above 0.
double WetDistance(const EqualizerSettings& from, const EqualizerSettings& to, int band)
{
    const bool isAllOrNothing = !GetKindTraits(to.bands[band]).hasGain || to.listening.soloBand >= 0;
    return to.bands[band].isEnabled && isAllOrNothing && (from.wetAmount > 0) != (to.wetAmount > 0) ? endless : 0;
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

// The settings that move a little with each step. All others have their new value from the first step on.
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

// Calls `arrive` to assign the target, then sets each moving number back to `share` of the way from its old value.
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
    for (Bands* bands : { &present.bands, &target.bands, &givenBands })
        for (BandPoint& band : *bands)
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
        if (givenBands[band] != settings.bands[band]) {
            target.bands[band] = givenBands[band] = settings.bands[band];
            rounded.reset(band);
            changed.set(Station::firstBand + band);
        }
}

// This waits for the next step, since automation may set many targets before it.
void SettingsPath::RoundTarget()
{
    for (int band = 0; band < EqualizerSettings::bandCount; ++band)
        if (!rounded[band])
            target.bands[band].RoundAsStored();
    rounded.set();
}

void SettingsPath::Arrive()
{
    RoundTarget();
    for (int band = 0; band < EqualizerSettings::bandCount; ++band)
        if (changed[Station::firstBand + band])
            present.bands[band] = target.bands[band];
    present.AssignCommon(target.settings);
    present.levels = target.levels;
    changed.reset();
}

SettingsPath::Step SettingsPath::Advance(int stepCount)
{
    RoundTarget();
    Step step = FindLeaps(std::min(stepCount, longestSweep));
    int filterSteps = stepCount;
    for (int band = 0; band < EqualizerSettings::bandCount; ++band)
        filterSteps = std::max(filterSteps, CountGainSteps(band));
    // Levels alone need no steps: they move with every sample.
    if (step.isLeap || changed.none() || filterSteps == 1) {
        Arrive();
    } else {
        step.remainingSteps = filterSteps;
        MoveBy(1.0 / filterSteps, 1.0 / (step.areLevelsFree ? stepCount : filterSteps));
    }
    return step;
}

bool SettingsPath::AdvanceLevels()
{
    if (present.levels == target.levels || !AreLevelsFree())
        return false;
    present.levels = target.levels;
    return true;
}

// A large change of a level may compensate for the new filters, and then has to happen together with theirs.
bool SettingsPath::AreLevelsFree() const
{
    const double input = target.levels.inputGain - present.levels.inputGain;
    const double output = target.levels.outputGain - present.levels.outputGain;
    if (std::abs(input) > gainStep)
        return changed.none() && std::abs(output) <= gainStep;
    return changed.none() || (input + output <= harmlessRise && input + output >= -harmlessFall);
}

// A fast ramp of the input gain makes the filters ring, and any ramp is too loud halfway when another gain moves
// against it.
bool SettingsPath::DoesInputLeap(int reach) const
{
    const double distance = Distance(present.levels.inputGain, target.levels.inputGain, gainStep);
    if (distance <= 1)
        return false;
    for (int band = 0; band < EqualizerSettings::bandCount; ++band)
        if (GetGainDistance(band) > gainStep)
            return true;
    return distance > reach || Distance(present.GetHeardOutputGain(), target.GetHeardOutputGain(), gainStep) > 1;
}

// Filters follow their gains at different speeds, so one band that rises far has to wait for another that falls far.
bool SettingsPath::AreGainsOpposed() const
{
    double lowest = 0, highest = 0;
    for (int band = 0; band < EqualizerSettings::bandCount; ++band)
        if (GetGainDistance(band) > 0) {
            const double delta = target.settings.wetAmount * (target.bands[band].gain - present.bands[band].gain);
            lowest = std::min(lowest, delta);
            highest = std::max(highest, delta);
        }
    return lowest < -peakGainStep && highest > peakGainStep;
}

double SettingsPath::GetGainDistance(int band) const
{
    return changed[Station::firstBand + band]
        ? HeardGains(present.settings, band).GetDistanceTo({ target.settings, band })
        : 0;
}

int SettingsPath::CountGainSteps(int band) const
{
    const double steps = GetGainDistance(band) / (IsPeak(target.bands[band]) ? peakGainStep : shelfGainStep);
    return static_cast<int>(std::ceil(steps - 0.01)); // hosts round what they send
}

SettingsPath::Step SettingsPath::FindLeaps(int reach) const
{
    Step step{ .changed = changed };
    for (int station = 0; station < Station::count; ++station)
        step.leaping[station] = changed[station] && GetDistance(station) > reach;
    const bool inputLeaps = DoesInputLeap(reach), areOpposed = AreGainsOpposed();
    step.isLeap = step.leaping.any() || inputLeaps || areOpposed;
    step.leaping |= FindLoudRinging(step);
    step.isLeap = step.isLeap || step.leaping.any();
    step.areLevelsFree = !inputLeaps && AreLevelsFree();
    if (!step.isLeap)
        return step;

    // A leap is a single step for all stations, and only a peak takes a gain of any size in one step.
    for (int band = 0; band < EqualizerSettings::bandCount; ++band)
        if (!IsPeak(target.bands[band]) && CountGainSteps(band) > 1)
            step.leaping.set(Station::firstBand + band);
    step.settling = areOpposed || !step.areLevelsFree ? step.leaping | changed : step.leaping;
    if (!step.areLevelsFree)
        step.inputJump = target.levels.inputGain - present.levels.inputGain;
    return step;
}

// Finds the stations that have to restart because they would ring too loudly. A boost that is removed rings on, in its
// own band and in those after it, and must not meet levels or filters that have risen to make up for it. Any station
// that leaps may have been such a boost, so the boosts after it restart too; cuts don't, since they would let their
// tone through.
Station::Set SettingsPath::FindLoudRinging(const Step& step) const
{
    Station::Set ringing;
    const bool levelsRise = target.GetHeardGain() - present.GetHeardGain() > harmlessRise;
    if (!levelsRise && !step.isLeap)
        return ringing;
    bool isBehindLeap = step.leaping[Station::highPass] || step.leaping[Station::lowPass], isBehindFall = false;
    for (int band = 0; band < EqualizerSettings::bandCount; ++band) {
        const int station = Station::firstBand + band;
        const double boost = HeardGains(present.settings, band).GetHighestBoost();
        const double fall = boost - HeardGains(target.settings, band).GetHighestBoost();
        if (levelsRise)
            ringing[station] = fall > harmlessRise || isBehindFall || (isBehindLeap && boost > harmlessRise);
        else
            ringing[station] = fall > peakGainStep;
        isBehindLeap = isBehindLeap || step.leaping[station] || ringing[station];
        isBehindFall = isBehindFall || fall > deepFall;
    }
    return ringing;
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
    return std::max({ listening, WetDistance(from, to, band), Distance(from.bands[band], to.bands[band]) });
}

void SettingsPath::MoveBy(double share, double levelShare)
{
    for (int band = 0; band < EqualizerSettings::bandCount; ++band)
        if (changed[Station::firstBand + band])
            MoveNumbers(present.bands[band], share, [&] { present.bands[band] = target.bands[band]; });
    MoveNumbers(present.settings, share, [&] { present.AssignCommon(target.settings); });
    MoveNumbers(present.levels, levelShare, [&] { present.levels = target.levels; });
}
