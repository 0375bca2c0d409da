#pragma once

#include "values/descriptions/MEnumNames.h"

#include <vector>

enum class MSignalWindowType { Rectangular, Hamming, Hann, Blackman, Cosine, Lanczos, Bartlett, Gauss, Kaiser };

template <>
const MEnumNames& GetEnumNames<MSignalWindowType>();

// What a block is multiplied by before its spectrum is taken, with the sums that spectra are normalised by.
struct MSignalWindow {
    void Create(int length, MSignalWindowType newType);

    std::vector<float> values;
    MSignalWindowType type = MSignalWindowType::Rectangular;
    float sum = 0;
    float sumOfSquares = 0;
    // How far a Kaiser window damps what it shall stop, in dB. Below 20 it is rectangular. Set it before the creation.
    double attenuation = 0;
};
