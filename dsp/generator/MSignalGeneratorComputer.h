#pragma once

#include "dsp/MEnvelopeComputer.h"
#include "dsp/MGaussianKernel.h"
#include "dsp/generator/MSignalGenerator.h"

// Computes one period from a signal generator's settings. The object is large, and serves one thread at a time.
class MSignalGeneratorComputer {
public:
    // Reserves memory, so that Prepare doesn't allocate for this generator or any whose curves have no more points.
    void Reserve(const MSignalGenerator& generator);
    void Prepare(const MSignalGenerator& generator);

    // The computed period. Its peak is 1, unless the sources are more than ten times weaker or an amplitude transform
    // lowers it.
    const MWave& GetWave() const { return wave; }
    // The interpolated value at a position, in periods, that isn't negative.
    float ComputeAt(double position) const;

private:
    void ComputeShape(const MSignalGenerator& generator);
    void MixSources(const MSignalGenerator& generator);
    void BendTime(const MSignalGenerator::Operations& operations);
    void AddHarmonics(const MSignalGenerator::Operations& operations);
    void SumHarmonics(const MSignalGenerator& generator);
    void RenderCurve(const MEnvelope& envelope, double step, MWave& values);
    // Rewrites the wave: each value is read from the old wave at the position that `placeOf` gives for its index.
    void Resample(auto placeOf);

    MWave wave = {};
    MWave source = {}; // what a step reads while it rewrites the wave
    MWave places = {};
    MEnvelopeComputer curve;
    MGaussianKernel smoothing;
    MRealFFT fft;
};
