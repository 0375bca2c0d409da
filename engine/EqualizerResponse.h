#pragma once

#include "engine/BandDesign.h"

// The frequency response of the equalizer's filters at many frequencies at once, for curves. It designs filters of its
// own, and computes again only those that have changed: as a rule the band that is dragged, or the dynamic ones.
class EqualizerResponse {
public:
    // By how many dB the dynamics have moved each band and harmonic from the gain that is set.
    using GainShifts = std::array<std::array<float, BandDesign::maximalRecords>, EqualizerSettings::bandCount>;

    // Evenly spaced decimal logarithms of hertz.
    struct Frequencies {
        double first = 0;
        double step = 0;
        int count = 0;

        bool operator==(const Frequencies&) const = default;
    };

    // Changes the model, and returns true when the response may have changed. `newChannelCount` is that of the sound.
    bool SetSettings(const EqualizerSettings& settings, double newSampleRate, int newChannelCount = 2);
    bool SetGainShifts(const GainShifts& newShifts);

    // Computes the response in dB at each frequency. Beyond half the sample rate the curve stays level.
    void Compute(const Frequencies& wanted, std::span<double> decibels);

    int channel = 0; // the channel whose response is wanted; set it before any call

private:
    struct Part {
        BandDesign design;
        bool isKnown = false;
        std::vector<double> powers; // the squared magnitude at each frequency; empty where nothing is filtered
    };

    void SetFrequencies(const Frequencies& wanted);
    void ComputePart(Part& part, std::span<const float> partShifts);
    void Multiply(std::span<double> powers, const MBiquadCoefficients& section) const;

    std::array<BandPoint, EqualizerSettings::bandCount> bands;
    EqualizerSettings designed{ .bands = bands };
    double sampleRate = 0;
    int channelCount = 2;
    GainShifts shifts = {};

    std::array<Part, EqualizerSettings::bandCount> bandParts;
    Part highPass, lowPass;
    ValtrixProcessorFilters::FilterDesign shifted;

    Frequencies frequencies;
    std::vector<double> versines; // 1 - cos of each frequency's angle
};
