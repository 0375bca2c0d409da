#pragma once

#include "dsp/Delay.h"
#include "dsp/MChannelLayout.h"
#include "dsp/MFade.h"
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

    // The factor that the output lacks to be as loud as the input; 0 while either is silent.
    double GetMeasuredGain() const { return measuredGain; }
    // Whether the latest block had sound to measure. In a pause, the measured gain soon is that of filters ringing on.
    bool HasSound() const { return hasInput && measuredGain != 0; }
    // Call it when the effect's own output gain is raised by a factor, which it does evenly through the next block but
    // in no less than 5 ms. The factor leaves the automatic gain in the same moment, so nothing is heard of the change.
    void HandOver(double factor);

private:
    static constexpr double silence = 1e-10; // mean power

    struct Side {
        MMovingMean mean;
        MIIRCascadeDouble::Memory memory;
    };
    // Adds a block to one side's measurement and returns its mean power. `delays` may be null.
    double Measure(Side& side, const float* const* channels, MAudioFilters::Delay* delays, int count);
    void AnticipateRise(float* const* channels, int count);

    MIIRCascadeDouble loudness;
    Side input, output;
    std::array<MAudioFilters::Delay, busStride> delays;
    MSampleBuffers buffers;

    int channelCount = 0;
    int holdOff = 0; // samples during which the gain may not exceed 1
    double inputPower = 0;
    bool hasInput = true; // in the latest block
    double gain = 0;
    double measuredGain = 0;

    // The factor by which the effect's gain is rising, else 1. The output is raised by what it still lacks of that.
    float rise = 1;
    MFade fade;
    int shortestFade = 0, outputLatency = 0;
};
