#pragma once

#include "engine/GainSum.h"
#include "engine/Station.h"

#include <vector>

// The filters that settings ask of one band, or of the high-pass or low-pass. It depends on the settings alone and
// holds no filter state: windows make their own to draw curves. Redesigning doesn't allocate.
class BandDesign {
public:
    static constexpr int maximalRecords = 1 + BandPoint::Harmonics::limit;

    BandDesign() { records.reserve(maximalRecords); }
    // Not copyable, because the records point to its gain curve.
    BandDesign(const BandDesign&) = delete;
    BandDesign& operator=(const BandDesign&) = delete;

    // Reserves memory for gain shapes of up to pointCount points.
    void Reserve(std::size_t pointCount) { gainCurve.Reserve(pointCount); }

    void DesignStation(const EqualizerSettings& settings, int station, double sampleRate);
    void Design(const EqualizerSettings& settings, int band, double sampleRate);
    void DesignHighPass(const EqualizerSettings& settings, double sampleRate);
    void DesignLowPass(const EqualizerSettings& settings, double sampleRate);
    void Clear();

    // The filters in processing order; none when the band would have no effect.
    std::span<const BandRecord> GetRecords() const { return { records.data(), recordCount }; }

    bool IsLeft() const { return isLeft; }
    bool IsRight() const { return isRight; }
    // Whether the band is monitored: the signal that its detector hears then replaces the sound.
    bool IsMonitor() const { return isMonitor; }

private:
    void DesignFilters(const BandPoint& band, double wetAmount, double sampleRate);
    void LimitHarmonics(const GainSum& sum);
    void DesignMonitor(const BandPoint& band, double sampleRate);
    BandRecord& AddRecord();

    std::vector<BandRecord> records; // those beyond recordCount are kept for reuse: they are costly to make
    std::size_t recordCount = 0;
    MEnvelopeComputer gainCurve;
    bool isLeft = true;
    bool isRight = true;
    bool isMonitor = false;
    bool isMetered = false;
};
