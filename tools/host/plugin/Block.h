#pragma once

#include "tools/host/plugin/MidiMessage.h"
#include "tools/host/plugin/ParameterChange.h"
#include "tools/host/plugin/Transport.h"

#include <vector>

namespace host {

// One call of a plugin's audio processing: a pointer for each channel of its layout, and what happens meanwhile.
struct Block {
    int frames = 0;
    std::vector<float*> input;
    std::vector<float*> sideChain; // empty while the side chain is not connected
    std::vector<float*> output;
    std::vector<ParameterChange> changes;
    std::vector<MidiMessage> midi;
    Transport transport;

    // The plugin's answer besides the sound, and how long its own code took.
    std::vector<MidiMessage> midiFromPlugin;
    double seconds = 0;
};

} // namespace host
