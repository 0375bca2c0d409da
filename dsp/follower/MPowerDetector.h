#pragma once

#include "dsp/MMovingMean.h"

// Smooths the powers (squared samples) of one channel before their level is followed.
class MPowerDetector {
public:
    struct Settings {
        double window = 0; // seconds over which powers are averaged; without any, the peaks count
        bool isRectangular = true; // all powers in the window weigh the same; otherwise older ones ever less
        double decay = 0; // seconds: the result falls no faster than with this time constant
    };
    // A rectangular window of a new length allocates, and starts from silence.
    void SetSettings(const Settings& settings, double sampleRate);

    void Process(float* powers, int count);

private:
    int windowLength = 0; // of a rectangular window
    MMovingMean mean;
    double smoothing = 0; // the weight of the last result, without a rectangular window
    double decay = 0;
    double detected = 0;
};
