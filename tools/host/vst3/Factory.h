#pragma once

#include "tools/host/SharedLibrary.h"
#include "tools/host/plugin/Plugin.h"
#include "tools/host/vst3/HostApplication.h"
#include "tools/host/vst3/Reference.h"

namespace host::vst3 {

// The VST 3 side of a loaded library, and the first audio effect that it offers.
class Factory {
public:
    static bool IsIn(const SharedLibrary& library) { return library.Find<void*>("GetPluginFactory") != nullptr; }

    explicit Factory(const SharedLibrary& library);
    ~Factory();

    std::vector<Plugin::Fact> Describe() const;
    Reference<ComponentTable> CreateComponent() const;

private:
    using ModuleCall = std::uint8_t (*)();

    HostApplication application;
    ModuleCall exitModule;
    Reference<FactoryTable> factory;
    std::int32_t index = 0;
    ClassInfo chosen{};
};

} // namespace host::vst3
