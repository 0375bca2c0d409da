/*
 * Wraps a C runtime file and turns its failures into error codes. Read and Write both pass through
 * Prepare, which checks that the file is open, seeks when the direction changes and clears errno.
 * After a failure, RuntimeError takes the code from errno, so errno must be cleared before the
 * call and read right after it.
 */
#include "platform/os/MSystemFile.h"

#include <cerrno>

namespace {

std::error_code RuntimeError()
{
    // EIO stands in when the runtime has set no errno; a code of 0 would look like success.
    return { errno != 0 ? errno : EIO, std::generic_category() };
}

} // namespace

std::error_code MSystemFile::Close()
{
    last = Last::Nothing;
    // Released first, because fclose ends the stream even when it fails, and it must not be closed
    // twice. Closing a file that isn't open succeeds.
    std::FILE* closing = stream.release();
    if (closing != nullptr && std::fclose(closing) != 0)
        return RuntimeError();
    return {};
}

// The runtime demands a seek between reading and writing; without one the file may be damaged.
std::error_code MSystemFile::Prepare(Last next)
{
    if (!stream)
        return std::make_error_code(std::errc::bad_file_descriptor);
    if (last != next && last != Last::Nothing)
        if (std::error_code error = Seek(0, MFileOrigin::Current))
            return error;
    last = next;
    errno = 0;
    return {};
}

std::error_code MSystemFile::Read(void* destination, std::size_t count, std::size_t& done)
{
    done = 0;
    if (std::error_code error = Prepare(Last::Read))
        return error;
    done = std::fread(destination, 1, count, stream.get());
    // A short read at the end of the file is no error: with 10 bytes left and `count` 16, `done`
    // is 10 and the code is empty. Callers have to look at `done`.
    if (done == count)
        return {};
    std::error_code error;
    if (std::ferror(stream.get()))
        error = RuntimeError();
    std::clearerr(stream.get()); // the file may grow, and the next call tries again
    return error;
}

std::error_code MSystemFile::Write(const void* source, std::size_t count)
{
    if (std::error_code error = Prepare(Last::Write))
        return error;
    if (std::fwrite(source, 1, count, stream.get()) == count)
        return {};
    const std::error_code error = RuntimeError();
    std::clearerr(stream.get());
    return error;
}

std::error_code MSystemFile::Flush()
{
    if (!stream)
        return std::make_error_code(std::errc::bad_file_descriptor);
    errno = 0;
    // The C standard defines fflush only for streams whose last operation wasn't reading, so after
    // a Read nothing is done.
    if (last == Last::Write && std::fflush(stream.get()) != 0)
        return RuntimeError();
    return {};
}
