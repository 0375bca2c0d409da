#pragma once

#include "tools/host/plugin/Plugin.h"

#include <atomic>
#include <mutex>
#include <thread>

namespace host {

// Noise that runs through a started plugin at about the pace of a sound card, on a thread of its own, while this lives.
class Playback {
public:
    explicit Playback(Plugin& plugin);

    // These send with the next block, as a host sends automation.
    void Send(const ParameterChange& change);
    void Send(const MidiMessage& message);

    long long CountBlocks() const { return blocks; }
    long long CountLostBlocks() const { return lostBlocks; } // blocks that were silent or refused

private:
    void Play(Plugin& plugin, const std::stop_token& stop);

    std::mutex mutex;
    std::vector<ParameterChange> waiting;
    std::vector<MidiMessage> waitingMidi;
    std::atomic<long long> blocks = 0, lostBlocks = 0;
    std::jthread thread;
};

} // namespace host
