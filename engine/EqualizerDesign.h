#pragma once

#include "dsp/MIIRCascadeDouble.h"
#include "engine/BandRecord.h"
#include "engine/EqualizerSettings.h"

#include <vector>

// The filters that settings ask for, ready to run. It holds no sound, so that it can be made while another one sounds.
// Once made, it can be made again without taking memory, but for gain shapes that have more points than before.
class EqualizerDesign {
public:
    static constexpr int recordsPerBand = 1 + BandPoint::Harmonics::limit;
    static constexpr int maximalRecords = EqualizerSettings::bandCount * recordsPerBand;

    EqualizerDesign() { records.reserve(maximalRecords); }

    void Design(const EqualizerSettings& settings, double newSampleRate);

    // In the order in which the sound runs through them.
    std::span<const BandRecord> GetRecords() const { return records; }
    // What the detector of the only record hears replaces the sound.
    bool IsMonitoring() const { return isMonitoring; }
    int GetMeteredSlot() const { return meteredSlot; }
    double GetWetAmount() const { return wetAmount; }

    // Null when they would change nothing that can be heard.
    const MIIRCascadeDouble* GetHighPass() const { return isHighPassOn ? &highPass : nullptr; }
    const MIIRCascadeDouble* GetLowPass() const { return isLowPassOn ? &lowPass : nullptr; }

private:
    void DesignPasses(const EqualizerSettings& settings);
    void DesignBand(const BandPoint& band, int index);
    void DesignSolo(const BandPoint& band, int index);
    void DesignMonitor(const BandPoint& band, int index);
    void DesignPosition(const BandListening& position);
    ValtrixProcessorFilters::BandShape GetShape(const BandPoint& band) const;

    double sampleRate = 0;
    double wetAmount = 1;
    std::vector<BandRecord> records;
    std::array<MEnvelopeComputer, EqualizerSettings::bandCount> gainCurves;
    bool isMonitoring = false;
    int meteredSlot = -1;
    MIIRCascadeDouble highPass, lowPass;
    bool isHighPassOn = false;
    bool isLowPassOn = false;
};
