#pragma once

#include "adapter/MCorvaneAudioEffectPlugin.h"
#include "values/geometry/MPoint.h"

// Blends the parameters of the snapshots A to D, which stand in the corners of a square: A at (0, 0), B at (1, 0), C at
// (0, 1), D at (1, 1). Their values come from a copy of the plugin, so nothing is heard before the first Apply. Call it
// without locks.
class MMorph {
public:
    static constexpr int cornerCount = 4;

    explicit MMorph(MCorvaneAudioEffectPlugin& plugin);

    // The starting position: the corner of the current snapshot, or the middle if that is none of A to D.
    MPointD GetStart() const;
    // Sets all parameters to their blend at a position, and tells the host of those that have moved.
    void Apply(MPointD position);
    // Restores the settings from before the first Apply, also in snapshots that were left since, and tells the host.
    // What the host or MIDI has loaded since the last Apply stays.
    void Restore();

private:
    double Blend(int parameter, MPointD position) const;

    MCorvaneAudioEffectPlugin& plugin;
    std::vector<std::array<double, cornerCount>> values; // for each parameter, its value in each corner
    bool hasApplied = false;
};
