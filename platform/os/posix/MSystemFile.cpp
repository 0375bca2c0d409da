#include "platform/os/MSystemFile.h"

#include "platform/os/posix/PosixError.h"
#include "platform/os/posix/PosixPath.h"

#include <sys/stat.h>
#include <unistd.h>

std::error_code MSystemFile::Open(std::u16string_view path, MFileMode mode)
{
    Close();
    constexpr const char* modes[] = { "rbe", "r+be", "w+be" }; // "e": programs started from here don't inherit the file
    stream.reset(std::fopen(ToPosixPath(path).c_str(), modes[static_cast<int>(mode)]));
    if (!stream)
        return PosixResult(false);

    struct stat status;
    if (fstat(fileno(stream.get()), &status) == 0 && S_ISDIR(status.st_mode)) {
        stream.reset();
        return std::make_error_code(std::errc::is_a_directory);
    }
    return {};
}

std::error_code MSystemFile::Seek(std::int64_t position, MFileOrigin origin)
{
    if (!stream)
        return std::make_error_code(std::errc::bad_file_descriptor);
    constexpr int origins[] = { SEEK_SET, SEEK_CUR, SEEK_END };
    last = Last::Nothing;
    return PosixResult(fseeko(stream.get(), position, origins[static_cast<int>(origin)]) == 0);
}

std::error_code MSystemFile::GetPosition(std::int64_t& position) const
{
    if (!stream)
        return std::make_error_code(std::errc::bad_file_descriptor);
    position = ftello(stream.get());
    return PosixResult(position >= 0);
}

std::error_code MSystemFile::Truncate()
{
    std::int64_t position = 0;
    if (std::error_code error = GetPosition(position))
        return error;
    // Flushing also drops what was read ahead of the position.
    return PosixResult(std::fflush(stream.get()) == 0 && ftruncate(fileno(stream.get()), position) == 0);
}
