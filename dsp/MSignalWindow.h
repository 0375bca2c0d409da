#pragma once

#include "values/descriptions/MEnumNames.h"

#include <vector>

enum class MSignalWindowType { Rectangular, Hamming, Hann, Blackman, Cosine, Lanczos, Bartlett, Gauss, Kaiser };

template <>
const MEnumNames& GetEnumNames<MSignalWindowType>();

// A window function, with the sums that spectra are normalised by.
struct MSignalWindow {
    void Create(int length, MSignalWindowType newType);

    std::vector<float> values;
    MSignalWindowType type = MSignalWindowType::Rectangular;
    float sum = 0;
    float sumOfSquares = 0;
    // The stop-band attenuation of a Kaiser window in dB; below 20 it is rectangular. Set it before Create.
    double attenuation = 0;
};
