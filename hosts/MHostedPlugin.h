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

    // Tells the host of a value that the editor has set, inside an edit (see MHostEdits).
    void SendEdit(int index, const MHostEdits::Calls& calls);

    MHostParameters parameters;
    MHostEdits edits;
    MHostMIDI midi;
    MHostTransport transport;
    MHostEditor editor;
};
