#pragma once

#include "core/text/MString.h"
#include "platform/os/MSystemLibrary.h"
#include "plugin/MCallbackHolder.h"

#include <string_view>

class MModule;

// Another library that is built on this framework, loaded for as long as this object lives.
class MDynamicLibrary {
public:
    // Raises when there is no such library. A library that isn't built on the framework is loaded too, but offers no
    // services.
    void Load(const MString& path);

    bool HasModule() const { return module != nullptr; }
    // A function that it exports; null when it has none of that name.
    template <typename Function>
    Function* Find(const char* name) const
    {
        return library.Find<Function>(name);
    }

    // See MModule::CallService. Raises for a library that has no module.
    std::int64_t CallService(std::string_view name, MCallbackHolder4& arguments) const;

private:
    MSystemLibrary library;
    MModule* module = nullptr;
};
