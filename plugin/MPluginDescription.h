#pragma once

#include "core/MShared.h"
#include "core/text/MString.h"
#include "values/parameters/MAutomationAdapter.h"
#include "values/parameters/MPluginParameter.h"

#include <climits>
#include <span>

struct MMIDIState;

// Parameters without records: the effect serves them itself.
struct MPluginAutomationGroup {
    MString name;
    MAutomationAdapter* adapter;
};

// What an effect tells its host about itself. The effect owns everything that is pointed at, and keeps it in place.
struct MPluginDescription {
    std::span<MPluginParameter> parameters;
    std::span<MPluginAutomationGroup> automationGroups;
    // Those that come and go; MPluginHost says how. Their indices go on from the last of `parameters`.
    std::span<MPluginParameter> temporaryParameters;
    std::span<MPluginAutomationGroup> temporaryGroups;

    int inputBusCount = 1; // the main input, and a side chain for each further one
    bool usesTransport = false;
    MShared<int> maximalBlockSize = INT_MAX; // the host never passes more samples at once

    // The host's part: where the song stands. Null until the effect belongs to a plugin.
    const MMIDIState* midiState = nullptr;
    MShared<bool> isMidSide; // its first two channels are middle and side, not left and right
};
