#pragma once

#include "core/MData.h"
#include "hosts/MHostEditor.h"
#include "hosts/MHostEdits.h"
#include "hosts/MHostMIDI.h"
#include "hosts/MHostParameters.h"
#include "hosts/MHostTransport.h"

#include <memory>

// One instance of the plugin that a host has asked for, with everything that the formats have in common.
class MHostedPlugin {
    std::unique_ptr<MAudioPlugin> plugin;

public:
    // Raises an exception when there can be no instance.
    explicit MHostedPlugin(MString formatName);
    ~MHostedPlugin();

    MAudioPlugin* operator->() const { return plugin.get(); }

    // All settings as hosts keep them in their projects, the same bytes for every format. Loading takes plain documents
    // as well. Both raise an exception when they fail.
    MData SaveState();
    void LoadState(const MData& bytes);

    // For the audio thread: Deliver passes on the waiting parameters and MIDI; for ProcessAudio see MAudioPlugin.
    void Deliver();
    void ProcessAudio(const float* const* inputs, float* const* outputs, int count, bool replacing);

    // Runs a call with which the host sets processing up. Hosts read the latency afterwards, and some hang when they
    // are told of a new one from inside such a call.
    void SetUp(const std::function<void()>& change);
    bool IsBeingSetUp() const { return setUps > 0; }
    MShared<bool> isOn; // the host has switched processing on

    // Tells the host of a value that the editor has set, inside an edit (see MHostEdits).
    void SendEdit(int index, double value, const MHostEdits::Calls& calls);

    MHostParameters parameters;
    MHostEdits edits;
    MHostMIDI midi;
    MHostTransport transport;
    MHostEditor editor;

private:
    std::atomic<int> setUps = 0; // those that are running
};
