#pragma once

#include "dsp/MEnvelope.h"
#include "engine/DynamicBand.h"
#include "engine/FilterType.h"

#include <array>

class MXMLDocument;

// The settings of one band as documents keep them and editors show them. ValtrixProcessor turns them into sound.
// Frequencies are decimal logarithms of hertz, gains are in dB, widths are those of BandWidth.h.
struct BandPoint {
    static constexpr double lowestFrequency = 1.3010299956639813; // 20 Hz
    static constexpr double highestFrequency = 4.301029995663981; // 20 kHz
    static constexpr double maximalGain = 24;
    static constexpr double defaultWidth = 0.8746168546108434; // Q 0.7071
    static constexpr int maximalOrder = 10;

    // Quieter copies of the band above it.
    struct Harmonics {
        static constexpr int limit = 16;

        double depth = 0; // the gain of each copy is that of the copy before it times this, -1 to 1
        int maximalCount = limit; // 1 to 16
        double semitones = 12; // from copy to copy, 1 to 48
        std::array<bool, limit> areOn = [] {
            std::array<bool, limit> all;
            all.fill(true);
            return all;
        }();
        bool isLinear = false; // at multiples of the frequency
    };

    // What the detector hears of its key: nothing below the high-pass and above the low-pass.
    struct DetectorFilters {
        bool isEnabled = false;
        double highPass = lowestFrequency;
        double highPassWidth = defaultWidth;
        double lowPass = highestFrequency;
        double lowPassWidth = defaultWidth;
    };

    // A curve from detected level to effect, both 0 to 1. It is shifted first and scaled then.
    struct GainShape {
        GainShape() { curve.AddEndPoints(0, 1); }

        bool isEnabled = false;
        MEnvelope curve;
        double shift = 0; // -1 to 1
        double scale = 1; // 0 to 4
    };

    // How the gain follows the sound.
    struct Dynamics {
        bool isEnabled = true;
        double depth = 0; // dB that are added at full level
        double attack = 0; // seconds, 0 to 1; 0 follows from the frequency
        double release = 0; // seconds, 0 to 10; 0 follows from the attack
        double threshold = 0; // the root of the amplitude, 0 to 1
        double levelGain = 0; // dB, -24 to 24, that are added to what the detector hears
        double linkChannels = 1; // 0: each channel has its own gain, 1: all have the same
        MDynamicBandEqMode mode = MDynamicBandEqMode::FilteredCompensated;
        MDynamicBandEqShape shape = MDynamicBandEqShape::Squared;
        bool usesSideChain = false;
        DetectorFilters filters;
        GainShape gainShape;
    };

    // Loads into a band that is at its defaults. Whatever a document holds, the band is in its ranges afterwards.
    void Store(const MXMLDocument& document);

    double frequency = 3;
    double gain = 0;
    bool isEnabled = true;
    double width = defaultWidth;
    ValtrixProcessorFilters::FilterType type = ValtrixProcessorFilters::FilterType::Peak;
    int order = 5; // of types that have a slope: 12 dB/oct, times this plus one
    bool isLeft = true; // acts on the left channel
    bool isRight = true;
    Harmonics harmonics;
    Dynamics dynamics;
};
