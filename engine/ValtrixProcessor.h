#pragma once

#include "core/MShared.h"
#include "engine/BandListening.h"
#include "engine/BandPoint.h"
#include <array>
#include <span>

// The equalizer as it sounds: it turns settings into filters and runs sound through them.
//
// The owner holds the lock of the effect around every call but the readings at the end.
class ValtrixProcessor {
public:
    static constexpr int BandCount = 5;
    static constexpr int MaximalChannels = 8;

    struct Settings {
        std::span<const BandPoint, BandCount> bands;
        double wetAmount = 1; // 0 to 1, scales every gain and depth
        // Of the whole sound: decimal logarithms of hertz, and slopes as in MIIRCascadeDouble.
        double highPass = BandPoint::LowestFrequency;
        double lowPass = BandPoint::HighestFrequency;
        int highPassOrder = 1;
        int lowPassOrder = 1;
        BandListening listening;
    };

    // What changes from block to block without new filters. Gains move evenly to their new value through a block.
    struct Levels {
        double inputGain = 0; // dB
        double outputGain = 0; // dB, scaled by the wet amount
        double softSaturation = 0; // 0 to 1
    };

    // The level and the gain of the metered band in the last block.
    struct BandMeter {
        MShared<float> level;
        MShared<float> lowestGain; // dB
        MShared<float> highestGain;
    };

    // Everything starts again from silence.
    void Prepare(int channelCount, double sampleRate);
    void Reset();

    void UpdateBands(const Settings& settings);
    void SetLevels(const Levels& newLevels) { levels = newLevels; }

    // Channels are those that were prepared, in the side chain too. Inputs and outputs may be the same.
    void Process(const float* const* inputs, const float* const* sideChains, float* const* outputs, int count);

    // Bands and their harmonics that sound.
    int GetRecordCount() const { return recordCount; }

    // Any thread may read these while sound runs.
    const BandMeter& GetMeter(int channel) const { return meters[channel]; }

private:
    int channelCount = 0;
    double sampleRate = 0;
    Levels levels;
    int recordCount = 0;
    std::array<BandMeter, 2> meters;
};
