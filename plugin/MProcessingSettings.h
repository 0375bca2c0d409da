#pragma once

#include "core/MShared.h"
#include "dsp/MAGCProcessor.h"
#include "dsp/MChannelLayout.h"
#include "plugin/MChannelMode.h"

#include <array>

// What users set about the way to and from the effect. Changes take effect with the next MAudioPlugin::InitProcessing.
// Hosts may ask for the latency meanwhile, which follows from the shared ones.
struct MProcessingSettings {
    MProcessingSettings() { surroundChannels.fill(true); }

    MChannelMode channelMode = MChannelMode::LeftRight;
    std::array<bool, busStride> surroundChannels; // that the surround mode processes
    MShared<int> upsamplingFactor = 1; // 1 to 4
    MShared<bool> highQualityUpsampling = true; // linear phase, at the price of latency
    bool autoGain = false; // the output gets the loudness of the input
    double autoGainWindow = MAGCProcessor::usualWindow; // not stored

    bool operator==(const MProcessingSettings&) const = default;
};
