#pragma once

#include "dsp/MMovingMean.h"

// Smooths the powers (squared samples) of one channel before their level is followed.
class MPowerDetector {
public:
    struct Settings {
        double window = 0; // seconds over which powers are averaged; 0 follows the peaks
        bool isRectangular = true; // all powers in the window weigh the same; otherwise their weights decay with age
        double decay = 0; // seconds: the result falls no faster than with this time constant
    };
    // Allocates, and restarts from silence, when the length of a rectangular window changes.
    void SetSettings(const Settings& settings, double sampleRate);

    void Reset(); // starts from silence again
    // Powers that are infinite or NaN count as silence: they would stay in the result for ever.
    void Process(float* powers, int count);

private:
    int windowLength = 0; // of a rectangular window
    MMovingMean mean;
    double smoothing = 0; // the weight of the last result, without a rectangular window
    double decay = 0;
    double detected = 0;
};
