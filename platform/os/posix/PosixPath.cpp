#include "platform/os/posix/PosixPath.h"

#include <filesystem>

std::string ToPosixPath(std::u16string_view path)
{
    try {
        return std::filesystem::path(path).string();
    } catch (const std::filesystem::filesystem_error&) {
        return {};
    }
}

std::u16string FromPosixPath(std::string_view path)
{
    try {
        return std::filesystem::path(path).u16string();
    } catch (const std::filesystem::filesystem_error&) {
        return {};
    }
}
