#pragma once

#include "engine/BandDetector.h"

// One filter that sounds: a band or one of its harmonics. It holds no sound.
struct BandRecord {
    int slot = 0; // where its memory is: always the same for one harmonic of one band
    double gain = 0; // dB
    ValtrixProcessorFilters::FilterDesign filter;
    bool isLeft = true;
    bool isRight = true;
    bool isDynamic = false; // the detector's gain is added to its own
    BandDetector detector;
};
