#pragma once

#include "core/MShared.h"
#include "core/text/MString.h"
#include "dsp/MChannelLayout.h"
#include "values/parameters/MAutomationAdapter.h"
#include "values/parameters/MPluginParameter.h"

#include <array>
#include <climits>
#include <span>

class MMIDIListener;
class MSpecialParameter;
struct MMIDIState;

// Parameters that aren't in the effect's table: an adapter of the effect's own serves them, or a special parameter.
struct MPluginAutomationGroup {
    MString name;
    MAutomationAdapter* adapter = nullptr;
    MSpecialParameter* special = nullptr;
};

// An effect's description for its host. The effect owns everything that is pointed at, and keeps it in place.
struct MPluginDescription {
    std::span<MPluginParameter> parameters;
    std::span<MPluginAutomationGroup> automationGroups;
    // Parameters that are added and removed at run time (see MPluginHost). Their indices follow those of `parameters`.
    std::span<MPluginParameter> temporaryParameters;
    std::span<MPluginAutomationGroup> temporaryGroups;

    int inputBusCount = 1; // the main input, and a side chain for each further one
    int maximalInputBuses = INT_MAX; // hosts are offered all buses, but the effect is given no more than these
    bool usesTransport = false;
    MShared<int> maximalBlockSize = INT_MAX; // the host never passes more samples at once

    // An effect that turns its sound down can have a meter for it. In each block it sets the factors of its channels.
    bool reportsGainReduction = false;
    std::array<float, busStride> gainFactors = { 1, 1, 1, 1, 1, 1, 1, 1 };
    MMIDIListener* midiReceiver = nullptr; // hears all channels, on the audio thread

    // How the editor's parameter panel shares its room with the controls that the effect adds.
    struct PanelLayout {
        bool scrolls = true;
        bool splitsPanels = false; // into "standard", "user" and "right"; otherwise all share one
        bool keepsRightNarrow = false; // "right" has its natural width and the others take the rest
        bool hasTwoColumns = true; // "standard" and "user" stand in a panel "left"
    } panelLayout;

    // The host's transport and MIDI state. Null until the effect belongs to a plugin.
    const MMIDIState* midiState = nullptr;
    MShared<bool> isMidSide; // the effect's first two channels are mid and side, not left and right
};
