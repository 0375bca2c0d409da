#pragma once

#include "values/parameters/MPluginParameter.h"

#include <array>

// The parameters of the effect that belong to no band. Their order and identifiers are stored.
struct EffectParameters {
    enum Index { DryWet, InputGain, OutputGain, SoftSaturation, HighPass, LowPass, Count };

    EffectParameters();
    static std::span<const MSetting, Count> GetSettings();

    double Get(Index index) const { return records[index].value; }
    double GetAsStored(Index index) const { return GetSettings()[index].RoundAsStored(Get(index)); }

    std::array<MPluginParameter, Count> records;
};
