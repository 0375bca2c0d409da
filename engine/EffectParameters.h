#pragma once

#include "values/MPluginParameter.h"

#include <array>

// The parameters of the effect that belong to no band. Their order and identifiers are stored.
struct EffectParameters {
    enum Index { DryWet, InputGain, OutputGain, SoftSaturation, HighPass, LowPass, Count };

    EffectParameters();

    // The number that the sound has to use now.
    double Get(Index index) const { return records[index].GetProcessedReal(); }

    std::array<MPluginParameter, Count> records;
};
