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

    // Whether the sound of the other record can go on here without a click.
    bool Continues(const BandRecord& other) const;
    // Whether the band may have been there before, without a gain: flat peaks and shelves hold no sound.
    bool BeginsFlat() const;
};
