#pragma once

#include "dsp/Delay.h"
#include "dsp/MChannelLayout.h"
#include "dsp/MIIRCascadeDouble.h"
#include "dsp/MMovingMean.h"
#include "dsp/MSampleBuffers.h"

#include <array>

// Gives the output the loudness of the input, as the ear weighs it over a window of time.
class MAGCProcessor {
public:
    static constexpr double usualWindow = 0.4; // seconds

    // The latency lines the input up with the output. The sound fades in from silence, and for two seconds it only gets
    // softer: the output may still be on its way.
    void Prepare(double sampleRate, int newChannelCount, int latency, int blockSize, double window = usualWindow);

    void ProcessInput(const float* const* channels, int count);
    // In place of ProcessInput, when the plugin has no input: the output gets a fixed loudness.
    void ProcessNoInput() { inputPower = 0.05; }
    void ProcessOutput(float* const* channels, int count);

    // The gain that makes the two equally loud. 0 while either is silent, and during the first two seconds.
    double GetMeasuredGain() const { return isMeasured ? gain : 0; }

private:
    struct Side {
        MMovingMean mean;
        MIIRCascadeDouble::Memory memory;
    };
    // Without a delay the channels are as they are.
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
