#pragma once

#include "tools/host/SharedLibrary.h"
#include "tools/host/plugin/Plugin.h"
#include "tools/host/vst2/Interface.h"
#include "tools/host/vst3/Factory.h"

#include <memory>

namespace host {

// A loaded library and the plugin that it offers, in one format or both.
class PluginLibrary {
public:
    PluginLibrary(const std::filesystem::path& file, int hostVersion = 2400);

    const std::vector<Format>& Formats() const { return formats; }
    std::unique_ptr<Plugin> Create(Format format) const;

private:
    SharedLibrary library;
    int version;
    vst2::Entry entry;
    std::unique_ptr<vst3::Factory> factory;
    std::vector<Format> formats;
};

} // namespace host
