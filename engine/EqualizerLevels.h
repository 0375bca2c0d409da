#pragma once

// The equalizer's input gain, output gain and saturation: what it does to the sound besides filtering.
struct EqualizerLevels {
    double inputGain = 0; // dB
    double outputGain = 0; // dB, scaled by the wet amount
    double softSaturation = 0; // 0 to 1

    bool operator==(const EqualizerLevels&) const = default;
};
