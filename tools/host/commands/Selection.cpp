#include "tools/host/commands/Selection.h"

#include "tools/host/Machine.h"

#include <stdexcept>

namespace host {

// The path of the library that the build makes, found from this program's own folder.
static std::filesystem::path OwnLibrary()
{
    const std::string name = std::string("Valtrix") + SharedLibrary::Extension();
    return machine::ProgramFolder() / ".." / ".." / name;
}

Selection::Selection(const Arguments& arguments)
    : file(arguments.Library().empty() ? OwnLibrary() : std::filesystem::u8path(arguments.Library()))
{
    const std::string format = arguments.Text("--format", "both");
    if (format == "vst2")
        formats = { Format::vst2 };
    else if (format == "vst3")
        formats = { Format::vst3 };
    else if (format == "both")
        formats = PluginLibrary(file).Formats();
    else
        throw std::runtime_error("There is no format " + format + ", only vst2, vst3 and both.");
}

} // namespace host
