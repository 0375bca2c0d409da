#pragma once

#include "plugin/MAudioEffectPlugin.h"
#include "presets/MPresetManagerPluginGroupBase.h"

// An effect that does nothing to the sound, with every kind of parameter that the automatic editor can show.
class MSampleEffect final : public MAudioEffectPlugin {
public:
    enum Index { Level, Voices, Filter, Cutoff, Slope, Stereo, Echo, Time, Sync, Shape, Clear, Title, Quality, Count };

    MSampleEffect();

    void Process(const float* const*, float* const*, int) override { }
    void OnParameterChange(int index) override { changed.push_back(index); }

    std::array<MPluginParameter, Count> records;
    MPresetManagerPluginGroupBase filterPresets{ "SampleFilter", *this, Filter };

    std::vector<int> changed; // the indices passed to OnParameterChange
    std::vector<int> actions; // the indices of the actions that were run

private:
    void PrepareProcessing(int, double) override { }
};
