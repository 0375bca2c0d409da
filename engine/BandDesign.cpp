/*
 * Works out which filters one station needs: a band with its harmonics, the high-pass or the
 * low-pass. Each design starts with Clear and takes its records from AddRecord, so an empty list
 * remains when there is nothing to do. For a band, GetTask first decides from the listening state
 * what the band is for. In the normal case ForEachHarmonic supplies the copies, DesignFilters
 * makes a record of each, and LimitHarmonics may then reduce the copies' gains.
 */
#include "engine/BandDesign.h"

#include "dsp/MIIRCascadeDouble.h"
#include "values/descriptions/BandWidth.h"

#include <algorithm>
#include <cmath>

using namespace ValtrixProcessorFilters;

namespace {

// Multiples of a frequency lie ever closer together on the ear's scale, so each of them is narrower than the last one.
void MakeNarrower(BandShape& shape)
{
    // Each call moves q a tenth of the way to 20 and shrinks the width by the same ratio: a q of
    // 10 becomes 11, and a width of 1.1 becomes 1.
    const double q = shape.q + 0.1 * (20 - shape.q);
    shape.width = std::max(0.0, shape.width * shape.q / q);
    shape.q = q;
}

double GetHarmonicFrequency(const BandPoint& band, double fundamental, int index)
{
    // Twelve semitones give a ratio of 2. For a fundamental of 100 Hz, the linear series is then
    // 200, 300, 400 Hz, and the other one 200, 400, 800 Hz.
    const double ratio = std::exp2(band.harmonics.semitones / 12);
    return fundamental * (band.harmonics.isLinear ? std::pow(index + 1, ratio - 1) : std::pow(ratio, index));
}

// An automatic attack time follows from the band's frequency: low sounds need longer to show their level.
MEnvelopeFollower::Settings GetTimes(const BandPoint& band, double sampleRate)
{
    MEnvelopeFollower::Settings times{ .sampleRate = sampleRate };
    times.attack = band.dynamics.attack;
    if (times.attack <= 0) {
        const bool actsBelow = band.type == FilterType::LowShelfHO || band.type == FilterType::LowShelf
            || band.type == FilterType::LowSlope;
        // The time is one period of the band's frequency, in seconds: 0.01 at 100 Hz, or 0.02 for
        // the types that act below their frequency, which count as an octave lower. The clamp
        // keeps it between 1 and 25 ms.
        times.attack = 1 / std::clamp(std::pow(10, band.frequency) / (actsBelow ? 2 : 1), 40.0, 1000.0);
    }
    times.release = band.dynamics.release;
    if (times.release <= 0) {
        // An attack of 10 ms gives a release of 50 ms. The floor keeps the automatic release at 5
        // ms or more, even when the user has set a tiny attack.
        times.release = 5 * std::max(times.attack, 0.001);
        times.isReleaseAdaptive = true;
    }
    return times;
}

BandShape GetShape(const BandPoint& band, double sampleRate)
{
    // Frequencies are stored as decimal logarithms: 3 stands for 1000 Hz.
    return { std::pow(10, band.frequency), sampleRate, GetQFromWidth(band.width), band.width,
        static_cast<double>(band.order) };
}

// The band itself or one of its copies.
struct Harmonic {
    int index;
    double gain, depth; // dB
    BandShape shape;
};

// Visits the band and those of its harmonics that are audible.
void ForEachHarmonic(const BandPoint& band, double wetAmount, double sampleRate, const auto& visit)
{
    const bool hasGain = GetTraits(GetTraits(band.type).kind).hasGain;
    // The harmonics of filters without a gain fade as gains do.
    double gain = hasGain ? wetAmount * band.gain : 0.01;
    double depth = hasGain && band.dynamics.isEnabled ? wetAmount * band.dynamics.depth : 0;
    // A band with no gain but some depth goes on, because its dynamics can still move it. Filters
    // without a gain always pass, thanks to their 0.01.
    if (gain == 0 && depth == 0)
        return;

    BandShape shape = GetShape(band, sampleRate);
    const double fundamental = shape.frequency;
    visit(Harmonic{ 0, gain, depth, shape });
    for (int i = 1; i <= std::min(band.harmonics.maximalCount, BandPoint::Harmonics::limit); ++i) {
        gain *= band.harmonics.depth;
        depth *= band.harmonics.depth;
        // With a harmonics depth of 0.5, a filter without a gain goes from 0.01 to 0.005, 0.0025
        // and 0.00125, and the next step falls below the bound, so it gets three copies at most.
        if (std::abs(gain) < 0.001 && std::abs(depth) < 0.001)
            return;
        shape.frequency = GetHarmonicFrequency(band, fundamental, i);
        // Filters can't be placed at or above half the sample rate. At 48 kHz, a band at 10 kHz
        // with a spacing of 12 semitones keeps its copy at 20 kHz and ends there.
        if (shape.frequency >= sampleRate / 2)
            return;
        if (band.harmonics.isLinear)
            MakeNarrower(shape);
        // A copy that is off is skipped only after gain, frequency and width have moved on, so
        // that switching it leaves the later ones as they are. The first copy has index 1 but flag
        // 0.
        if (band.harmonics.areOn[i - 1])
            visit(Harmonic{ i, gain, depth, shape });
    }
}

// The task of a band while the user listens.
enum class Task { None, Filter, Solo, Monitor, Position };

Task GetTask(const EqualizerSettings& settings, int band)
{
    const BandListening& listening = settings.listening;
    // Listening at a position overrides everything else. It needs a single filter, so band 0
    // carries it and the other bands have no task.
    if (listening.isAtPosition)
        return band == 0 ? Task::Position : Task::None;
    // Negative means that no band is soloed, and a number that is too high selects the last band.
    const int solo = std::min(listening.soloBand, EqualizerSettings::bandCount - 1);
    // A band can be monitored while it is off or flat: that is when its detector is set up.
    if (const int monitored = listening.monitoredBand; monitored >= 0 && (solo < 0 || solo == monitored))
        return band == monitored ? Task::Monitor : Task::None;
    if (settings.wetAmount <= 0 || !settings.bands[band].isEnabled)
        return Task::None;
    if (solo >= 0)
        return band == solo ? Task::Solo : Task::None;
    return Task::Filter;
}

bool ArePassesHeard(const BandListening& listening)
{
    // Monitoring alone doesn't remove the high-pass and low-pass; only a solo or listening at a
    // position does.
    return !listening.isAtPosition && listening.soloBand < 0;
}

} // namespace

void BandDesign::Clear()
{
    // The flags must be reset here, because each is set in one kind of design only and would
    // otherwise carry over to the next.
    recordCount = 0;
    isLeft = isRight = true;
    isMonitor = isMetered = false;
}

BandRecord& BandDesign::AddRecord()
{
    // The constructor has reserved the most records that a band can need, so growing doesn't move
    // those that exist, and references to them stay valid.
    if (recordCount == records.size())
        records.emplace_back();
    BandRecord& record = records[recordCount++];
    // A reused record still holds its last design. The detector isn't reset, so its contents count
    // only where isDynamic is set afterwards.
    record.harmonic = 0;
    record.gain = record.depth = 0;
    record.filter.Clear();
    record.isDynamic = false;
    // The count is already raised here, so 1 means the first record: only the band itself is
    // metered, not its copies.
    record.isMetered = isMetered && recordCount == 1;
    return record;
}

void BandDesign::DesignStation(const EqualizerSettings& settings, int station, double sampleRate)
{
    if (station == Station::highPass)
        DesignHighPass(settings, sampleRate);
    else if (station == Station::lowPass)
        DesignLowPass(settings, sampleRate);
    else
        Design(settings, station - Station::firstBand, sampleRate);
}

void BandDesign::Design(const EqualizerSettings& settings, int index, double sampleRate)
{
    Clear();
    const BandPoint& band = settings.bands[index];
    const BandListening& position = settings.listening;
    // This has to come after Clear, which resets the flag, and before AddRecord, which reads it.
    isMetered = index == settings.listening.meteredBand;
    switch (GetTask(settings, index)) {
    case Task::None:
        return;
    case Task::Filter:
        return DesignFilters(band, settings.wetAmount, sampleRate);
    case Task::Monitor:
        return DesignMonitor(band, sampleRate);
    case Task::Solo: // the user hears what the band changes
        return AddRecord().filter.DesignDetector(
            GetTraits(band.type).kind, settings.wetAmount * band.gain, GetShape(band, sampleRate));
    case Task::Position:
        return AddRecord().filter.DesignHighOrder(FilterKind::ResonantBandPass, 0,
            { std::pow(10, position.frequency), sampleRate, GetQFromWidth(position.width), position.width, 1 });
    }
}

void BandDesign::DesignFilters(const BandPoint& band, double wetAmount, double sampleRate)
{
    isLeft = band.isLeft;
    isRight = band.isRight;
    ForEachHarmonic(band, wetAmount, sampleRate, [&](const Harmonic& harmonic) {
        BandRecord& record = AddRecord();
        record.harmonic = harmonic.index;
        record.gain = harmonic.gain;
        record.depth = harmonic.depth;
        record.filter.DesignHighOrder(GetTraits(band.type).kind, harmonic.gain, harmonic.shape);
        record.isDynamic = harmonic.depth != 0;
        if (record.isDynamic) {
            record.detector.Design(band, harmonic.shape, harmonic.depth, gainCurve);
            record.detector.SetTimes(GetTimes(band, sampleRate));
        }
    });
    // Peaks have a frequency of their own, and keep their gains.
    if (recordCount > 1 && HasGain(band) && band.type != FilterType::Peak) {
        const bool isNarrow = GetQFromWidth(band.width) > 3 || band.harmonics.isLinear; // those get ever narrower
        LimitHarmonics({ sampleRate, isNarrow && GetTraits(GetTraits(band.type).kind).isResonant });
    }
    // All detectors of the band share this curve and hold only a pointer to it, so preparing it
    // once, after they are designed, is enough. The copies' depths are multiples of the first one,
    // so if the first record isn't dynamic, none is.
    if (recordCount > 0 && records[0].isDynamic && band.dynamics.gainShape.isEnabled)
        gainCurve.Prepare(band.dynamics.gainShape.curve);
}

void BandDesign::LimitHarmonics(const GainSum& sum)
{
    const std::span all(records.data(), recordCount);
    const double gainFactor = sum.GetHarmonicsFactor(all, &BandRecord::gain);
    const double depthFactor = sum.GetHarmonicsFactor(all, &BandRecord::depth);
    // The factors are computed from all records but applied to the copies alone: the band itself
    // keeps the gain that the user chose. Gain and depth have separate factors, since either can
    // be the one that adds up too far.
    for (BandRecord& harmonic : all.subspan(1)) {
        harmonic.gain *= gainFactor;
        harmonic.depth *= depthFactor;
        harmonic.detector.ScaleDepth(depthFactor);
    }
    // The filters were designed with the gains from before the reduction, so they have to be given
    // the new ones.
    for (BandRecord& record : all)
        record.filter.SetGain(record.gain);
}

void BandDesign::DesignMonitor(const BandPoint& band, double sampleRate)
{
    isMonitor = true;
    BandRecord& record = AddRecord();
    record.isDynamic = true;
    // A depth of 0 makes the detector's limit 0 too, so it adds no gain. The record is there for
    // the filters through which the band listens.
    record.detector.Design(band, GetShape(band, sampleRate), 0, gainCurve);
}

void BandDesign::DesignHighPass(const EqualizerSettings& settings, double sampleRate)
{
    Clear();
    if (settings.HasHighPass() && ArePassesHeard(settings.listening)) {
        MIIRCascadeDouble cascade;
        cascade.DesignHighPass(std::pow(10, settings.highPass), sampleRate, settings.highPassOrder);
        // However many sections the order calls for, they form a single record. A highPass of 2
        // puts the edge at 100 Hz.
        AddRecord().filter.Assign(cascade.GetSections());
    }
}

void BandDesign::DesignLowPass(const EqualizerSettings& settings, double sampleRate)
{
    Clear();
    if (settings.HasLowPass() && ArePassesHeard(settings.listening)) {
        MIIRCascadeDouble cascade;
        cascade.DesignLowPass(std::pow(10, settings.lowPass), sampleRate, settings.lowPassOrder);
        // As with the high-pass, the whole cascade becomes one record; a lowPass of 4 means 10
        // kHz.
        AddRecord().filter.Assign(cascade.GetSections());
    }
}
