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
    // For the MGaussianKernel that smooths the curves.
    double GetSmoothingWidth() const;

    // What is listened to.
    bool isEnabled; // the curves; the sonogram has its own switch
    bool isEnabledWhenHidden;
    bool isFrozen;
    bool isPre; // the input instead of the output; comes before the side chain
    bool usesSideChain;
    MSpectralAnalyzerChannelMode channelMode;

    // How it is analyzed.
    int fftSizePower; // of two
    int overlapPower; // of two: so many frames hold each sample
    bool isSuperResolution; // low frequencies are analyzed at lower sample rates; the FFT size is fixed then
    MSignalWindowType windowType;
    double timeResolution; // shortens the window, at 1 to 20 ms
    double peakDetection; // lowers everything but peaks, at 1 by 120 dB
    double peakThreshold; // dB below the loudest peak
    double averageLength; // seconds
    double deharmonize;
    MEnvelope prefilter; // dB over the decimal logarithm of the frequency; what follows it is shown as flat
    double prefilterDepth;

    // How it is shown.
    MAnalyzerViewType viewType;
    double slope; // dB an octave
    double gain; // dB
    int resolution; // dB at the bottom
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
