#pragma once

#include "tools/host/Stopwatch.h"
#include "tools/host/plugin/Plugin.h"
#include "tools/host/sound/Sound.h"

#include <functional>

namespace host {

// A sound and everything else that a host sends through a plugin with it.
struct Task {
    Sound input;
    Sound sideChain; // without channels it is not connected
    int blockSize = 512;
    Transport transport;
    std::vector<std::string> settings; // "PARAMETER=VALUE", set before the first block
    std::vector<std::string> automation; // see Automation
    std::vector<MidiMessage> midi;
};

// The output of a run, and the time that it took.
struct Rendering {
    Sound output;
    std::vector<MidiMessage> midi;
    int latency = 0;
    long long blocks = 0;
    double firstBlockAfter = 0; // read from the given stopwatch; in seconds, like all times here
    double total = 0;
    double worst = 0;

    double ShareOfCore() const { return total * output.rate / static_cast<double>(output.Frames()); }
};

// Runs the task on a thread of its own, as hosts do, while this thread serves the plugin's windows and timers.
Rendering Render(Plugin& plugin, const Task& task, const Stopwatch& watch);

// Sends "PARAMETER=VALUE" texts to a plugin that is started.
void Apply(const std::vector<std::string>& settings, Plugin& plugin);

} // namespace host
