/*
 * Runs one plugin under random load from three threads and counts the blocks that come late or
 * silent. The main thread restarts, replaces and pesters the plugin through Disturb, the audio
 * thread sends it noise and events through RunSound, and the state thread saves and loads through
 * SaveAndLoad. Disturb holds the mutex of whatever work a disturbance must not meet, and the audio
 * thread skips its turn when its mutex is taken. Send files each block in the tally under the
 * state call that ran as the block began.
 */
#include "tools/host/commands/StressInstance.h"

#include "tools/host/Stopwatch.h"
#include "tools/host/sound/Signal.h"

#include <chrono>
#include <cmath>
#include <stdexcept>
#include <thread>

namespace host {

// The most that Start draws for a setup; the buffers have room for it even when the setup asks for
// less.
constexpr int largestBlock = 2048;
constexpr int misalignments = 16;

static double Fraction(std::mt19937& random)
{
    // The generator gives at most 2^32 - 1, so both 0 and 1 can come out.
    return random() / 4294967295.0;
}

// Each thread draws from its own generator, as std::mt19937 can't be shared without a lock. The
// parameter ids are read once and serve later replacements too, which come from the same library
// and format.
StressInstance::StressInstance(
    const PluginLibrary& library, Format format, unsigned seed, std::atomic<StressTally::During>& anyStateCall)
    : library(library)
    , format(format)
    , plugin(library.Create(format))
    , anyStateCall(anyStateCall)
    , mainRandom(seed)
    , soundRandom(seed + 1)
    , stateRandom(seed + 2)
{
    for (int i = 0; i < plugin->CountParameters(); ++i)
        parameters.push_back(plugin->GetParameter(i).id);
    Start();
}

void StressInstance::Start()
{
    constexpr int rates[]{ 44100, 48000, 88200, 96000, 192000 };
    setup.rate = rates[mainRandom() % std::size(rates)];
    // The remainder binds before the shift: a draw of 9 gives 64 << 3 = 512, and the range is 64
    // to 2048.
    setup.largestBlock = 64 << mainRandom() % 6;
    setup.sideChain = mainRandom() % 2;
    plugin->Start(setup);

    layout = plugin->GetLayout();
    // The last offset and the largest block fit together: 15 + 2048 samples out of 2064.
    const std::size_t frames = largestBlock + misalignments;
    input = Signal::Generate("noise", 48000, frames);
    input.channels.resize(layout.input + layout.sideChain, input.channels.front());
    output = Sound(48000, layout.output, frames);
}

void StressInstance::Restart()
{
    plugin->Stop();
    Start();
}

// Needs both mutexes, since it exchanges the pointer that the other threads use. `earlier`
// survives, so the new plugin may be given a state that its predecessor saved.
void StressInstance::Replace()
{
    left += plugin->Close();
    plugin = library.Create(format);
    ++made;
    Start();
}

// Takes no mutex, so the audio and state threads must have finished with this instance. The result
// includes what the replaced plugins left.
int StressInstance::Close()
{
    plugin->Stop();
    left += plugin->Close();
    return left;
}

void StressInstance::Disturb()
{
    switch (mainRandom() % 8) {
    case 0: {
        const std::scoped_lock both(stateCalls, sound);
        Restart();
        break;
    }
    case 1: {
        const std::scoped_lock both(stateCalls, sound);
        Replace();
        break;
    }
    case 2: { // changes while no block runs
        const std::scoped_lock quiet(sound);
        std::vector<ParameterChange> changes;
        for (int i = 0; i < 5 && !parameters.empty(); ++i)
            changes.push_back({ 0, parameters[mainRandom() % parameters.size()], Fraction(mainRandom) });
        plugin->Flush(changes);
        break;
    }
    case 3: {
        const std::scoped_lock noState(stateCalls);
        plugin->Provoke(mainRandom);
        break;
    }
    case 4: { // exchanges all settings: a state call would wait for it, and be blamed for the silence
        const std::scoped_lock noState(stateCalls);
        programChangeDue = true;
        // AddEvents clears the flag when it sends the program change. If no sound runs, nobody
        // does, so the wait is bounded.
        for (int i = 0; i < 20 && programChangeDue; ++i)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        // The flag falls before Process is called: this gives the block that carries the change
        // time to finish.
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
        break;
    }
    default: // a host that shows its own list of parameters
        if (!parameters.empty())
            plugin->GetParameter(static_cast<int>(mainRandom() % parameters.size()));
        break;
    }
}

void StressInstance::BeginStateCall(StressTally::During call)
{
    // The inner assignment yields `call` itself, so `stateCall` doesn't depend on what another
    // thread stores in the shared atomic meanwhile.
    stateCall = anyStateCall = call;
}

StressTally::During StressInstance::GetStateCall() const
{
    // A call on this instance takes precedence; only without one does the shared value mean that
    // another instance is busy.
    if (const StressTally::During own = stateCall; own != StressTally::other)
        return own;
    switch (anyStateCall) {
    case StressTally::saving:
        return StressTally::savingOther;
    case StressTally::loading:
        return StressTally::loadingOther;
    default:
        return StressTally::other;
    }
}

double StressInstance::SaveAndLoad()
{
    const std::scoped_lock lock(stateCalls);
    // Started after the lock is held, so that waiting for Disturb doesn't count as saving time.
    const Stopwatch watch;
    BeginStateCall(StressTally::saving);
    Plugin::State state = plugin->SaveState();
    BeginStateCall(StressTally::other);
    const double seconds = watch.Seconds();
    if (state.empty())
        throw std::runtime_error("A plugin saved no state while its sound ran.");

    if (!earlier.empty() && stateRandom() % 2) {
        BeginStateCall(StressTally::loading);
        // Counted before the call, so that Send notices a load that begins while its block is
        // being processed.
        ++loads;
        const bool taken = plugin->LoadState(earlier);
        BeginStateCall(StressTally::other);
        if (!taken)
            throw std::runtime_error("A plugin refused its own state while its sound ran.");
    }
    // Kept for several rounds on average, so a load usually brings back settings older than the
    // save just made.
    if (earlier.empty() || stateRandom() % 4 == 0)
        earlier = std::move(state);
    return seconds;
}

void StressInstance::RunSound(double seconds, StressTally& tally)
{
    // Waiting here could stall the sound behind a restart; the whole turn is dropped instead.
    const std::unique_lock running(sound, std::try_to_lock);
    if (!running)
        return;
    // Send sets `block.frames`, which the loop then subtracts. Half a second at 48000 makes 24000
    // samples, and the last block can't exceed what remains.
    for (int frames = static_cast<int>(seconds * setup.rate); frames > 0; frames -= block.frames)
        Send(1 + static_cast<int>(soundRandom() % std::min(frames, setup.largestBlock)), tally);
}

void StressInstance::Send(int frames, StressTally& tally)
{
    block.frames = frames;
    ConnectChannels();
    AddEvents();
    if (soundRandom() % 100 == 0)
        plugin->ProcessOddly(block, soundRandom);

    // Both are read before Process, to be compared with what has happened by its end.
    const int earlierLoads = loads;
    StressTally::During during = GetStateCall();
    plugin->Process(block);
    const bool silent = OutputIsSilent();
    // A load that follows a save may have begun before the plugin looked.
    if (silent && loads != earlierLoads)
        during = StressTally::loading;

    StressTally::Count& count = tally.counts[during];
    ++count.blocks;
    count.slowest = std::max(count.slowest, block.seconds);
    // Settings that nearly take all the time there is, as chance may choose them, would be late anyway.
    const bool affordable = spent <= 0.25 * sounded;
    // The limit is the length of the largest block, not of this one: 512 samples at 48000 allow
    // 10.7 ms, however short the block.
    count.late += affordable && block.seconds > setup.largestBlock / setup.rate;
    constexpr double memory = 0.95;
    // Older blocks fade by 5 % each time, so the sums reflect roughly the last 20 blocks.
    spent = memory * spent + block.seconds;
    sounded = memory * sounded + frames / setup.rate;
    count.silent += silent;
    block.transport.samples += frames;
    block.transport.quarters += frames * block.transport.tempo / (60 * setup.rate);
}

// Buffers begin at any sample, and now and then the output takes the place of the input.
void StressInstance::ConnectChannels()
{
    const std::size_t inputAt = soundRandom() % misalignments, outputAt = soundRandom() % misalignments;
    // Every output needs an input channel to replace, hence the comparison of the counts.
    const bool inPlace = soundRandom() % 4 == 0 && layout.output <= layout.input;
    block.input.clear();
    block.sideChain.clear();
    block.output.clear();
    for (int i = 0; i < layout.input + (setup.sideChain ? layout.sideChain : 0); ++i)
        (i < layout.input ? block.input : block.sideChain).push_back(input.channels[i].data() + inputAt);
    for (int i = 0; i < layout.output; ++i) {
        float* place = output.channels[i].data() + outputAt;
        if (inPlace) {
            // The noise is copied into the output buffer and the input pointer moved there, so the
            // plugin overwrites the copy and not the noise of later blocks.
            std::copy_n(block.input[i], block.frames, place);
            block.input[i] = place;
        }
        block.output.push_back(place);
    }
}

void StressInstance::AddEvents()
{
    const auto any = [&](std::size_t count) { return static_cast<int>(soundRandom() % count); };
    block.transport.playing = any(10) > 0;
    block.changes.clear();
    // Starts at 0 to 7: a draw of 0 makes three changes, 2 makes one, and 3 or more none.
    for (int i = any(8); i < 3 && !parameters.empty(); ++i)
        block.changes.push_back({ any(block.frames), parameters[any(parameters.size())], Fraction(soundRandom) });

    block.midi.clear();
    constexpr int programChange = 0xC;
    // Fetches and clears the request in one step, so that it is sent once; Disturb waits for the
    // clearing.
    if (programChangeDue.exchange(false))
        block.midi.push_back({ 0, { programChange << 4, static_cast<std::uint8_t>(any(128)), 0 } });
    if (any(16) > 0)
        return;
    // Gives 0x80 to 0xEF, which leaves out system messages. Program changes are dropped below, as
    // they may come only while Disturb keeps state calls away.
    const auto status = static_cast<std::uint8_t>(0x80 + any(0x70));
    if (status >> 4 == programChange)
        return;
    const auto first = static_cast<std::uint8_t>(any(128)), second = static_cast<std::uint8_t>(any(128));
    block.midi.push_back({ any(block.frames), { status, first, second } });
    // Notes end with their block: a plugin that they silence would tell nothing more.
    if (status >> 4 == 9)
        block.midi.push_back({ block.frames - 1, { static_cast<std::uint8_t>(status - 0x10), first, 0 } });
}

bool StressInstance::OutputIsSilent() const
{
    bool silent = true;
    for (const float* channel : block.output)
        for (int i = 0; i < block.frames; ++i) {
            // Goes on after the first sound instead of returning, because the check below must see
            // every sample.
            silent = silent && channel[i] == 0;
            if (!std::isfinite(channel[i]))
                throw std::runtime_error("A plugin gave a sample that is no number.");
        }
    return silent;
}

} // namespace host
