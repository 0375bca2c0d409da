/*
 * Feeds noise to a plugin on a thread of its own and counts the blocks that fail or stay silent.
 * The thread starts with the object, so the plugin has to be started before and stopped after it.
 * Send only queues under the mutex; Play takes the queues over before each block.
 */
#include "tools/host/commands/Playback.h"

#include "tools/host/sound/Signal.h"

#include <algorithm>
#include <stdexcept>

namespace host {

Playback::Playback(Plugin& plugin)
    : thread([this, &plugin](const std::stop_token& stop) { Play(plugin, stop); })
{
}

void Playback::Send(const ParameterChange& change)
{
    const std::lock_guard held(mutex);
    waiting.push_back(change);
}

void Playback::Send(const MidiMessage& message)
{
    const std::lock_guard held(mutex);
    waitingMidi.push_back(message);
}

void Playback::Play(Plugin& plugin, const std::stop_token& stop)
{
    constexpr Setup setup;
    const Layout layout = plugin.GetLayout();
    Sound noise = Signal::Generate("noise:0.1", static_cast<int>(setup.rate), setup.largestBlock);
    std::vector<std::vector<float>> outputs(layout.output, std::vector<float>(setup.largestBlock));
    Block block;
    block.frames = setup.largestBlock;
    block.input.assign(layout.input, noise.channels.front().data());
    for (std::vector<float>& channel : outputs)
        block.output.push_back(channel.data());

    for (; !stop.stop_requested(); ++blocks) {
        {
            const std::lock_guard held(mutex);
            // Swaps the queue for an empty one, so the lock is released before Process runs and a
            // sender never waits for the plugin.
            block.changes = std::exchange(waiting, {});
            block.midi = std::exchange(waitingMidi, {});
            block.midiFromPlugin.clear();
        }
        try {
            plugin.Process(block);
            // Silent means that the first output is zero in every frame; a plugin without outputs
            // is never counted so.
            lostBlocks += !outputs.empty() && std::ranges::count(outputs.front(), 0.0f) == block.frames;
        } catch (const std::exception&) {
            ++lostBlocks;
        }
        std::this_thread::sleep_for(std::chrono::duration<double>(block.frames / setup.rate));
    }
}

} // namespace host
