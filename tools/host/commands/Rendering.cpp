/*
 * Sends a Task through a plugin block by block and collects sound, MIDI and timing in a Rendering.
 * Render starts the plugin, applies the settings and leaves the block loop to an audio thread,
 * while its own thread keeps serving windows. The audio thread alone touches the automation and
 * the output until its future is ready.
 */
#include "tools/host/commands/Rendering.h"

#include "tools/host/Machine.h"
#include "tools/host/Words.h"
#include "tools/host/commands/Automation.h"

#include <immintrin.h>

#include <algorithm>
#include <chrono>
#include <future>
#include <stdexcept>

namespace host {

// The sound in as many channels and samples as the plugin takes: one channel goes to all, missing ones are silent.
static Sound Fit(const Sound& sound, int channels, std::size_t frames)
{
    Sound fitted = sound;
    // A mono sound for two channels gives both the same samples; a stereo sound for one channel
    // loses its second. Channels added as empty vectors become zeros in the resize below.
    fitted.channels.resize(channels, sound.channels.size() == 1 ? sound.channels.front() : std::vector<float>());
    for (std::vector<float>& channel : fitted.channels)
        channel.resize(frames);
    return fitted;
}

// The pointers hold as long as no channel is resized, so RenderBlocks gives all buffers their full
// length before its loop.
static std::vector<float*> PointersAt(Sound& sound, std::size_t frame)
{
    std::vector<float*> pointers;
    for (std::vector<float>& channel : sound.channels)
        pointers.push_back(channel.data() + frame);
    return pointers;
}

// The rounding and denormal modes. They belong to the host, so a plugin must leave them as they were.
static unsigned FloatingPointMode()
{
    // The low six bits of MXCSR are exception flags that ordinary arithmetic sets, so they are
    // left out of the comparison.
    return _mm_getcsr() & ~0x3Fu;
}

static void RenderBlocks(
    Plugin& plugin, const Task& task, std::vector<Automation>& automation, Rendering& result, const Stopwatch& watch)
{
    const Layout layout = plugin.GetLayout();
    const std::size_t frames = task.input.Frames();
    Sound input = Fit(task.input, layout.input, frames);
    // An absent side chain gets no channels at all, where Fit would otherwise make silent ones.
    Sound sideChain = Fit(task.sideChain, task.sideChain.channels.empty() ? 0 : layout.sideChain, frames);
    result.output = Sound(task.input.rate, layout.output, frames);

    Block block;
    block.transport = task.transport;
    for (std::size_t at = 0; at < frames; at += block.frames) {
        const auto begin = static_cast<long long>(at);
        // The last block may be shorter: 1000 frames in blocks of 512 give 512 and 488. The block
        // size must be at least 1, or the loop would not advance.
        block.frames = static_cast<int>(std::min<std::size_t>(task.blockSize, frames - at));
        block.input = PointersAt(input, at);
        block.sideChain = PointersAt(sideChain, at);
        block.output = PointersAt(result.output, at);
        block.changes.clear();
        for (Automation& course : automation)
            course.AddChanges(begin, block.frames, block.changes);
        block.midi.clear();
        // Offsets in a task count from the start of the sound, those in a block from the start of
        // the block. With blocks of 512, a message at 600 goes into the second one at 88.
        for (const MidiMessage& message : task.midi)
            if (message.offset >= begin && message.offset < begin + block.frames)
                block.midi.push_back({ message.offset - begin, message.bytes });

        const unsigned mode = FloatingPointMode();
        plugin.Process(block);
        if (FloatingPointMode() != mode)
            throw std::runtime_error("The plugin leaves the processor's floating-point mode changed.");

        if (!at)
            result.firstBlockAfter = watch.Seconds();
        ++result.blocks;
        result.total += block.seconds;
        result.worst = std::max(result.worst, block.seconds);
        for (const MidiMessage& message : block.midiFromPlugin)
            result.midi.push_back({ message.offset + begin, message.bytes });
        // A stopped transport keeps its position. A playing one moves 512 frames at 120 beats a
        // minute and 48000 Hz on by 512 * 120 / (60 * 48000), about 0.0213 quarters.
        if (block.transport.playing) {
            block.transport.samples += block.frames;
            block.transport.quarters += block.frames * block.transport.tempo / (60.0 * task.input.rate);
        }
    }
}

void Apply(const std::vector<std::string>& settings, Plugin& plugin)
{
    std::vector<ParameterChange> changes;
    for (const std::string& setting : settings) {
        // The split is at the last equals sign, so a parameter's name may contain one. All
        // settings are read before the plugin gets them in one Flush, so an exception here leaves
        // none of them applied.
        const auto [name, value] = SplitLast(setting, '=');
        changes.push_back({ 0, plugin.FindParameter(name), ReadValue(value) });
    }
    if (!changes.empty())
        plugin.Flush(changes);
}

Rendering Render(Plugin& plugin, const Task& task, const Stopwatch& watch)
{
    std::vector<Automation> automation;
    for (const std::string& text : task.automation)
        automation.emplace_back(plugin, text, task.input.rate);

    plugin.Start({ static_cast<double>(task.input.rate), task.blockSize, !task.sideChain.channels.empty() });
    Apply(task.settings, plugin);
    Rendering result;
    // Read after the settings, as a plugin's latency can depend on them.
    result.latency = plugin.GetLatency();
    // The launch policy matters: a deferred task would never become ready and the loop below would
    // not end. If serving windows throws, the future's destructor still waits for the thread,
    // which uses these locals by reference.
    auto audio = std::async(std::launch::async, [&] { RenderBlocks(plugin, task, automation, result, watch); });
    while (audio.wait_for(std::chrono::milliseconds(5)) != std::future_status::ready)
        machine::ServeWindows();
    // Rethrows here what the audio thread threw.
    audio.get();
    plugin.Stop();
    return result;
}

} // namespace host
