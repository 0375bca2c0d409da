#pragma once

#include "adapter/MCorvaneAudioEffectPlugin.h"
#include "values/geometry/MPoint.h"

// Blends the parameters of the snapshots A to D, which stand in the corners of a square: A at (0, 0), B at (1, 0), C at
// (0, 1). Their values come from a copy of the plugin, so nothing is heard before the first Apply. Call it without
// locks.
class MMorph {
public:
    static constexpr int cornerCount = 4;

    explicit MMorph(MCorvaneAudioEffectPlugin& plugin);

    // The corner of the current snapshot, or else the middle.
    MPointD GetStart() const;
    // The host hears of the parameters that have moved.
    void Apply(MPointD position);
    // Back to the settings before the first Apply, unless the host or MIDI has loaded others since the last one.
    void Restore();

private:
    bool IsLatestChange() const { return changeCount == plugin.GetSettingsChangeCount(); }
    double Blend(int parameter, MPointD position) const;

    MCorvaneAudioEffectPlugin& plugin;
    std::vector<std::array<double, cornerCount>> values; // of each parameter
    MXMLElement backup;
    std::optional<int> changeCount; // the plugin's, after the last Apply
};
