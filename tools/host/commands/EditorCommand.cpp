/*
 * Opens a plugin's editor in each chosen format, lets a script act in it and prints what came of
 * that. OpenEditors creates the plugin, loads a state if asked, starts it and passes it to
 * UseEditor, which builds window and script from the arguments and runs the script to its end. The
 * sound thread lives only inside UseEditor, so it has ended before Stop is called. ReportEdits
 * comes last and takes the edits that the plugin has gathered for the host.
 */
#include "tools/host/commands/Command.h"
#include "tools/host/commands/EditorScript.h"
#include "tools/host/commands/Selection.h"
#include "tools/host/commands/StateFile.h"

#include <map>
#include <stdexcept>

namespace host {

// The last value of each parameter that the editor has told the host.
static void ReportEdits(Plugin& plugin, std::ostream& out)
{
    // A later edit overwrites an earlier one, so a drag that sends fifty values for one id ends as
    // one line.
    std::map<std::uint32_t, double> values;
    for (const ParameterChange& edit : plugin.edits.Take())
        values[edit.id] = edit.value;
    // Goes by the plugin's own list, so the lines keep its order, and an id that it doesn't list
    // is not printed.
    for (int index = 0; !values.empty() && index < plugin.CountParameters(); ++index)
        if (const Parameter parameter = plugin.GetParameter(index); values.contains(parameter.id))
            out << "  the editor has set " << parameter.name << " to " << values[parameter.id] << " (" << parameter.text
                << ")\n";
}

static void UseEditor(Plugin& plugin, const Arguments& arguments, std::ostream& out)
{
    // Declared before window and script and so destroyed after them: the sound goes on until the
    // editor is gone.
    std::optional<Playback> playback;
    if (!arguments.Has("--silent"))
        playback.emplace(plugin);
    EditorWindow window(plugin);
    window.hooksKeys = arguments.Has("--hook-keys");
    window.hasShortcuts = arguments.Has("--shortcuts");
    window.resizes = !arguments.Has("--rigid");
    window.factor = arguments.Number("--multiply", 1, 0.25, 4);
    if (arguments.Has("--scaled"))
        window.scaling = desktop::Window::Scaling::system;
    if (arguments.Has("--stay") || !window.resizes)
        window.frame = desktop::Window::Frame::titleBar;
    EditorScript script(plugin, window, playback ? &*playback : nullptr);

    const auto report = [&](const char* what) {
        out << "  " << what << " " << window.GetSize().width << " x " << window.GetSize().height << "\n";
    };
    // Opening is a step like the others, so the size is reported only after the pause that "open"
    // adds.
    script.Add("open");
    script.Add([&] { report("opens at"); });
    for (const std::string& action : arguments.All("--do"))
        script.Add(action);
    if (arguments.Has("--picture"))
        script.Add("picture " + arguments.Text("--picture"));
    if (arguments.Has("--stay"))
        script.AddStay();
    script.Run();

    // The window is closed by now, but the editor object still exists and can tell its size.
    report("closes at");
    if (!window.keysForHost.empty()) {
        out << "  the host has got the keys";
        for (const int code : window.keysForHost)
            out << " " << code;
        out << "\n";
    }
    if (playback)
        out << "  " << playback->CountBlocks() << " blocks meanwhile, " << playback->CountLostBlocks() << " lost\n";
}

static void OpenEditors(const Arguments& arguments, std::ostream& out)
{
    const Selection selection(arguments);
    const PluginLibrary library(selection.file);
    for (const Format format : selection.formats) {
        const auto plugin = library.Create(format);
        if (arguments.Has("--load") && !plugin->LoadState(ReadStateFile(arguments.Text("--load"))))
            throw std::runtime_error("The plugin refuses the state " + arguments.Text("--load") + ".");
        out << Name(format) << "\n";
        // These defaults have to match the Setup that Playback::Play uses for its blocks.
        plugin->Start({});
        UseEditor(*plugin, arguments, out);
        plugin->Stop();
        ReportEdits(*plugin, out);
        if (arguments.Has("--stay"))
            break; // whoever has closed the window wants no second one
    }
}

// A null second field marks an option that takes no value.
static constexpr Arguments::Option options[]{
    Selection::formatOption,
    { "--load", "FILE", "a state to begin with" },
    { "--do", "ACTION", EditorScript::help },
    { "--picture", "FILE", "a PNG of the editor after the last action" },
    { "--silent", nullptr, "no sound runs meanwhile" },
    { "--hook-keys", nullptr, "subclasses the editor's window to get its keys, as many hosts do" },
    { "--shortcuts", nullptr,
        "offers each key to the editor before any window gets it, and keeps what that doesn't use" },
    { "--rigid", nullptr, "a captioned window that the host doesn't resize when the editor asks for that" },
    { "--multiply", "FACTOR",
        "gives the editor this many times the size that it asks for, as some do on scaled screens" },
    { "--scaled", nullptr, "has Windows scale the editor's window, while the host itself counts the screen's pixels" },
    { "--stay", nullptr, "on your own screen, in one format, until you close the window" },
};

const Command editorCommand{ "editor", "opens the editor and uses it with mouse and keys", options, OpenEditors };

} // namespace host
