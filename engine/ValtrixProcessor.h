#pragma once

#include "core/MShared.h"
#include "core/threads/MTripleBuffer.h"
#include "dsp/MSaturationCurve.h"
#include "engine/BandProcessor.h"
#include "engine/EqualizerDesign.h"

#include <optional>

// The equalizer as it sounds: it turns settings into filters and runs sound through them.
//
// The owner holds the lock of the effect around every call but UpdateBands and the readings at the end.
class ValtrixProcessor {
public:
    static constexpr int mostChannels = BandProcessor::mostChannels;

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

    // Everything starts again from silence. After a new sample rate, UpdateBands has to follow.
    void Prepare(int newChannelCount, double newSampleRate);
    void Reset();

    // Sound neither stops nor waits while the filters are designed; the next block takes them. One thread at a time.
    void UpdateBands(const EqualizerSettings& settings);
    void SetLevels(const Levels& newLevels) { levels = newLevels; }

    // Channels are those that were prepared, in the side chain too. Inputs and outputs may be the same.
    void Process(const float* const* inputs, const float* const* sideChains, float* const* outputs, int count);

    // Bands and their harmonics that sound.
    int GetRecordCount() const { return recordCount; }

    // Any thread may read these while sound runs.
    const BandMeter& GetMeter(int channel) const { return meters[channel]; }
    // The gain in dB that a dynamic band has reached, its own included. The slot is that of its record.
    float GetGain(int slot, int channel) const { return bands.GetGain(slot, channel); }

private:
    void TakeDesign();
    void ProcessPasses(float* const* sound, int count);
    void Saturate(float* samples, int count) const;

    int channelCount = 0;
    double sampleRate = 0;
    Levels levels;
    std::optional<float> inputFactor, outputFactor; // at the end of the last block
    MSaturationCurve saturation;

    MTripleBuffer<EqualizerDesign> designs;
    MShared<int> recordCount;
    MIIRCascadeDouble::Memory highPassMemory{}, lowPassMemory{};
    BandProcessor bands;
    std::array<BandMeter, 2> meters;
};
