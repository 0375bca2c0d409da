#pragma once

#include "dsp/MEnvelope.h"
#include "dsp/generator/MHarmonicsGenerator.h"
#include "dsp/generator/MSampleAnalysis.h"
#include "dsp/generator/MSignalGeneratorMode.h"

#include <memory>

// The settings of an oscillator's wave, as plain data; MSignalGeneratorComputer computes a period from them. Its
// samples are shared and never change, so a copy is cheap. SignalGeneratorSettings.h has the ranges and texts.
struct MSignalGenerator {
    // The operations on the mixed sources in the mode "Normal", in their order.
    struct Operations {
        static constexpr int firstHarmonic = 2;
        static constexpr int harmonicCount = 7;

        double phase = 0; // in periods
        double skew = 0; // warps the period symmetrically, towards both ends
        double fullSkew = 0; // warps the period towards one end
        double halve = 0; // shifts the middle of the period
        // The levels of added copies of the wave at multiples of its frequency.
        std::array<double, harmonicCount> harmonicAmounts = {};
        std::array<double, harmonicCount> harmonicOffsets = {};
        bool isTransformEnabled = false;
        double smoothness = 0;
        bool isAmplitudeTransformEnabled = false;

        bool operator==(const Operations&) const = default;
    };

    MSignalGenerator();
    // Restores the defaults and draws a new seed, but keeps the shape, the curves, the steps and the analyzed sample.
    void Reset();
    // Only the settings of the current mode are saved and loaded. For the analyzed sample, documents hold only the
    // file's path.
    void Store(const MXMLDocument& document);

    // Resamples the sound's whole first channel into one period. Raises for an empty sample.
    void SetCustomSample(const MAudioFileInfo& sound);
    // Switches to the mode "Harmonics", with the harmonics of this period.
    void SetFromPeriod(const MWave& period);
    // Generates the harmonics anew. AnalyzeSample analyzes the sample first, which takes time and allocates.
    void AnalyzeSample();
    void GenerateHarmonics();

    double GetRateFactor() const { return scaleB / scaleA; }
    double GetPeriodLength() const { return waveLength * scaleA / scaleB; }

    MSignalGeneratorMode mode = MSignalGeneratorMode::Normal;
    double scaleA = 1, scaleB = 1; // set by the owner, for periods that are longer or shorter than the table

    // The mode "Normal": four sources, each mixed over those before it by its depth
    double shapePosition = 5; // an index into signalGeneratorShapes; a fraction blends two
    MEnvelope envelope;
    double envelopeDepth = 0;
    MStepSequence steps;
    double stepDepth = 0;
    std::shared_ptr<const MWave> customSample;
    double customSampleDepth = 0;
    Operations operations;
    MEnvelope transform; // maps a position in the result to a position in the source
    MEnvelope amplitudeTransform;

    // The mode "Harmonics"
    int harmonicCount = 32;
    MHarmonicSeries harmonics;
    MHarmonicsGenerator harmonicsGenerator;
    MString sampleFilePath;
    double samplePosition = 0.2;
    std::shared_ptr<const MAudioFileInfo> sample; // null until the file has been read
    std::shared_ptr<const MSampleAnalysis> analysis; // the latest analysis of the sample

    bool operator==(const MSignalGenerator&) const = default;

private:
    void StoreShape(const MXMLDocument& document);
    void StoreCustomSample(const MXMLDocument& document);
    void StoreHarmonics(const MXMLDocument& document);
    void RenewAnalysis(); // after a change of the sample or its position that leaves the harmonics as they are
};
