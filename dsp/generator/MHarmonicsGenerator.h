#pragma once

#include "core/SharedRandom.h"
#include "dsp/generator/MHarmonicSeries.h"

// Makes up timbres. The same settings always give the same one.
struct MHarmonicsGenerator {
    // Generates the harmonics, mixes in those of a sample if given, and post-processes the result. It doesn't allocate.
    MHarmonicSeries Generate(const MHarmonicSeries* ofSample) const;
    // Moves each setting by up to the amount; from 1 on, all are drawn anew, and the seed too.
    void Randomize(double amount);

    double harmonicity = 0.5;
    double slope = -0.5;
    double fullness = 0.5;
    double fundamentalMinimum = 0.75;
    std::uint64_t seed = SharedRandom::DrawSeed();
    double sampleRatio = 1;

    // The post-processor, in the order in which it works
    double sharpen = 0;
    double noise = 0;
    double clean = 0;
    double compress = 0;
    double harmonize = 0;

    bool operator==(const MHarmonicsGenerator&) const = default;
};
