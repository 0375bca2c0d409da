#pragma once

#include "engine/EqualizerLevels.h"
#include "engine/Station.h"

// Leads from the settings that are heard to those that are wanted, in steps that a short cross-fade can hide. It has
// its own copy of both.
class SettingsPath {
public:
    // Gain shapes of up to so many points are taken without taking memory.
    void Reserve(std::size_t pointCount);

    void SetTarget(const EqualizerSettings& settings);
    void SetTarget(const EqualizerLevels& levels) { target.levels = levels; }
    const EqualizerSettings& GetTarget() const { return target.settings; }

    bool HasArrived() const { return changed.none() && present.levels == target.levels; }
    void Arrive();

    struct Step {
        Station::Set changed; // these need a new design
        // These are too far from where they were to be moved there: what lies between would be heard, or ring. The
        // path has arrived then.
        Station::Set leaping;
        bool areLevelsFree = true; // they needn't wait for the filters
        int remainingSteps = 1; // with this one
    };
    // The first of so many equal steps: fewer when something leaps, more when a gain has far to go.
    Step Advance(int stepCount);
    // While a leap lasts: takes the wanted levels alone. False when they are the same, or have to wait for the filters.
    bool AdvanceLevels();

    const EqualizerSettings& GetSettings() const { return present.settings; }
    const EqualizerLevels& GetLevels() const { return present.levels; }

private:
    struct Place {
        Place() = default;
        Place(const Place&) = delete;
        // All but the bands.
        void AssignCommon(const EqualizerSettings& source);
        double GetHeardOutputGain() const { return levels.outputGain * settings.wetAmount; }

        std::array<BandPoint, EqualizerSettings::bandCount> bands;
        EqualizerSettings settings{ .bands = bands };
        EqualizerLevels levels;
    };

    bool AreLevelsFree() const;
    int CountGainSteps(int band) const;
    Station::Set FindLeaps(int stepCount) const;
    double GetDistance(int station) const;
    void MoveBy(double share, double levelShare);

    Place present, target;
    Station::Set changed; // where they may differ
};
