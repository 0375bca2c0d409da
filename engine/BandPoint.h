#pragma once

#include "dsp/MEnvelope.h"
#include "engine/DynamicBand.h"
#include "engine/FilterType.h"
#include "values/AudibleRange.h"

#include <array>

class MXMLDocument;

// The settings of one band as documents keep them and editors show them. ValtrixProcessor turns them into sound.
// Frequencies are decimal logarithms of hertz, gains are in dB, widths are those of BandWidth.h. Ranges,
// defaults and names are in BandSettings.
struct BandPoint {
    static constexpr double lowestFrequency = lowestAudibleLogFrequency;
    static constexpr double highestFrequency = highestAudibleLogFrequency;
    static constexpr double maximalGain = 24;
    static constexpr double defaultWidth = 0.8746168546108434; // Q 0.7071
    static constexpr int maximalOrder = 10;

    // Weaker copies of the band at higher frequencies.
    struct Harmonics {
        static constexpr int limit = 16;

        double depth{}; // the gain of each copy is that of the copy before it times this
        int maximalCount{};
        double semitones{}; // from copy to copy
        std::array<bool, limit> areOn = [] {
            std::array<bool, limit> all;
            all.fill(true);
            return all;
        }();
        bool isLinear{}; // at multiples of the frequency

        bool operator==(const Harmonics&) const = default;
    };

    // A high-pass and a low-pass on the detector's key signal.
    struct DetectorFilters {
        bool isEnabled{};
        double highPass{};
        double highPassWidth{};
        double lowPass{};
        double lowPassWidth{};

        bool operator==(const DetectorFilters&) const = default;
    };

    // A curve from detected level to effect, both 0 to 1. It is shifted first and scaled then.
    struct GainShape {
        GainShape() { curve.AddEndPoints(0, 1); }

        bool isEnabled{};
        MEnvelope curve;
        double shift{};
        double scale{};

        bool operator==(const GainShape&) const = default;
    };

    // How the gain follows the sound.
    struct Dynamics {
        bool isEnabled{};
        double depth{}; // dB that are added at full level
        double attack{}; // seconds; 0 derives it from the frequency
        double release{}; // seconds; 0 derives it from the attack
        double threshold{}; // the square root of the amplitude
        double levelGain{}; // dB that are added to what the detector hears
        double linkChannels{}; // 0: each channel has its own gain, 1: all have the same
        MDynamicBandEqMode mode{};
        MDynamicBandEqShape shape{};
        bool usesSideChain{};
        DetectorFilters filters;
        GainShape gainShape;

        bool operator==(const Dynamics&) const = default;
    };

    BandPoint();

    // Loading needs a band at its defaults. Whatever a document holds, all settings are in their ranges afterwards.
    void Store(const MXMLDocument& document);
    // Rounds every number as saving and loading would. It takes no memory.
    void RoundAsStored();
    // Negates the gain and the dynamics' depth.
    void InvertGain();

    double frequency{};
    double gain{};
    bool isEnabled{};
    double width{};
    ValtrixProcessorFilters::FilterType type{};
    int order{}; // for types that have a slope, which is (order + 1) * 12 dB/oct
    bool isLeft{}; // acts on the left channel
    bool isRight{};
    Harmonics harmonics;
    Dynamics dynamics;

    bool operator==(const BandPoint&) const = default;
};

// Whether these settings mean anything to the band's type.
inline bool HasGain(const BandPoint& band)
{
    return GetTraits(GetTraits(band.type).kind).hasGain;
}

inline bool HasWidth(const BandPoint& band)
{
    return GetTraits(GetTraits(band.type).kind).hasWidth;
}

inline bool HasOrder(const BandPoint& band)
{
    return GetTraits(GetTraits(band.type).kind).hasOrder;
}
