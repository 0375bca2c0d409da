/*
 * Loads a DLL for as long as a SharedLibrary object lives and looks up its exports by name. A
 * failed load throws with a readable reason, so a finished object holds a library.
 */
#include "tools/host/SharedLibrary.h"

#include <windows.h>

#include <stdexcept>

namespace host {

static std::string Reason(DWORD error)
{
    switch (error) {
    case ERROR_BAD_EXE_FORMAT:
        return "it is not a 64-bit Windows library";
    case ERROR_MOD_NOT_FOUND:
        return "another library that it needs is missing";
    case ERROR_DLL_INIT_FAILED:
        return "its start-up failed";
    default:
        return "Windows answers error " + std::to_string(error);
    }
}

SharedLibrary::SharedLibrary(const std::filesystem::path& file)
{
    // Keeps Windows from stopping the program with a message box when a load fails.
    SetErrorMode(SEM_FAILCRITICALERRORS | SEM_NOOPENFILEERRORBOX);
    // This search mode needs an absolute path. It looks for the DLL's own dependencies in the
    // DLL's folder.
    handle = LoadLibraryExW(std::filesystem::absolute(file).c_str(), nullptr, LOAD_WITH_ALTERED_SEARCH_PATH);
    if (!handle)
        throw std::runtime_error("The library " + file.string() + " can't be loaded: " + Reason(GetLastError()) + ".");
}

SharedLibrary::~SharedLibrary()
{
    // Addresses from FindAddress must not be used after this.
    FreeLibrary(static_cast<HMODULE>(handle));
}

void* SharedLibrary::FindAddress(const char* name) const
{
    // Null if the library exports no such name.
    return reinterpret_cast<void*>(GetProcAddress(static_cast<HMODULE>(handle), name));
}

const char* SharedLibrary::Extension()
{
    return ".dll";
}

} // namespace host
