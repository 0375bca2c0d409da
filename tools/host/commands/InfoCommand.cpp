/*
 * Prints what a plugin says about itself in each chosen format: first its description, then a
 * table of its parameters. The plugin is created but not started, so the values are those it has
 * right after creation. ShowParameters also checks the list and raises at the first entry that
 * hosts wouldn't take, which ends the whole command.
 */
#include "tools/host/commands/Command.h"
#include "tools/host/commands/Selection.h"

#include <iomanip>
#include <set>
#include <stdexcept>

namespace host {

static void ShowParameters(Plugin& plugin, std::ostream& out)
{
    std::set<std::uint32_t> ids;
    out << "\n  " << std::right << std::setw(5) << "no" << std::setw(7) << "id"
        << "  " << std::left << std::setw(42) << "name" << std::setw(10) << "value"
        << "text\n";
    for (int i = 0; i < plugin.CountParameters(); ++i) {
        const Parameter parameter = plugin.GetParameter(i);
        out << "  " << std::right << std::setw(5) << i << std::setw(7) << parameter.id << "  " << std::left
            << std::setw(42) << parameter.name << std::setw(10) << parameter.value << parameter.text
            << (parameter.unit.empty() ? "" : " " + parameter.unit) << "\n";
        // Checked after the row is printed, so the table ends with the parameter at fault. The
        // insertion fails when an earlier parameter has the same id: with ids 1, 2, 1 the third
        // row raises.
        if (parameter.name.empty() || parameter.steps < 0 || !ids.insert(parameter.id).second)
            throw std::runtime_error("Hosts refuse parameter " + std::to_string(i)
                + ": it has no name, the id of another one or a negative number of steps.");
    }
}

static void ShowInfo(const Arguments& arguments, std::ostream& out)
{
    const Selection selection(arguments);
    const PluginLibrary library(selection.file, arguments.Whole("--host-version", 2400, 0, 9999));
    for (const Format format : selection.formats) {
        const auto plugin = library.Create(format);
        out << Name(format) << "\n";
        for (const auto& [title, text] : plugin->Describe())
            out << "  " << std::left << std::setw(14) << title << text << "\n";
        ShowParameters(*plugin, out);
        out << "\n";
    }
}

static constexpr Arguments::Option options[]{
    Selection::formatOption,
    { "--host-version", "NUMBER", "the VST 2 version that the host claims to be, 2400 by default" },
};

const Command infoCommand{ "info", "shows names, ids, buses and parameters with their values", options, ShowInfo };

} // namespace host
