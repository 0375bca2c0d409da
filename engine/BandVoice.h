#pragma once

#include "dsp/MIIRCascadeDouble.h"
#include "engine/BandDesign.h"

// The design of a band together with what the sound leaves in it.
class BandVoice {
public:
    static constexpr int mostChannels = MIIRCascadeDouble::mostChannels;

    // Of a dynamic record.
    struct Channel {
        MEnvelopeFollower::Channel follower;
        float gain = 0; // dB, at the last sample
    };
    using Dynamics = std::array<Channel, mostChannels>;

    // All memory is taken here, and the sound goes on.
    void Reserve(int channels, int records);
    // Nothing is filtered afterwards.
    void Prepare(int newChannelCount);

    // One of these has to follow every new design.
    // Its filters start from silence. Levels go on where the other voice has followed them.
    void Restart(const BandVoice& before);
    // Sections that the other voice has, too, go on ringing. For a design that is near to the other one.
    void Continue(const BandVoice& before);

    // Both have the same sections, and none that moves with the sound.
    bool IsStaticLike(const BandVoice& other) const;
    // Samples in which what is left in its slowest filter falls to 1/e.
    double GetTimeConstant() const;

    // For each channel of a section of a record.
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
    void TakeOver(const BandVoice& before, bool keepsRinging);
    void Convert(Sections from, const MBiquadMemory* source, Sections to, MBiquadMemory* destination) const;

    int channelCount = 0;
    std::vector<MBiquadMemory> memories;
    std::vector<Dynamics> dynamics;
};
