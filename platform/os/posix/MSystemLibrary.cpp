#include "platform/os/MSystemLibrary.h"

#include "platform/os/posix/PosixPath.h"

#include <dlfcn.h>
#include <unistd.h>

std::error_code MSystemLibrary::Open(std::u16string_view path)
{
    Close();
    const std::string file = ToPosixPath(path);
    handle = dlopen(file.c_str(), RTLD_NOW | RTLD_LOCAL);
    if (handle != nullptr)
        return {};
    const bool there = access(file.c_str(), F_OK) == 0;
    return std::make_error_code(there ? std::errc::executable_format_error : std::errc::no_such_file_or_directory);
}

void MSystemLibrary::Close()
{
    if (handle != nullptr)
        dlclose(handle);
    handle = nullptr;
}

void* MSystemLibrary::FindAddress(const char* name) const
{
    return dlsym(handle, name);
}
