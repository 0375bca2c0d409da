#pragma once

#include "dsp/MIIRCascadeDouble.h"
#include "dsp/MMemoryConversion.h"
#include "engine/BandDesign.h"

// The design of a band together with its filter and detector state.
class BandVoice {
public:
    static constexpr int maximalBusChannels = MIIRCascadeDouble::maximalBusChannels;

    // The state of a dynamic record for one channel.
    struct Channel {
        MEnvelopeFollower::Channel follower;
        float gain = 0; // dB, at the last sample
    };
    using Dynamics = std::array<Channel, maximalBusChannels>;

    // Allocates all memory, and leaves the current state as it is.
    void Reserve(int channels, int records);
    // Sets the channel count and clears the design, so that the voice filters nothing.
    void Prepare(int newChannelCount, double sampleRate);

    // Every new design has to be followed by Restart or Continue. Restart clears the filters' state, and takes only the
    // detected levels over from the other voice.
    void Restart(const BandVoice& before);
    // Like Restart, but also takes over the state of the sections that both voices have; for a design that is close to
    // the other one. The state becomes what it would be had the input always been inputFactor times as loud.
    void Continue(const BandVoice& before, double inputFactor);

    // Whether both voices have the same sections, and no dynamic ones.
    bool IsStaticLike(const BandVoice& other) const;
    // The time constant in samples: how long the slowest filter takes to ring down to 1/e, plus the detector's attack.
    double GetTimeConstant() const;

    // The state of one section of a record: an array with an entry for each channel.
    MBiquadMemory* GetFilterMemory(int record, int section) { return &memories[FindMemory(record, section)]; }
    MBiquadMemory* GetDetectorMemory(int record, int section)
    {
        return GetFilterMemory(record, firstDetectorSection + section);
    }
    Dynamics& GetDynamics(int record) { return dynamics[record]; }

    BandDesign design;

private:
    using Sections = std::span<const ValtrixProcessorFilters::FilterDesign::Section>;
    static constexpr int firstDetectorSection = ValtrixProcessorFilters::FilterDesign::maximalSections;
    static constexpr int sectionsPerRecord = firstDetectorSection + BandDetector::maximalSections;

    std::size_t FindMemory(int record, int section) const
    {
        return static_cast<std::size_t>((record * sectionsPerRecord + section) * channelCount);
    }
    void TakeOver(const BandVoice& before, bool keepsRinging, double inputFactor);
    void Convert(Sections from, const MBiquadMemory* source, Sections to, MBiquadMemory* destination, double factor,
        MMemoryConversion::Kept kept) const;

    int channelCount = 0;
    double longRinging = 0; // samples: a filter with a longer time constant rings on beyond a fade
    std::vector<MBiquadMemory> memories;
    std::vector<Dynamics> dynamics;
};
