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

    // `latency` delays the input to line it up with the output. The gain fades in, and doesn't exceed 1 for the first
    // two seconds, while the output may still be building up.
    void Prepare(double sampleRate, int newChannelCount, int latency, int blockSize, double window = usualWindow);

    void ProcessInput(const float* const* channels, int count);
    // In place of ProcessInput, when the plugin has no input: the output gets a fixed loudness.
    void ProcessNoInput(int count);
    void ProcessOutput(float* const* channels, int count);

    // The factor that the output lacks to be as loud as the input; 0 while either is silent.
    double GetMeasuredGain() const { return measuredGain; }
    // Whether the latest block had sound to measure. In a pause, the measured gain soon is that of filters ringing on.
    bool HasSound() const { return hasInput && measuredGain != 0; }
    // Call it when the effect's own output gain is raised by a factor, which it does evenly through the next block but
    // in no less than 5 ms. The factor leaves the automatic gain in the same moment, so nothing is heard of the change.
    void HandOver(double factor);

    // Call it while settings are changing: what gets softer by that is no pause.
    void ExpectChange() { unsettled = 20 * shortestFade; }
    // Call it before each block in which only a part of the sound is heard. Until the whole sound is back, the gain
    // stays and nothing is measured.
    void Hold() { held = 7 * shortestFade; } // bands that come back are heard after 30 ms or little more
    // Call it when the effect gets other settings as a whole: how it sounded before hardly counts any more.
    void Forget() { changing = 12 * shortestFade; } // the old filters may sound on for 40 ms and the rest of a block

private:
    static constexpr double silence = 1e-10; // mean power

    struct Side {
        MMovingMean mean;
        MIIRCascadeDouble::Memory memory;
        double latestPower = 0; // the mean before the latest samples
        double power = 0; // of the last 5 ms
    };
    // Computes the power of each sample of a block. `delays` may be null.
    void Weigh(Side& side, const float* const* channels, MAudioFilters::Delay* delays, float* powers, int count);
    // Whether a piece belongs to a pause: the output is 10 dB softer than the sound before, and the filters leave less
    // than a twentieth of what comes in.
    bool FindPause(const float* inputPowers, const float* outputPowers, int count);
    // Adds a piece of both sides' powers to the measurement, and returns the gain that it asks for.
    double Match(const float* inputPowers, const float* outputPowers, int count);
    void AnticipateRise(float* const* channels, int count);

    MIIRCascadeDouble loudness;
    Side input, output;
    std::array<MAudioFilters::Delay, busStride> delays;
    MSampleBuffers buffers; // the powers of input and output, followed by the weighted channels

    int channelCount = 0;
    int holdOff = 0; // samples during which the gain may not exceed 1
    double ceiling = 1; // what it may not exceed then and while it glides on from there
    int held = 0, changing = 0, unsettled = 0; // samples that are left after Hold, Forget and ExpectChange
    double loudest = 0; // the output's power that a pause is compared with
    int pauseLength = 0; // samples
    bool hasInput = true; // in the latest block
    double gain = 0;
    double measuredGain = 0;

    // The factor by which the effect's gain is rising, else 1. The output is raised by what it still lacks of that.
    float rise = 1;
    MFade fade;
    int shortestFade = 0, outputLatency = 0;
};
