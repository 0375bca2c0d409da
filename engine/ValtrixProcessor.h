#pragma once

#include "dsp/MFade.h"
#include "dsp/MMeterLevels.h"
#include "dsp/MSaturationCurve.h"
#include "engine/StationChain.h"

// The equalizer as it sounds: it turns settings into filters and runs sound through them.
//
// Whoever changes settings only hands them over. The next block designs what differs, and leads there evenly through
// its length, but in no less than 5 ms:
//   - What is near glides: in steps of 5 ms, each a cross-fade within the stations that change.
//   - What is far, or of another kind, leaps: a second equalizer starts unheard, settles, and is faded to
//     in no less than 10 ms. Input gain, output gain and saturation go on moving meanwhile, in both equalizers. Only
//     stations that are far start empty; the others take their state along, scaled by what the input gain jumps.
//
// The owner holds the lock of the effect around every call but the readings at the end.
class ValtrixProcessor {
public:
    static constexpr int maximalBusChannels = BandProcessor::maximalBusChannels;

    // Clears all audio state: the next block has the current settings from its first sample on, without a fade.
    void Prepare(int newChannelCount, double newSampleRate);
    void Reset() { isSilent = true; }

    // Hands over new settings. It allocates only for a gain shape that has more points than any before it.
    void UpdateBands(const EqualizerSettings& settings);
    void Reserve(std::span<const BandPoint> bands); // makes that allocation ahead of UpdateBands
    void SetLevels(const EqualizerLevels& levels) { path.SetTarget(levels); }

    // Inputs, side chain and outputs have the channel count given to Prepare. Inputs and outputs may be the same.
    void Process(const float* const* inputs, const float* const* sideChains, float* const* outputs, int count);

    // Whether the latest samples were on their way to other settings.
    bool IsChanging() const { return isChanging; }

    // How many samples the filters of these settings sound on after their input has ended, until a thousandth is left;
    // 10 s at most. It designs them all, which takes microseconds.
    int ComputeTail(const EqualizerSettings& settings);

    // The current gain of a dynamic band in dB, including its static gain. Harmonic 0 is the band itself. Any thread
    // may ask while sound runs.
    float GetGain(int band, int harmonic, int channel) const { return stations.GetGain(band, harmonic, channel); }
    // The dynamics' share of a band's gain. A window may have changed the static gain since.
    float GetGainShift(int band, int harmonic, int channel) const
    {
        return stations.GetGainShift(band, harmonic, channel);
    }

    // The meters of the metered band's first two channels. They are mutable because reading them resets them.
    mutable struct {
        MMeterLevels level;
        MMeterLevels attenuation; // dB below 0
        MMeterLevels boost; // dB above 0
    } meters;

private:
    using Slice = StationChain::Slice;
    using Readings = StationChain::Readings;

    // EqualizerLevels as linear factors.
    struct Factors {
        float input = 1;
        float output = 1;
        double saturation = 0;
    };

    // The levels before and after one equalizer, and the ramp towards their target.
    struct Levels {
        void MoveTo(const EqualizerLevels& newTarget, double newWetAmount);
        void Rest() { from = to; }

        EqualizerLevels target;
        double wetAmount = 1;
        Factors from, to;
    };

    void Start();
    void BeginStep(int remainingCount);
    void MoveLevelsDuringLeap(int remainingCount);

    void ProcessSlice(const Slice& slice);
    void Leap(const Slice& slice, MRamp share, MRamp levelShare);
    void ProcessInput(const Slice& slice, const Levels& around, MRamp share) const;
    void ProcessOutput(const Slice& slice, const Levels& around, MRamp share) const;
    void Saturate(float* samples, int count, double amount, double step) const;
    void Publish(const Readings& readings, int count);

    int channelCount = 0;
    double sampleRate = 0;
    bool isChanging = false;
    bool isSilent = true; // nothing has sounded that a fade could start from
    std::size_t reservedPoints = 0;

    SettingsPath path;
    MFade fade;
    MFade entry; // fades the audio into the leaping stations, before `fade` starts
    bool isLeaping = false;
    MFade levelFade;
    Levels levels, oldLevels; // the old ones are those of the equalizer that a leap leaves

    StationChain stations;
    MSaturationCurve saturation;
    BandDesign tailDesign;
};
