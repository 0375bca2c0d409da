/*
 * Turns ballistics into bar ranges and numbers for three kinds of meter. Each GetRanges returns
 * the bar, from the falling level, and a marker whose two ends are equal, from the held peak.
 * Positions are shares of the bar's length, and the kinds differ in how they get there: by a
 * square root, by decibels around 0, or by the gain that a reduction leaves.
 */
#include "gui/graphs/MeterKinds.h"

#include "core/Decibels.h"
#include "core/text/MFormat.h"
#include "values/descriptions/DisplayTexts.h"

namespace {

// A marker at the very start of the bar is to be seen all the same.
constexpr MGraphRange visibleShares{ 1e-9, 1 };

} // namespace

MLevelMeter::MLevelMeter(MControl* parent, const MString& name, MMeterLevels& amplitudes)
    : MMeterItem(parent, name, { &amplitudes })
{
}

std::vector<MBarMeter::Range> MLevelMeter::GetRanges(int channel) const
{
    // A share, not an amplitude: 0.9 squared is 0.81, or about -1.8 dB.
    constexpr double redFrom = 0.9;
    const MMeterBallistics& ballistics = GetBallistics(channel);
    // An amplitude of 0.25 is marked at 0.5, and any above 1 at the end of the bar.
    const double marker = std::min(std::sqrt(ballistics.held), 1.0);
    return { { 0, std::sqrt(ballistics.level), redFrom }, { marker, marker, redFrom } };
}

MString MLevelMeter::GetValueText(double value) const
{
    return FormatVolumeDecibelsNoUnit(value);
}

MGainRangeMeter::MGainRangeMeter(
    MControl* parent, const MString& name, MMeterLevels& attenuation, MMeterLevels& boost, MGraphRange decibels)
    : MMeterItem(parent, name, { &attenuation, &boost })
    , decibels(decibels)
{
}

std::vector<MBarMeter::Range> MGainRangeMeter::GetRanges(int channel) const
{
    // The sides follow the order in which the constructor passes the sources.
    const MMeterBallistics &down = GetBallistics(channel, 0), &up = GetBallistics(channel, 1);
    const auto toShare = [&](double gain) { return visibleShares.Clamp(decibels.FractionOf(gain)); };
    // The larger movement gets the marker; if they are equal, the boost does.
    const double marker = toShare(down.held > up.held ? -down.held : up.held);
    // On a scale from -12 to 12 dB, 3 dB down and 6 dB up give a bar from 0.375 to 0.75.
    return { { toShare(-down.level), toShare(up.level) }, { marker, marker, toShare(0) } };
}

MString MGainRangeMeter::GetValueText(double value) const
{
    return Format("{0;.2}", value);
}

MGainReductionMeter::MGainReductionMeter(
    MControl* parent, const MString& name, MMeterLevels& reductions, std::optional<double> lowestDecibels)
    : MMeterItem(parent, name, { &reductions })
    , lowestDecibels(lowestDecibels)
{
}

std::vector<MBarMeter::Range> MGainReductionMeter::GetRanges(int channel) const
{
    // A reduction of 0.5 leaves a gain of 0.5, about -6 dB. That is a share of 0.75 with a lowest
    // value of -24, and 0.71 by the square root.
    const auto toShare = [&](double reduction) {
        const double gain = std::max(1 - reduction, 0.0);
        return visibleShares.Clamp(
            lowestDecibels ? MGraphRange{ *lowestDecibels, 0 }.FractionOf(ToDecibels(gain)) : std::sqrt(gain));
    };
    const MMeterBallistics& ballistics = GetBallistics(channel);
    const double marker = toShare(ballistics.held);
    // With no reduction both shares would be 1, so the ranges are disabled instead. The level does
    // get to exactly 0, because Feed cuts it off below silence.
    return { { .lower = toShare(ballistics.level), .upper = 1, .enabled = ballistics.level > 0 },
        { .lower = marker, .upper = marker, .enabled = ballistics.held > 0 } };
}

MString MGainReductionMeter::GetValueText(double value) const
{
    // The number is the gain left at the largest reduction, so 0.5 is shown as about -6 dB.
    return FormatVolumeDecibelsNoUnit(std::max(1 - value, 0.0));
}
