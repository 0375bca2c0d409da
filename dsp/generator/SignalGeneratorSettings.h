#pragma once

#include "dsp/generator/MSignalGenerator.h"
#include "values/descriptions/MSettingOf.h"

namespace SignalGeneratorSettings {

using Setting = MSettingOf<MSignalGenerator>;

extern const Setting generatorMode;

// The mode "Normal"
extern const Setting mainShape, customShapeDepth, stepSequencerDepth, smoothness;
extern const Setting stepCount, stepBaseLowest, sampleDepth;
extern const Setting phase, skew, fullSkew, halve;
inline constexpr std::array transformations = { &phase, &skew, &fullSkew, &halve };
extern const std::array<Setting, MSignalGenerator::Operations::harmonicCount> addedLevels, addedPhases;
extern const Setting transformEnable, amplitudeTransformEnable;

// The mode "Harmonics". After changing a setting from `harmonicity` on, call GenerateHarmonics.
extern const Setting count, analyzedPosition;
extern const Setting harmonicity, slope, fullness, fundamentalMinimum, sampleRatio;
inline constexpr std::array timbre = { &harmonicity, &slope, &fullness, &fundamentalMinimum };
extern const Setting sharpen, noise, clean, compress, harmonize;
inline constexpr std::array postProcessor = { &sharpen, &noise, &clean, &compress, &harmonize };

} // namespace SignalGeneratorSettings
