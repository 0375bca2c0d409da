#pragma once

#include "dsp/MAudioFFTReader.h"

// Finds the pitch of a single voice, from 50 Hz to 2 kHz.
class MPitchDetectorFFT : public MAudioFFTReader {
public:
    MPitchDetectorFFT() { MPitchDetectorFFT::Prepare(); }
    void Prepare() override;
    // Starts a new measurement.
    void SetSampleRate(double newSampleRate);

    // The pitch in Hz; 0 until one has been found.
    double GetPitch() const { return pitch; }

    // Call Prepare after changing these settings.
    double threshold = -1; // frames are ignored whose loudest bin, divided by half the frame size, is below this
    double minimalFrequency = 50;
    double maximalFrequency = 2000;
    double stabilityTime = 0; // seconds that a pitch has to last
    double smoothing = 1; // below 1 the pitch glides, the more slowly the lower

protected:
    void ProcessFrame(const float* spectrum) override;

private:
    void AnalysePhases(const float* spectrum);
    int FindFundamentalBin();
    void SetPitch(double frequency);

    // One value for each bin.
    std::vector<float> magnitudes, phases, scratch;
    std::vector<double> binFrequencies, previousPhases;
    int minimalBin = 0;
    int maximalBin = 0;
    double hopPart = 0.5; // the hop as a fraction of a frame

    double sampleRate = 44100;
    double pitch = 0;
    double candidate = 0;
    int confirmations = 0; // frames that a candidate has to last
    int countdown = 0;
    double maximalStep = 0; // the largest change of log10(pitch) at a time; 0 when the pitch doesn't glide
};
