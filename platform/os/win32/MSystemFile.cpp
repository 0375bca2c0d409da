#include "platform/os/MSystemFile.h"

#include "platform/os/win32/WindowsPath.h"

#include <fcntl.h>
#include <io.h>
#include <sys/stat.h>

std::error_code MSystemFile::Open(std::u16string_view path, MFileMode mode)
{
    Close();
    struct Mode {
        int flags;
        const char* name;
    };
    constexpr Mode modes[] = { { _O_RDONLY, "rb" }, { _O_RDWR, "r+b" }, { _O_RDWR | _O_CREAT | _O_TRUNC, "w+b" } };
    const Mode& chosen = modes[static_cast<int>(mode)];

    // Programs that the host starts meanwhile must not keep the file open.
    const int file = _wopen(ToWindowsPath(path).c_str(), chosen.flags | _O_BINARY | _O_NOINHERIT, _S_IREAD | _S_IWRITE);
    if (file < 0)
        return { errno, std::generic_category() };
    stream.reset(_fdopen(file, chosen.name));
    if (stream)
        return {};
    const std::error_code error(errno, std::generic_category());
    _close(file);
    return error;
}

std::error_code MSystemFile::Seek(std::int64_t position, MFileOrigin origin)
{
    if (!stream)
        return std::make_error_code(std::errc::bad_file_descriptor);
    constexpr int origins[] = { SEEK_SET, SEEK_CUR, SEEK_END };
    last = Last::Nothing;
    if (_fseeki64(stream.get(), position, origins[static_cast<int>(origin)]) != 0)
        return { errno, std::generic_category() };
    return {};
}

std::error_code MSystemFile::GetPosition(std::int64_t& position) const
{
    if (!stream)
        return std::make_error_code(std::errc::bad_file_descriptor);
    position = _ftelli64(stream.get());
    if (position < 0)
        return { errno, std::generic_category() };
    return {};
}

std::error_code MSystemFile::Truncate()
{
    std::int64_t position = 0;
    if (std::error_code error = Flush())
        return error;
    if (std::error_code error = GetPosition(position))
        return error;
    // The runtime drops what it read ahead only when it seeks.
    if (std::error_code error = Seek(position))
        return error;
    return { _chsize_s(_fileno(stream.get()), position), std::generic_category() };
}
