#pragma once

#include "core/MShared.h"
#include "engine/BandProcessor.h"
#include "engine/SettingsPath.h"

// All filters of the equalizer. Each station has two voices: the one that sounds, and the one that it fades from.
class StationChain {
public:
    using Slice = BandProcessor::Slice;
    using Readings = BandProcessor::Readings;

    // Allocates, and clears all designs and state. When memory runs out, nothing changes.
    void Prepare(int channelCount, double newSampleRate);
    void Reserve(std::size_t gainShapePoints);
    void Clear();

    // Designs new voices for the stations that change, or in a leap for all. The voices that sounded become the old
    // ones.
    void Redesign(const EqualizerSettings& settings, const SettingsPath::Step& step);
    // How many samples the new voices of a leap need to settle, after which they sound as if they had always been
    // running.
    double GetSettlingTime() const;

    void Process(const Slice& slice);
    // Processes a slice while each changed station fades from its old voice to its new one.
    void Glide(const Slice& slice, MRamp share);
    // Processes a slice at the start of a leap: the leaping stations get only `share` of the audio.
    void Enter(const Slice& slice, MRamp share);
    // Processes a slice through the old voices, during a leap.
    void ProcessOld(const Slice& slice);

    Slice Fork(const Slice& slice) { return processor.Fork(slice); }

    Readings TakeReadings() { return processor.TakeReadings(); }

    // The current gain of a dynamic band in dB, including its static gain. Any thread may read it.
    float GetGain(int band, int harmonic, int channel) const { return gains[band][harmonic][channel]; }
    // Like GetGain, without the static gain.
    float GetGainShift(int band, int harmonic, int channel) const { return shifts[band][harmonic][channel]; }
    // Updates what GetGain and GetGainShift return. Call it after each block.
    void PublishGains();

private:
    struct Voices {
        BandVoice& GetNew() { return both[newIndex]; }
        const BandVoice& GetNew() const { return both[newIndex]; }
        BandVoice& GetOld() { return both[1 - newIndex]; }

        BandVoice both[2];
        int newIndex = 0;
    };
    void ForEachStation(const Slice& slice, const auto& process);

    double sampleRate = 0;
    std::array<Voices, Station::count> stations;
    Station::Set changed, leaping, settling; // in the last step
    BandProcessor processor;
    MShared<float> gains[EqualizerSettings::bandCount][BandDesign::maximalRecords][2];
    MShared<float> shifts[EqualizerSettings::bandCount][BandDesign::maximalRecords][2];
};
