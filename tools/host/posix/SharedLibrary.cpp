/*
 * Wraps dlopen and its relatives, holding the library from construction to destruction.
 */
#include "tools/host/SharedLibrary.h"

#include <dlfcn.h>

#include <stdexcept>

namespace host {

// The absolute path keeps dlopen from searching the system's folders for a bare file name.
// RTLD_NOW makes unresolved functions fail here, not in mid-call.
SharedLibrary::SharedLibrary(const std::filesystem::path& file)
    : handle(dlopen(std::filesystem::absolute(file).c_str(), RTLD_NOW | RTLD_LOCAL))
{
    if (!handle)
        throw std::runtime_error("The library " + file.string() + " can't be loaded: " + dlerror() + ".");
}

SharedLibrary::~SharedLibrary()
{
    dlclose(handle);
}

void* SharedLibrary::FindAddress(const char* name) const
{
    return dlsym(handle, name);
}

const char* SharedLibrary::Extension()
{
    return ".so";
}

} // namespace host
