#pragma once

#include "core/MShared.h"
#include "dsp/MAGCProcessor.h"
#include "dsp/MChannelLayout.h"
#include "plugin/MChannelMode.h"

#include <array>

// The user's settings for the processing around the effect. Changes take effect with the next
// MAudioPlugin::InitProcessing. Those that the latency depends on are MShared, since hosts may ask for it at any time.
struct MProcessingSettings {
    MProcessingSettings() { surroundChannels.fill(true); }

    MChannelMode channelMode = MChannelMode::LeftRight;
    std::array<bool, busStride> surroundChannels; // which channels the surround mode processes
    MShared<int> upsamplingFactor = 1; // 1 to 4
    MShared<bool> highQualityUpsampling = true; // linear phase, at the price of latency
    bool autoGain = false; // the output gets the loudness of the input
    double measuredWindow = 0; // seconds; above 0, the same is done to measure the gain. Not stored

    bool MatchesGain() const { return autoGain || measuredWindow > 0; }

    bool operator==(const MProcessingSettings&) const = default;
};
