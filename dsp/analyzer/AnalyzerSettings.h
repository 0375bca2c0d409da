#pragma once

#include "dsp/analyzer/MAnalyzerSettings.h"
#include "values/descriptions/MSettingOf.h"

using AnalyzerSetting = MSettingOf<MAnalyzerSettings>;

// The description of the analyzer's numbers, choices and switches.
namespace AnalyzerSettings {

extern const AnalyzerSetting enabled, enabledWhenHidden, freeze, pre, sideChain, channelMode;
extern const AnalyzerSetting fftSize, overlap, superResolution, windowType, timeResolution, peakDetection,
    peakThreshold, averageLength, deharmonize, prefilterDepth;
extern const AnalyzerSetting viewType, slope, gain, resolution, normalize, decay, smoothness, maximizedSmoothing, alpha;
extern const AnalyzerSetting comparisonEnabled, sonogramEnabled, sonogramAlpha;

// All settings but those that are stored with the prefilter or the sonogram.
inline constexpr const AnalyzerSetting* general[]
    = { &enabled, &enabledWhenHidden, &freeze, &pre, &sideChain, &channelMode, &fftSize, &overlap, &superResolution,
          &windowType, &timeResolution, &peakDetection, &peakThreshold, &averageLength, &deharmonize, &viewType, &slope,
          &gain, &resolution, &normalize, &decay, &smoothness, &maximizedSmoothing, &alpha, &comparisonEnabled };

} // namespace AnalyzerSettings
