#pragma once

#include "core/SharedRandom.h"
#include "dsp/generator/MHarmonicSeries.h"

// Generates pseudo-random harmonic series. The same settings and seed always give the same series.
struct MHarmonicsGenerator {
    // Generates the harmonics, mixes in those of a sample if given, and post-processes the result. It doesn't allocate.
    MHarmonicSeries Generate(const MHarmonicSeries* ofSample) const;
    // Moves each setting at random by up to `amount`. From 1 on, all settings and the seed are drawn anew.
    void Randomize(double amount);

    double harmonicity = 0.5;
    double slope = -0.5;
    double fullness = 0.5;
    double fundamentalMinimum = 0.75;
    std::uint64_t seed = SharedRandom::DrawSeed();
    double sampleRatio = 1;

    // The post-processor's stages, in the order in which they are applied.
    double sharpen = 0;
    double noise = 0;
    double clean = 0;
    double compress = 0;
    double harmonize = 0;

    bool operator==(const MHarmonicsGenerator&) const = default;
};
