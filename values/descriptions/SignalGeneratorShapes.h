#pragma once

// The basic shapes of the signal generator. A fractional shape number blends two neighbours.
inline constexpr const char* signalGeneratorShapes[]
    = { "Exponencial", "Triangle", "Sine power 8", "Sine power 4", "Sine square", "Sine", "Harmonics", "More harmonics",
          "Disharmonics", "Sine square root", "Sine 4-root", "Rectangle", "Saw", "Full saw", "Noise", "Mess" };

inline constexpr int lastSignalGeneratorShape = 15;
