#include "engine/SettingsPath.h"

#include <algorithm>
#include <cmath>
#include <concepts>
#include <limits>
#include <utility>

namespace {

// A gain takes as many steps of this many dB as it needs, if need be beyond the end of the block: a band that restarted
// instead would let the tone through that it is suppressing. Shelves are heard over a wider range, and so in finer
// steps.
constexpr double peakGainStep = 6, shelfGainStep = 3;
// A filter that starts clicks, since it knows nothing of the sound before it. So a band that was flat first runs for a
// step with this share of its new gain, which nobody hears.
constexpr double startShare = 0.01;
// The most that the input gain moves in one step, in dB, and also that of a band's detector. A faster ramp makes the
// filters ring.
constexpr double inputGainStep = 2;
// An output gain that moves by more dB than this in one step makes up for the filters that leap or start with it, as in
// presets. Less is a fade, which goes on meanwhile.
constexpr double fastestFade = 1;
// During a transition the sound may be this many dB louder than at either end.
constexpr double harmlessRise = 3;
// When a boost falls by more than this many dB, the bands after it can't keep suppressing their tones anyway.
constexpr double deepFall = 12;
// Levels that fall by more than this many dB wait for the filters: the fall may make up for a boost that is still to
// come, and the sound would drop out meanwhile.
constexpr double harmlessFall = 9;

constexpr double frequencyStep = 0.1; // a third of an octave
constexpr double widthStep = 0.025; // up to half a slope of the shelves
// The most steps that anything else glides, however long the block. A larger change leaps, since nobody wants to hear
// what lies between.
constexpr int longestSweep = 5;
constexpr double anyDistance = std::numeric_limits<double>::infinity(); // as a step: it hides every change
constexpr double tooFar = std::numeric_limits<double>::infinity(); // as a distance: only a leap gets there

// A number that moves a little with each step, and the largest change that the cross-fade of one step hides. All other
// settings have their new value from the first step on, or leap (see HaveSameFilters).
template <typename Number>
struct Moving {
    Number* number;
    double step;
};
template <typename Number>
Moving(Number*, double) -> Moving<Number>;

template <typename Record, typename Plain>
concept MaybeConst = std::same_as<std::remove_const_t<Record>, Plain>;

auto GetMoving(MaybeConst<BandPoint> auto& band)
{
    auto& harmonics = band.harmonics;
    auto& dynamics = band.dynamics;
    const auto when = [](bool isUsed, double step) { return isUsed ? step : anyDistance; };
    const bool hasHarmonics = harmonics.depth != 0, isDynamic = HasGain(band) && dynamics.depth != 0;
    return std::array{
        Moving{ &band.frequency, frequencyStep },
        Moving{ &band.width, when(HasWidth(band), widthStep) },
        Moving{ &band.gain, anyDistance },
        Moving{ &harmonics.depth, 0.05 },
        Moving{ &harmonics.semitones, when(hasHarmonics, 0.5) }, // the last harmonic moves by many times as much
        Moving{ &dynamics.depth, anyDistance },
        Moving{ &dynamics.threshold, anyDistance },
        Moving{ &dynamics.levelGain, when(isDynamic, inputGainStep) },
        Moving{ &dynamics.filters.highPass, when(isDynamic, frequencyStep) },
        Moving{ &dynamics.filters.lowPass, when(isDynamic, frequencyStep) },
    };
}

auto GetMoving(MaybeConst<EqualizerSettings> auto& settings)
{
    auto& listening = settings.listening;
    const auto whenListening = [&](double step) { return listening.isAtPosition ? step : anyDistance; };
    // The steeper a filter, the longer it rings from a step.
    const auto passStep = [](int order) { return frequencyStep / std::max(1.0, order / 3.0); };
    return std::array{
        Moving{ &settings.wetAmount, anyDistance },
        Moving{ &settings.highPass, passStep(settings.highPassOrder) },
        Moving{ &settings.lowPass, passStep(settings.lowPassOrder) },
        Moving{ &listening.frequency, whenListening(frequencyStep) },
        Moving{ &listening.width, whenListening(widthStep) },
    };
}

auto GetMoving(EqualizerLevels& levels)
{
    return std::array{ Moving{ &levels.inputGain, anyDistance }, Moving{ &levels.outputGain, anyDistance },
        Moving{ &levels.softSaturation, anyDistance } };
}

// How many steps the number that moves furthest needs.
double CountSteps(const auto& from, const auto& to)
{
    double most = 0;
    const auto starts = GetMoving(from), ends = GetMoving(to);
    for (std::size_t i = 0; i < starts.size(); ++i)
        most = std::max(most, std::abs(*ends[i].number - *starts[i].number) / starts[i].step);
    return most;
}

// Calls `arrive` to assign the target, then sets each moving number back to `share` of the way from its old value.
void MoveNumbers(auto& settings, double share, const auto& arrive)
{
    const auto moving = GetMoving(settings);
    std::array<double, moving.size()> starts;
    std::ranges::transform(moving, starts.begin(), [](const auto& row) { return *row.number; });
    arrive();
    for (std::size_t i = 0; i < starts.size(); ++i)
        *moving[i].number = starts[i] + (*moving[i].number - starts[i]) * share;
}

bool IsPeak(const BandPoint& band)
{
    return band.type == ValtrixProcessorFilters::FilterType::Peak;
}

// Filters without a gain, and a band that is heard alone, are fully on at any wet amount above 0.
bool IsOn(const EqualizerSettings& settings, int index)
{
    const BandPoint& band = settings.bands[index];
    return band.isEnabled && (settings.wetAmount > 0 || (HasGain(band) && settings.listening.soloBand < 0));
}

// Whether nothing but moving numbers tells the bands' filters apart.
bool HaveSameFilters(const BandPoint& from, const BandPoint& to)
{
    const BandPoint::Harmonics &harmonics = from.harmonics, &newHarmonics = to.harmonics;
    const BandPoint::Dynamics &dynamics = from.dynamics, &newDynamics = to.dynamics;
    return from.type == to.type && (from.order == to.order || !HasOrder(to)) && from.isLeft == to.isLeft
        && from.isRight == to.isRight
        && ((harmonics.depth == 0 && newHarmonics.depth == 0)
            || (harmonics.isLinear == newHarmonics.isLinear && harmonics.areOn == newHarmonics.areOn
                && harmonics.maximalCount == newHarmonics.maximalCount))
        && (!HasGain(to) || (dynamics.depth == 0 && newDynamics.depth == 0)
            || (dynamics.mode == newDynamics.mode && dynamics.shape == newDynamics.shape
                && dynamics.usesSideChain == newDynamics.usesSideChain));
}

bool HaveSameTask(const BandListening& a, const BandListening& b)
{
    return a.soloBand == b.soloBand && a.monitoredBand == b.monitoredBand && a.isAtPosition == b.isAtPosition;
}

// Whether the band stays the same notch, and only gains or loses harmonics.
bool IsSameNotch(const EqualizerSettings& from, const EqualizerSettings& to, int index)
{
    const BandPoint &band = from.bands[index], &newBand = to.bands[index];
    const BandPoint::Harmonics &harmonics = band.harmonics, &newHarmonics = newBand.harmonics;
    return band.type == ValtrixProcessorFilters::FilterType::Notch && newBand.type == band.type
        && newBand.frequency == band.frequency && newBand.width == band.width && newBand.isLeft == band.isLeft
        && newBand.isRight == band.isRight && IsOn(from, index) && IsOn(to, index)
        && (harmonics.depth == 0 || newHarmonics.depth == 0
            || (newHarmonics.semitones == harmonics.semitones && newHarmonics.isLinear == harmonics.isLinear));
}

// A band's gain and dynamic depth in dB, scaled by dry/wet. Both are 0 for a type without gain.
struct HeardGains {
    HeardGains(const EqualizerSettings& settings, int index)
    {
        const BandPoint& band = settings.bands[index];
        if (!band.isEnabled || !HasGain(band))
            return;
        gain = settings.wetAmount * band.gain;
        depth = settings.wetAmount * band.dynamics.depth;
    }

    double GetDistanceTo(const HeardGains& other) const
    {
        return std::max(std::abs(other.gain - gain), std::abs(other.gain + other.depth - gain - depth));
    }
    bool AreFlat() const { return gain == 0 && depth == 0; }
    double GetHighestBoost() const { return std::max({ 0.0, gain, gain + depth }); }

    double gain = 0, depth = 0;
};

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
        if (!rounded[band]) {
            target.bands[band].RoundAsStored();
            // Dynamics that are off sound like those of depth 0, and a depth can glide.
            BandPoint::Dynamics& dynamics = target.bands[band].dynamics;
            if (!std::exchange(dynamics.isEnabled, true))
                dynamics.depth = 0;
        }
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
    postponedSteps = 0;
}

SettingsPath::Step SettingsPath::Advance(int stepCount)
{
    RoundTarget();
    stepCount = std::max(stepCount, std::exchange(postponedSteps, 0));
    Step step = FindLeaps(std::min(stepCount, longestSweep));
    int filterSteps = stepCount;
    bool isStart = false;
    for (int band = 0; band < EqualizerSettings::bandCount; ++band) {
        filterSteps = std::max(filterSteps, CountGainSteps(band));
        isStart = isStart || IsStarting(band);
    }
    // Levels alone need no steps: they move with every sample.
    if (step.isLeap || changed.none() || (filterSteps == 1 && !isStart)) {
        Arrive();
        return step;
    }
    if (isStart)
        postponedSteps = filterSteps++; // the gain still takes its time
    step.remainingSteps = filterSteps;
    // All else waits for a band that starts, since it may make up for that band's gain. A fade goes on: it would stand
    // still while bands start in turn, and then jump.
    const double share = isStart ? startShare : 1.0 / filterSteps;
    const bool isFade = std::abs(target.GetHeardGain() - present.GetHeardGain()) <= fastestFade * stepCount;
    MoveBy(share, step.areLevelsFree && (!isStart || isFade) ? 1.0 / stepCount : share);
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
    if (std::abs(input) > inputGainStep)
        return changed.none() && std::abs(output) <= inputGainStep;
    return changed.none() || (input + output <= harmlessRise && input + output >= -harmlessFall);
}

// A fast ramp of the input gain makes the filters ring, and any ramp is too loud halfway when another gain moves
// against it.
bool SettingsPath::DoesInputLeap(int reach) const
{
    const double input = std::abs(target.levels.inputGain - present.levels.inputGain);
    const double output = std::abs(target.GetHeardOutputGain() - present.GetHeardOutputGain());
    if (input <= inputGainStep)
        return false;
    for (int band = 0; band < EqualizerSettings::bandCount; ++band)
        if (GetGainDistance(band) > inputGainStep)
            return true;
    return input > reach * inputGainStep || output > inputGainStep;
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

bool SettingsPath::IsStarting(int band) const
{
    return HeardGains(present.settings, band).AreFlat() && GetGainDistance(band) > 0;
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
    const bool outputJumps = std::abs(target.GetHeardOutputGain() - present.GetHeardOutputGain()) > fastestFade;
    step.areLevelsFree = !inputLeaps && !(step.isLeap && outputJumps) && AreLevelsFree();
    if (!step.isLeap)
        return step;

    // A leap is a single step for all stations, and only a peak takes a gain of any size in one step.
    for (int band = 0; band < EqualizerSettings::bandCount; ++band)
        if (!IsPeak(target.bands[band]) && CountGainSteps(band) > 1)
            step.leaping.set(Station::firstBand + band);
    step.settling = areOpposed || !step.areLevelsFree ? step.leaping | changed : step.leaping;
    // A notch goes on holding a hum down while harmonics of notches are all that leaps.
    Station::Set notches;
    for (int band = 0; band < EqualizerSettings::bandCount; ++band)
        notches[Station::firstBand + band] = IsSameNotch(present.settings, target.settings, band);
    if ((step.leaping & ~notches).none())
        step.leaping.reset();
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
    if (!HaveSameTask(from.listening, to.listening))
        return tooFar;
    if (station == Station::highPass)
        return from.HasHighPass() == to.HasHighPass() && from.highPassOrder == to.highPassOrder ? CountSteps(from, to)
                                                                                                : tooFar;
    if (station == Station::lowPass)
        return from.HasLowPass() == to.HasLowPass() && from.lowPassOrder == to.lowPassOrder ? CountSteps(from, to)
                                                                                            : tooFar;
    const int band = station - Station::firstBand;
    if (IsOn(from, band) != IsOn(to, band))
        return tooFar;
    if (!IsOn(to, band))
        return 0;
    return HaveSameFilters(from.bands[band], to.bands[band]) ? CountSteps(from.bands[band], to.bands[band]) : tooFar;
}

void SettingsPath::MoveBy(double share, double levelShare)
{
    for (int band = 0; band < EqualizerSettings::bandCount; ++band)
        if (changed[Station::firstBand + band])
            MoveNumbers(present.bands[band], share, [&] { present.bands[band] = target.bands[band]; });
    MoveNumbers(present.settings, share, [&] { present.AssignCommon(target.settings); });
    MoveNumbers(present.levels, levelShare, [&] { present.levels = target.levels; });
}
