/*
 * Loads a library, finds out which formats it offers and creates plugins in them. A created plugin
 * runs code of the library, so it must be destroyed before the PluginLibrary.
 */
#include "tools/host/plugin/PluginLibrary.h"

#include "tools/host/vst2/Vst2Plugin.h"
#include "tools/host/vst3/Vst3Plugin.h"

#include <algorithm>

namespace host {

// Called within the initializer list, so that a missing file is reported before the system tries
// to load it.
static const std::filesystem::path& Existing(const std::filesystem::path& file)
{
    if (!std::filesystem::is_regular_file(file))
        throw std::runtime_error("There is no library " + file.string() + ".");
    return file;
}

PluginLibrary::PluginLibrary(const std::filesystem::path& file, int hostVersion)
    : library(Existing(file))
    , version(hostVersion)
    , entry(library.Find<vst2::Entry>("VSTPluginMain"))
{
    // Older VST 2 plugins export their entry point under this name.
    if (!entry)
        entry = library.Find<vst2::Entry>("main");
    if (entry)
        formats.push_back(Format::vst2);
    if (vst3::Factory::IsIn(library)) {
        factory = std::make_unique<vst3::Factory>(library);
        formats.push_back(Format::vst3);
    }
    if (formats.empty())
        throw std::runtime_error("The library " + file.string() + " is no VST 2 or VST 3 plugin.");
}

// The check also protects what follows: without it, a missing format would mean a null `entry` or
// a null `factory`.
std::unique_ptr<Plugin> PluginLibrary::Create(Format format) const
{
    if (std::find(formats.begin(), formats.end(), format) == formats.end())
        throw std::runtime_error("The library is no " + std::string(Name(format)) + " plugin.");
    if (format == Format::vst2)
        return std::make_unique<Vst2Plugin>(entry, version);
    return std::make_unique<Vst3Plugin>(*factory);
}

} // namespace host
