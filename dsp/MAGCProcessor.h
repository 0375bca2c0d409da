#pragma once

#include "dsp/Delay.h"
#include "dsp/MChannelLayout.h"
#include "dsp/MIIRCascadeDouble.h"
#include "dsp/MMovingMean.h"
#include "dsp/MSampleBuffers.h"

#include <array>

// Automatic gain compensation: matches the output's loudness to the input's, K-weighted and averaged over a window.
class MAGCProcessor {
public:
    static constexpr double usualWindow = 0.4; // seconds

    // `latency` delays the input to line it up with the output. The gain starts at 0, and doesn't exceed 1 for the
    // first two seconds, while the output may still be building up.
    void Prepare(double sampleRate, int newChannelCount, int latency, int blockSize, double window = usualWindow);

    void ProcessInput(const float* const* channels, int count);
    // In place of ProcessInput, when the plugin has no input: the output gets a fixed loudness.
    void ProcessNoInput() { inputPower = 0.05; }
    void ProcessOutput(float* const* channels, int count);

    // The gain that makes the output as loud as the input. 0 while either is silent, and during the first two seconds.
    double GetMeasuredGain() const { return isMeasured ? gain : 0; }

private:
    struct Side {
        MMovingMean mean;
        MIIRCascadeDouble::Memory memory;
    };
    // Adds a block to one side's measurement and returns its mean power. `delays` may be null.
    double Measure(Side& side, const float* const* channels, MAudioFilters::Delay* delays, int count);

    MIIRCascadeDouble loudness;
    Side input, output;
    std::array<MAudioFilters::Delay, busStride> delays;
    MSampleBuffers buffers;

    int channelCount = 0;
    int holdOff = 0; // samples during which the gain may not exceed 1
    double inputPower = 0;
    double gain = 0;
    bool isMeasured = false;
};
