#pragma once

#include "engine/BandRecord.h"
#include "engine/EqualizerSettings.h"

#include <vector>

// The filters that settings ask of one band, or of the high-pass or low-pass. It follows from the settings alone and
// holds no sound: windows make their own to draw curves. Designing again takes no memory.
class BandDesign {
public:
    static constexpr int maximalRecords = 1 + BandPoint::Harmonics::limit;

    BandDesign() { records.reserve(maximalRecords); }
    // The records point into it.
    BandDesign(const BandDesign&) = delete;
    BandDesign& operator=(const BandDesign&) = delete;

    // For gain shapes of up to so many points.
    void Reserve(std::size_t pointCount) { gainCurve.Reserve(pointCount); }

    void Design(const EqualizerSettings& settings, int band, double sampleRate);
    void DesignHighPass(const EqualizerSettings& settings, double sampleRate);
    void DesignLowPass(const EqualizerSettings& settings, double sampleRate);
    void Clear();

    // In the order in which the sound runs through them. None where nothing would be heard.
    std::span<const BandRecord> GetRecords() const { return { records.data(), recordCount }; }
    // How many Design would make.
    static int CountRecords(const EqualizerSettings& settings, int band, double sampleRate);

    bool IsLeft() const { return isLeft; }
    bool IsRight() const { return isRight; }
    // What the detector of the only record hears replaces the sound.
    bool IsMonitor() const { return isMonitor; }

private:
    void DesignFilters(const BandPoint& band, double wetAmount, double sampleRate);
    void DesignMonitor(const BandPoint& band, double sampleRate);
    BandRecord& AddRecord();

    std::vector<BandRecord> records; // those beyond the count wait to be used again: they are costly to make
    std::size_t recordCount = 0;
    MEnvelopeComputer gainCurve;
    bool isLeft = true;
    bool isRight = true;
    bool isMonitor = false;
    bool isMetered = false;
};
