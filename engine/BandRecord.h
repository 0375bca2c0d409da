#pragma once

#include "engine/BandDetector.h"

// One filter that sounds: a band or one of its harmonics. It holds no sound.
struct BandRecord {
    int harmonic = 0; // 0 for the band itself
    double gain = 0; // dB
    ValtrixProcessorFilters::FilterDesign filter;
    bool isDynamic = false; // the detector's gain is added to its own
    bool isMetered = false;
    BandDetector detector;
};
