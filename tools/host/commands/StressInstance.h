#pragma once

#include "tools/host/commands/StressTally.h"
#include "tools/host/plugin/PluginLibrary.h"
#include "tools/host/sound/Sound.h"

#include <atomic>
#include <mutex>

namespace host {

// A plugin under stress: one thread runs its sound, another its states, and the main thread everything else.
class StressInstance {
public:
    // The state calls of all instances run one after the other; `anyStateCall` says which kind is running now.
    StressInstance(
        const PluginLibrary& library, Format format, unsigned seed, std::atomic<StressTally::During>& anyStateCall);

    // On the main thread.
    void Disturb(); // one thing at random that hosts do, or that only a broken one would do
    int Close(); // see Plugin::Close
    int CountMade() const { return made; } // the plugin is replaced now and then

    // For the audio thread: processes blocks of random sizes, with random events, for that many seconds.
    void RunSound(double seconds, StressTally& tally);

    // For the state thread: saves and loads the state, and returns how long the save took.
    double SaveAndLoad();

private:
    void BeginStateCall(StressTally::During call);
    StressTally::During GetStateCall() const;
    void Start();
    void Restart();
    void Replace();
    void Send(int frames, StressTally& tally);
    void ConnectChannels();
    void AddEvents();
    bool OutputIsSilent() const;

    const PluginLibrary& library;
    const Format format;
    std::unique_ptr<Plugin> plugin;
    std::vector<std::uint32_t> parameters;
    int made = 1;
    int left = 0;

    // The host's own order: settings of the plugin change only while neither sound nor a state call runs. Both are
    // taken in this order, and the audio thread never waits.
    std::mutex stateCalls, sound;
    std::atomic<StressTally::During> stateCall = StressTally::other;
    std::atomic<StressTally::During>& anyStateCall;
    std::atomic<int> loads = 0; // so far
    std::atomic<bool> programChangeDue = false;

    std::mt19937 mainRandom, soundRandom, stateRandom;
    Setup setup;
    Layout layout;
    Sound input, output;
    Block block;
    // Processing time and audio time of the last blocks: the cost of the current settings.
    double spent = 0, sounded = 0;
    Plugin::State earlier;
};

} // namespace host
