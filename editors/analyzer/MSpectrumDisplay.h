#pragma once

#include "dsp/MGaussianKernel.h"
#include "dsp/analyzer/MAnalyzerCurve.h"
#include "dsp/analyzer/MAnalyzerSettings.h"
#include "gui/graphs/MGraphTransform.h"

// The steps from a spectrum to what curves and sonogram show of it, in the order in which they are taken.
class MSpectrumDisplay {
public:
    // `highestFrequency` is where the spectra's points end.
    void Configure(const MAnalyzerSettings& settings, double highestFrequency);

    // Applies slope, gain, smoothing and the octave bands.
    void Process(MSpectrum& magnitudes);
    // Converts magnitudes to display levels: 0 is the bottom of the display and 1 is 0 dB. They aren't clamped.
    void ToLevels(MSpectrum& magnitudes) const;
    // One level for each pixel column of a transform whose X is the decimal logarithm of the frequency. Peaks between
    // two columns are not lost, and where there are no points the level is 0.
    void SampleColumns(const MAnalyzerCurve& levels, const MGraphTransform& transform, std::span<double> columns) const;

    // The decimal logarithm of the frequency at a point index, which may be fractional.
    double GetLogFrequency(double point) const { return logFrequencies.At((point + 0.5) / displayPointCount); }

private:
    void AverageBands(MSpectrum& magnitudes) const;

    MGraphRange logFrequencies = audibleLogFrequencies;
    MSpectrum gains{};
    MGaussianKernel kernel;
    bool keepsPeaks = false;
    int bandCount = 0;
    float lowestLevel = -90; // dB
};
