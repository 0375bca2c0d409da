#pragma once

#include "dsp/MEnvelope.h"
#include "dsp/MSignalWindow.h"
#include "dsp/analyzer/MAnalyzerGraphSettings.h"
#include "dsp/analyzer/MAnalyzerViewType.h"
#include "dsp/analyzer/MProcessorKind.h"
#include "dsp/analyzer/MSpectralAnalyzerChannelMode.h"
#include "dsp/analyzer/MSpectrum.h"

// Everything that users choose about the analyzer, as plain data. Ranges and defaults are in AnalyzerSettings.h.
struct MAnalyzerSettings {
    MAnalyzerSettings();

    void Store(const MXMLDocument& document);
    // Brings every number and choice into its range.
    void Clamp();

    bool IsAnythingShown() const { return isEnabled || isSonogramEnabled; }
    bool IsAnalyzed(MProcessorKind kind) const;
    // The width for the MGaussianKernel that smooths the curves.
    double GetSmoothingWidth() const;

    // Which signal is analyzed.
    bool isEnabled; // the curves; the sonogram has its own switch
    bool isEnabledWhenHidden;
    bool isFrozen;
    bool isPre; // analyze the input instead of the output; takes precedence over usesSideChain
    bool usesSideChain;
    MSpectralAnalyzerChannelMode channelMode;

    // How it is analyzed.
    int fftSizePower; // the FFT size is 2 to this power
    int overlapPower; // each sample is part of 2 to this power frames
    bool isSuperResolution; // low frequencies are analyzed at lower sample rates; the FFT size is fixed then
    MSignalWindowType windowType;
    double timeResolution; // shortens the window, down to 20 ms at 1
    double peakDetection; // lowers everything but peaks, at 1 by 120 dB
    double peakThreshold; // dB below the loudest peak
    double averageLength; // seconds
    double deharmonize;
    // dB over log10 of the frequency; subtracted from the spectra, so that one of this shape looks flat.
    MEnvelope prefilter;
    double prefilterDepth;

    // How it is shown.
    MAnalyzerViewType viewType;
    double slope; // dB an octave
    double gain; // dB
    int resolution; // the level at the bottom of the display, in dB
    bool isNormalized;
    double decay;
    double smoothness;
    bool isSmoothingMaximized;
    double alpha;
    std::array<MAnalyzerGraphSettings, processorKindCount> graphs;

    MAnalyzerGraphSettings comparisonGraph;
    MSpectrum comparison{};

    bool isSonogramEnabled;
    double sonogramAlpha;
    std::array<MColor, 5> sonogramColors; // from soft to loud
};
