#pragma once

#include "dsp/MEnvelopeComputer.h"
#include "dsp/MGaussianKernel.h"
#include "dsp/generator/MSignalGenerator.h"

// Makes the period of a signal generator. It is large, and serves one thread at a time.
class MSignalGeneratorComputer {
public:
    // The generator, and any other whose curves have no more points, is then computed without taking memory.
    void Reserve(const MSignalGenerator& generator);
    void Prepare(const MSignalGenerator& generator);

    // Its peak is 1, unless the sources are more than ten times weaker or an amplitude transform lowers it.
    const MWave& GetWave() const { return wave; }
    // Between the values of the wave, which repeats from 1 on. The position isn't negative.
    float ComputeAt(double position) const;

private:
    void ComputeShape(const MSignalGenerator& generator);
    void MixSources(const MSignalGenerator& generator);
    void BendTime(const MSignalGenerator::Operations& operations);
    void AddHarmonics(const MSignalGenerator::Operations& operations);
    void SumHarmonics(const MSignalGenerator& generator);
    void RenderCurve(const MEnvelope& envelope, double step, MWave& values);
    // Each value is taken from the place in the old wave that the function gives for its index.
    void Resample(auto placeOf);

    MWave wave = {};
    MWave source = {}; // what a step reads while it rewrites the wave
    MWave places = {};
    MEnvelopeComputer curve;
    MGaussianKernel smoothing;
    MRealFFT fft;
};
