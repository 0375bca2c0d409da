#pragma once

#include "tools/host/commands/Arguments.h"
#include "tools/host/plugin/PluginLibrary.h"

namespace host {

// The library and the formats that a command works with.
struct Selection {
    static constexpr Arguments::Option formatOption{ "--format", "vst2|vst3|both",
        "the formats to try; both by default, as far as the library has them" };

    explicit Selection(const Arguments& arguments);

    std::filesystem::path file;
    std::vector<Format> formats;
};

} // namespace host
