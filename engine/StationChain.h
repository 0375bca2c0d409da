#pragma once

#include "core/MShared.h"
#include "engine/BandProcessor.h"
#include "engine/SettingsPath.h"

// All filters of the equalizer. Each station has two voices: the one that sounds, and the one that it fades from.
class StationChain {
public:
    using Slice = BandProcessor::Slice;
    using Readings = BandProcessor::Readings;

    // Nothing is filtered afterwards, and nothing remembered. When memory runs out, all stays as it was.
    void Prepare(int channelCount, double newSampleRate);
    void Reserve(std::size_t gainShapePoints);
    void Clear();

    // What sounded until now becomes the old voice of the stations that change. With a leap these are all of them.
    void Redesign(const EqualizerSettings& settings, const SettingsPath::Step& step);
    // Samples until the voices that leapt sound as if they had always been there.
    double GetSettlingTime() const;

    void Process(const Slice& slice);
    // Each station that changed fades from its old voice to its new one.
    void Glide(const Slice& slice, MRamp share);
    // At the beginning of a leap: the stations that leap get only a share of the sound.
    void Enter(const Slice& slice, MRamp share);
    // During a leap: the sound as it was.
    void ProcessOld(const Slice& slice);

    Slice Fork(const Slice& slice) { return processor.Fork(slice); }
    void Join(const Slice& fork, const Slice& slice, MRamp share) const { processor.Join(fork, slice, share); }

    Readings TakeReadings() { return processor.TakeReadings(); }

    // Any thread may read it: the gain in dB that a dynamic band has reached, its own included.
    float GetGain(int band, int harmonic, int channel) const { return gains[band][harmonic][channel]; }
    // The same without its own.
    float GetGainShift(int band, int harmonic, int channel) const { return shifts[band][harmonic][channel]; }
    // After a block.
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
    Station::Set changed, leaping; // in the last step
    BandProcessor processor;
    MShared<float> gains[EqualizerSettings::bandCount][BandDesign::maximalRecords][2];
    MShared<float> shifts[EqualizerSettings::bandCount][BandDesign::maximalRecords][2];
};
