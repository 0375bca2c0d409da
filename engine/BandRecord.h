#pragma once

#include "engine/BandDetector.h"

// One filter of the equalizer: a band or one of its harmonics. It holds no filter state.
struct BandRecord {
    int harmonic = 0; // 0 for the band itself
    double gain = 0; // dB
    double depth = 0; // dB: the detector's gain at full level
    ValtrixProcessorFilters::FilterDesign filter;
    bool isDynamic = false; // the detector's gain is added to `gain`
    bool isMetered = false;
    BandDetector detector;
};
