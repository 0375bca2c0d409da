#pragma once

#include "engine/EqualizerLevels.h"
#include "engine/Station.h"

#include <bitset>

// Moves the settings that are heard towards the target settings, in steps that a short cross-fade can hide. It has its
// own copy of both.
class SettingsPath {
public:
    // Reserves memory, so that gain shapes of up to pointCount points are copied without allocating.
    void Reserve(std::size_t pointCount);

    // The bands are rounded as documents round them, so that a project sounds the same after loading, to the last bit.
    void SetTarget(const EqualizerSettings& settings);
    void SetTarget(const EqualizerLevels& levels) { target.levels = levels; }

    bool HasArrived() const { return changed.none() && present.levels == target.levels; }
    void Arrive();

    struct Step {
        Station::Set changed; // the stations that need a new design
        bool isLeap = false; // the settings jump to the target, in a second equalizer that is faded to
        // The stations that start a leap with empty state, because gliding that far would be audible or would ring. A
        // leap that only the gains have caused may have none.
        Station::Set leaping = {};
        Station::Set settling = {}; // the stations that have to settle before the second equalizer is heard
        double inputJump = 0; // dB by which the second equalizer's input is louder, from its first sample on
        bool areLevelsFree = true; // input gain, output gain and saturation needn't wait for the filters
        int remainingSteps = 1; // including this one
    };
    // Takes the first of stepCount equal steps. There are fewer when something leaps, and more when a gain has far to
    // go.
    Step Advance(int stepCount);
    // During a leap: moves only the levels to their target. False when they are there, or have to wait for the filters.
    bool AdvanceLevels();

    const EqualizerSettings& GetSettings() const { return present.settings; }
    const EqualizerLevels& GetLevels() const { return present.levels; }

private:
    using Bands = std::array<BandPoint, EqualizerSettings::bandCount>;
    struct Place {
        Place() = default;
        Place(const Place&) = delete;
        // Copies everything but the bands.
        void AssignCommon(const EqualizerSettings& source);
        double GetHeardOutputGain() const { return levels.outputGain * settings.wetAmount; }
        double GetHeardGain() const { return levels.inputGain + GetHeardOutputGain(); }

        Bands bands;
        EqualizerSettings settings{ .bands = bands };
        EqualizerLevels levels;
    };

    void RoundTarget();
    bool AreLevelsFree() const;
    bool DoesInputLeap(int reach) const;
    bool AreGainsOpposed() const;
    double GetGainDistance(int band) const;
    bool IsStarting(int band) const; // whether the next step takes it away from 0 dB
    int CountGainSteps(int band) const;
    Step FindLeaps(int reach) const;
    Station::Set FindLoudRinging(const Step& step) const;
    double GetDistance(int station) const;
    void MoveBy(double share, double levelShare);

    Place present, target;
    Bands givenBands; // the target's before rounding
    std::bitset<EqualizerSettings::bandCount> rounded;
    Station::Set changed; // the stations in which present and target may differ
    int postponedSteps = 0; // how many have to follow the step in which a band started
};
