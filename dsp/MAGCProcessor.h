#pragma once

#include "dsp/Delay.h"
#include "dsp/MChannelLayout.h"
#include "dsp/MFade.h"
#include "dsp/MIIRCascadeDouble.h"
#include "dsp/MLoudnessMatcher.h"
#include "dsp/MSampleBuffers.h"

#include <array>

// Automatic gain compensation: matches the output's loudness to the input's, K-weighted and averaged over a window.
class MAGCProcessor {
public:
    static constexpr double usualWindow = 0.4; // seconds

    // `latency` delays the input to line it up with the output. The gain fades in, and doesn't exceed 1 for the first
    // two seconds, while the output may still be building up.
    void Prepare(double sampleRate, int newChannelCount, int latency, int blockSize, double window = usualWindow);

    void ProcessInput(const float* const* channels, int count);
    // In place of ProcessInput, when the plugin has no input: the output gets a fixed loudness.
    void ProcessNoInput(int count);
    void ProcessOutput(float* const* channels, int count);

    // The factor that the output lacks to be as loud as the input; 0 while either is silent.
    double GetMeasuredGain() const { return matcher.GetMeasuredGain(); }
    // Whether the latest block had sound to measure. In a pause, the measured gain soon is that of filters ringing on.
    bool HasSound() const { return hasInput && GetMeasuredGain() != 0; }
    // Call it when the effect's own output gain is raised by a factor, which it does evenly through the next block but
    // in no less than 5 ms. The factor leaves the automatic gain in the same moment, so nothing is heard of the change.
    void HandOver(double factor);

    // Call it while settings are changing: what gets softer by that is no pause.
    void ExpectChange() { isExpectingChange = true; }
    // Call it before each block in which only a part of the sound is heard. Until the whole sound is back, the gain
    // stays and nothing is measured.
    void Hold() { held = 7 * shortestFade; } // bands that come back are heard after 30 ms or little more
    // Call it when the effect gets other settings as a whole: how it sounded before hardly counts any more.
    void Forget() { matcher.Forget(); }

private:
    static constexpr double silence = 1e-10; // mean power

    // Computes the power of each sample of a block. `delays` may be null.
    void Weigh(MIIRCascadeDouble::Memory& memory, const float* const* channels, MAudioFilters::Delay* delays,
        float* powers, int count);
    void AnticipateRise(float* const* channels, int count);
    void Apply(const MLoudnessMatcher::Gains& gains, float* const* channels, int start, int count);

    MIIRCascadeDouble loudness;
    MIIRCascadeDouble::Memory inputMemory, outputMemory;
    std::array<MAudioFilters::Delay, busStride> delays;
    MSampleBuffers buffers; // the powers of input and output, followed by one for each channel to work in

    int channelCount = 0;
    MLoudnessMatcher matcher;
    bool isExpectingChange = false;
    int held = 0; // samples that are left after Hold
    bool hasInput = true; // in the latest block

    // The factor by which the effect's gain is rising, else 1. The output is raised by what it still lacks of that.
    float rise = 1;
    MFade fade;
    int shortestFade = 0, outputLatency = 0;
};
