/*
 * Checks that a plugin's state survives saving and loading, first within a format and then between
 * two. For each format one plugin is started, set up and saved, and it then stays as it is, as the
 * reference for later comparisons. Loads, timed repetitions and damaged copies go to a second
 * plugin. A failed check throws and ends the command.
 */
#include "tools/host/Stopwatch.h"
#include "tools/host/commands/Command.h"
#include "tools/host/commands/Rendering.h"
#include "tools/host/commands/Selection.h"
#include "tools/host/commands/StateFile.h"

#include <algorithm>
#include <cmath>
#include <iomanip>
#include <stdexcept>

namespace host {

// Besides reporting the failure, this guarantees that a state has at least one byte, which
// LoadDamaged needs to pick a place in it.
static Plugin::State Save(Plugin& plugin)
{
    Plugin::State state = plugin.SaveState();
    if (state.empty())
        throw std::runtime_error("The " + std::string(Name(plugin.GetFormat())) + " plugin saves no state.");
    return state;
}

// Raises the first parameter that differs. The formats list the same parameters first, VST 2 with shortened names.
static void CompareValues(Plugin& first, Plugin& second, const std::string& after)
{
    // Both names are cut to this length, so that a long name still matches its shortened form.
    // Parameters whose names differ even then are passed over.
    constexpr std::size_t shortName = 24;
    const int count = std::min(first.CountParameters(), second.CountParameters());
    for (int i = 0; i < count; ++i) {
        const Parameter a = first.GetParameter(i), b = second.GetParameter(i);
        // The tolerance lets 0.5 and 0.5000005 pass as equal but not 0.5 and 0.50001. The first
        // plugin gives the expected value.
        if (a.name.substr(0, shortName) == b.name.substr(0, shortName) && std::abs(a.value - b.value) > 1e-6)
            throw std::runtime_error("After " + after + " the parameter \"" + a.name + "\" is "
                + std::to_string(b.value) + " and not " + std::to_string(a.value) + ".");
    }
}

// The original must still have the settings that the state was saved from. Equal parameters are
// not enough: the other plugin must also save the very same bytes, even when it has another
// format.
static void LoadAndCompare(Plugin& original, const Plugin::State& state, Plugin& other)
{
    const std::string route
        = std::string("loading the ") + Name(original.GetFormat()) + " state as " + Name(other.GetFormat());
    if (!other.LoadState(state))
        throw std::runtime_error("The plugin refuses its own state on " + route + ".");
    CompareValues(original, other, route);
    if (Save(other) != state)
        throw std::runtime_error("After " + route + " the plugin saves another state.");
}

// The plugin must already hold the undamaged state, since each round expects to save exactly that
// again.
static void LoadDamaged(Plugin& plugin, const Plugin::State& state, int count)
{
    // The fixed seed damages the same places in the same way on every run.
    std::mt19937 random(1);
    for (int i = 0; i < count; ++i) {
        Plugin::State damaged = state;
        const std::size_t place = random() % damaged.size();
        // The mask is from 1 to 255 and never 0, so the byte surely changes: 0x40 with mask 1
        // becomes 0x41.
        damaged[place] ^= static_cast<unsigned char>(1 + random() % 255);
        // The result is not looked at, as the test is whether the settings stay the same.
        plugin.LoadState(damaged);
        if (Save(plugin) != state)
            throw std::runtime_error(
                "A state with a wrong byte at " + std::to_string(place) + " changes the plugin's settings.");
    }
}

static void TryStates(const Arguments& arguments, std::ostream& out)
{
    const Selection selection(arguments);
    const PluginLibrary library(selection.file);
    const int repetitions = arguments.Whole("--repeat", 10, 1, 1'000'000);
    std::vector<std::unique_ptr<Plugin>> plugins;
    std::vector<Plugin::State> states;
    for (const Format format : selection.formats) {
        // The reference is to the plugin itself, so it stays valid when the vector of pointers
        // grows.
        Plugin& plugin = *plugins.emplace_back(library.Create(format));
        if (arguments.Has("--load") && !plugin.LoadState(ReadStateFile(arguments.Text("--load"))))
            throw std::runtime_error("The plugin refuses the state " + arguments.Text("--load") + ".");
        plugin.Start({});
        Apply(arguments.All("--set"), plugin);
        // This reference into the vector holds for the rest of the round, because the next element
        // is added in the next one.
        const Plugin::State& state = states.emplace_back(Save(plugin));

        const Stopwatch saving;
        for (int i = 0; i < repetitions; ++i)
            plugin.SaveState();
        const double saveTime = saving.Seconds() / repetitions;
        const auto other = library.Create(format);
        // The second plugin is never started, so loading is tried here without running audio. It
        // also leaves that plugin with the state that LoadDamaged expects.
        LoadAndCompare(plugin, state, *other);
        const Stopwatch loading;
        for (int i = 0; i < repetitions; ++i)
            other->LoadState(state);
        out << Name(format) << "\n  " << state.size() << " bytes; a save takes " << std::fixed << std::setprecision(3)
            << saveTime * 1000 << " ms, a load " << loading.Seconds() / repetitions * 1000 << " ms\n"
            << std::defaultfloat;
        LoadDamaged(*other, state, arguments.Whole("--damage", 0, 0, 1'000'000));
    }
    // With several formats the file gets the first one's state. It is written before the exchange
    // between formats, so a failure there still leaves the file.
    if (arguments.Has("--save"))
        WriteStateFile(arguments.Text("--save"), states.front());
    if (plugins.size() > 1) {
        // Each direction gets a fresh plugin, so no earlier load can hide a value that the state
        // fails to carry over.
        LoadAndCompare(*plugins[0], states[0], *library.Create(plugins[1]->GetFormat()));
        LoadAndCompare(*plugins[1], states[1], *library.Create(plugins[0]->GetFormat()));
        out << "Each format takes the other's state.\n";
    }
    for (const auto& plugin : plugins)
        plugin->Stop();
}

static constexpr Arguments::Option options[]{
    Selection::formatOption,
    { "--load", "FILE", "a state to begin with" },
    { "--set", "PARAMETER=VALUE", "a parameter by name, number or #id, to a value from 0 to 1; may be repeated" },
    { "--save", "FILE", "where the state goes" },
    { "--damage", "COUNT", "also loads that many copies with one wrong byte, which must change nothing" },
    { "--repeat", "COUNT", "how often to save and load for the timing, 10 by default" },
};

const Command stateCommand{ "state", "saves and loads states, within a format and across", options, TryStates };

} // namespace host
