/*
 * Renders one task through the chosen formats in turn and demands identical samples from them.
 * ReadTask turns the arguments into a Task once, so that the formats get the same input. Run then
 * loads the library and creates a plugin for each format, renders, reports, and compares the
 * result with the first format's sound. That first sound is also what goes to the output file,
 * after all comparisons have passed.
 */
#include "tools/host/Words.h"
#include "tools/host/commands/Command.h"
#include "tools/host/commands/Rendering.h"
#include "tools/host/commands/Selection.h"
#include "tools/host/commands/StateFile.h"
#include "tools/host/sound/Signal.h"
#include "tools/host/sound/WaveFile.h"

#include <algorithm>
#include <iomanip>
#include <optional>
#include <stdexcept>

namespace host {

static Sound ReadSound(const std::string& source, int rate, const std::string& length)
{
    // Signal names come first, so a file with such a name is not opened. The given rate and the
    // default of two seconds apply to signals alone.
    if (Signal::IsOne(source))
        return Signal::Generate(source, rate, static_cast<std::size_t>(ReadTime(length.empty() ? "2s" : length, rate)));
    Sound sound = ReadWave(std::filesystem::u8path(source));
    // A length cuts a longer file and fills a shorter one up with zeros. It is read at the file's
    // own rate: 1.5s is 72000 samples at 48000 Hz but 66150 at 44100 Hz.
    if (!length.empty())
        for (std::vector<float>& channel : sound.channels)
            channel.resize(static_cast<std::size_t>(ReadTime(length, sound.rate)));
    return sound;
}

// Parses "TIME:90 3C 64".
static MidiMessage ReadMidi(const std::string& text, int rate)
{
    // The last colon separates the time from the bytes. At 48000 Hz "0.5s:90 3C 64" becomes the
    // three bytes at offset 24000.
    const auto [time, bytes] = SplitLast(text, ':');
    return { ReadTime(time, rate), ReadMidiBytes(bytes) };
}

static Task ReadTask(const Arguments& arguments)
{
    Task task;
    const int rate = arguments.Whole("--rate", 48000, 1000, 1'000'000);
    const std::string length = arguments.Text("--length");
    task.input = ReadSound(arguments.Text("--input", "sweep"), rate, length);
    // Later code relies on this: Report divides by the number of blocks and ShareOfCore by the
    // number of frames, and both would be zero.
    if (!task.input.Frames())
        throw std::runtime_error("There is no sound to run through the plugin.");
    // The side chain is brought to the length of the input. That length is passed as a plain
    // number, which ReadTime takes as samples.
    if (arguments.Has("--side-chain"))
        task.sideChain
            = ReadSound(arguments.Text("--side-chain"), task.input.rate, std::to_string(task.input.Frames()));
    task.blockSize = arguments.Whole("--block", 512, 1, 1 << 20);
    task.transport.playing = !arguments.Has("--stopped");
    task.transport.tempo = arguments.Number("--tempo", 120, 1, 1000);
    task.transport.quarters = arguments.Number("--position", 0, 0, 1e9);
    // From here on the rate is that of the input, since a file may have replaced the one from the
    // arguments. Four quarters at 120 beats a minute and 48000 Hz are 4 * 60 / 120 * 48000 = 96000
    // samples.
    task.transport.samples
        = static_cast<long long>(task.transport.quarters * 60 / task.transport.tempo * task.input.rate);
    task.settings = arguments.All("--set");
    task.automation = arguments.All("--automate");
    for (const std::string& text : arguments.All("--midi"))
        task.midi.push_back(ReadMidi(text, task.input.rate));
    return task;
}

// The share of a core is processing time over playing time: 0.1 s spent on 96000 frames at 48000
// Hz, which last 2 s, is 5 %. The number format is set back to the stream's defaults before the
// MIDI lines, because PrintSamples writes to the same stream afterwards.
static void Report(const Rendering& rendering, const Task& task, std::ostream& out)
{
    out << std::fixed << std::setprecision(1) << "  first block " << rendering.firstBlockAfter * 1000
        << " ms after the library began to load; latency " << rendering.latency << " samples\n"
        << std::setprecision(4) << "  " << rendering.blocks << " blocks of " << task.blockSize << " at "
        << rendering.output.rate << " Hz: " << rendering.total / static_cast<double>(rendering.blocks) * 1000
        << " ms each, the slowest " << rendering.worst * 1000 << " ms; " << std::setprecision(3)
        << rendering.ShareOfCore() * 100 << " % of one core\n"
        << std::defaultfloat << std::setprecision(6);
    for (const MidiMessage& message : rendering.midi) {
        out << "  MIDI at " << message.offset << ":" << std::hex << std::uppercase << std::setfill('0');
        // Taking the byte as an int prints a number and not a character. The width lasts for one
        // output and has to be set again for each byte, while the fill stays until it is set back.
        for (const int byte : message.bytes)
            out << " " << std::setw(2) << byte;
        out << std::dec << std::setfill(' ') << "\n";
    }
}

static void PrintSamples(const std::string& places, const Sound& sound, std::ostream& out)
{
    for (const std::string& place : Split(places, ',')) {
        const auto frame = static_cast<std::size_t>(ReadTime(place, sound.rate));
        // Frames count from 0, so a place equal to the length is already past the end.
        if (frame >= sound.Frames())
            throw std::runtime_error("There is no sample " + place + " to print.");
        out << "  sample " << frame << ":";
        for (const std::vector<float>& channel : sound.channels)
            out << " " << channel[frame];
        out << "\n";
    }
}

static void Compare(const Sound& first, const Sound& second)
{
    if (first.channels.size() != second.channels.size())
        throw std::runtime_error("The formats give different numbers of channels.");
    for (std::size_t channel = 0; channel < first.channels.size(); ++channel) {
        // The samples must be equal without any tolerance, and a NaN counts as a difference since
        // it equals nothing. The second range is given without an end, which is sound because
        // Render makes every output as long as the task's input.
        const auto [a, b] = std::mismatch(
            first.channels[channel].begin(), first.channels[channel].end(), second.channels[channel].begin());
        if (a != first.channels[channel].end())
            throw std::runtime_error("The formats differ from sample "
                + std::to_string(a - first.channels[channel].begin()) + " of channel " + std::to_string(channel)
                + " on: " + std::to_string(*a) + " and " + std::to_string(*b) + ".");
    }
}

static void Run(const Arguments& arguments, std::ostream& out)
{
    const Task task = ReadTask(arguments);
    const Selection selection(arguments);
    std::optional<Sound> sound;
    for (const Format format : selection.formats) {
        // The watch starts before the library is loaded, so the time to the first block covers
        // loading, creation, state and settings. The plugin is declared after its library and is
        // therefore destroyed before it.
        const Stopwatch watch;
        const PluginLibrary library(selection.file);
        const auto plugin = library.Create(format);
        // The state goes in before Render applies the settings, so a parameter given with --set
        // wins over its value in the state.
        if (arguments.Has("--state") && !plugin->LoadState(ReadStateFile(arguments.Text("--state"))))
            throw std::runtime_error("The plugin refuses the state " + arguments.Text("--state") + ".");
        Rendering rendering = Render(*plugin, task, watch);
        out << Name(format) << "\n";
        Report(rendering, task, out);
        PrintSamples(arguments.Text("--print"), rendering.output, out);
        // The first format's sound becomes the reference. It may be moved because nothing reads
        // this rendering's output again.
        if (sound)
            Compare(*sound, rendering.output);
        else
            sound = std::move(rendering.output);
    }
    // Compare throws on any difference, so reaching this line means that the formats agree.
    if (selection.formats.size() > 1)
        out << "Both formats give the same samples.\n";
    if (arguments.Has("--output")) {
        WriteWave(std::filesystem::u8path(arguments.Text("--output")), *sound);
        out << "Written to " << arguments.Text("--output") << ".\n";
    }
}

// The order is that of the help text. A null value marks a switch, and the entry without a name
// merely adds a line of help below the side chain's.
static constexpr Arguments::Option options[]{
    Selection::formatOption,
    { "--input", "SIGNAL|FILE.wav", "what the plugin hears; a sweep by default" },
    { "--side-chain", "SIGNAL|FILE.wav", "what its side chain hears; not connected by default" },
    { "", nullptr, Signal::help },
    { "--length", "TIME", "2s for signals by default, all of a file. Times are in samples, or 1.5s" },
    { "--rate", "HERTZ", "the sample rate of signals, 48000 by default; a file brings its own" },
    { "--block", "SAMPLES", "the size of the blocks, 512 by default" },
    { "--state", "FILE", "a state to load first" },
    { "--set", "PARAMETER=VALUE", "a parameter by name, number or #id, to a value from 0 to 1; may be repeated" },
    { "--automate", "PARAMETER=TIME:VALUE,...",
        "points with lines between them, sent as the sound runs; may be repeated" },
    { "--midi", "\"TIME:90 3C 64\"", "a MIDI message; may be repeated" },
    { "--tempo", "BEATS", "beats a minute, 120 by default" },
    { "--position", "QUARTERS", "where the song stands at the start" },
    { "--stopped", nullptr, "the transport stands still" },
    { "--print", "TIME,...", "samples to print" },
    { "--output", "FILE.wav", "where the sound goes, as 32-bit floating point" },
};

const Command runCommand{ "run", "sends sound through the plugin, compares the formats and measures", options, Run };

} // namespace host
