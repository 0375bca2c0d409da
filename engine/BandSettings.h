#pragma once

#include "engine/BandPoint.h"
#include "values/descriptions/MSettingOf.h"

using BandSetting = MSettingOf<BandPoint>;

// The description of every number, choice and switch of a band.
namespace BandSettings {

extern const BandSetting enabled, frequency, gain, width, type, order, left, right;
extern const BandSetting harmonicsDepth, harmonicsCount, harmonicsSemitones, harmonicsLinear;
extern const BandSetting dynamicsEnabled, dynamicsDepth, attack, release, threshold, levelGain, linkChannels, mode,
    shape, sideChain;
extern const BandSetting detectorFiltersEnabled, detectorHighPass, detectorHighPassWidth, detectorLowPass,
    detectorLowPassWidth;
extern const BandSetting gainShapeEnabled, gainShapeShift, gainShapeScale;

// Only for editors; documents hold what these change in other ways.
extern const BandSetting orderChoice; // documents may hold one order more than users can choose
// The first channel, both or the second, named left/right or mid/side.
extern const BandSetting channels, midSideChannels;
extern const std::array<BandSetting, BandPoint::Harmonics::limit> harmonicSwitches;

inline constexpr const BandSetting* all[] = { &enabled, &frequency, &gain, &width, &type, &order, &left, &right,
    &harmonicsDepth, &harmonicsCount, &harmonicsSemitones, &harmonicsLinear, &dynamicsEnabled, &dynamicsDepth, &attack,
    &release, &threshold, &levelGain, &linkChannels, &mode, &shape, &sideChain, &detectorFiltersEnabled,
    &detectorHighPass, &detectorHighPassWidth, &detectorLowPass, &detectorLowPassWidth, &gainShapeEnabled,
    &gainShapeShift, &gainShapeScale };

// The settings that hosts automate, in the order that their saved projects rely on.
inline constexpr const BandSetting* automated[] = { &enabled, &frequency, &gain, &width, &type, &harmonicsDepth,
    &harmonicsSemitones, &dynamicsDepth, &attack, &release, &threshold };

} // namespace BandSettings
