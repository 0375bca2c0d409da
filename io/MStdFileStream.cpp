#include "io/MStdFileStream.h"

#include "core/MException.h"
#include "core/text/MFormat.h"
#include "platform/os/MFileSystem.h"

#include <algorithm>
#include <random>

namespace {

// Several programs may save the same file at the same time; each needs a place of its own.
std::u16string MakeUnfinishedPath(std::u16string path)
{
    std::random_device random;
    const std::uint64_t number = std::uint64_t(random()) << 32 | random();
    return path + MString::FromUInt64(number, 16).ToU16() + u".tmp";
}

} // namespace

void MStdFileStream::Check(std::error_code error, const char* message) const
{
    if (error)
        throw MException(Format(message, path), MException::InvalidData);
}

void MStdFileStream::CheckOpen() const
{
    if (!file.IsOpen())
        throw MException("File stream is not initialized.", MException::NotOpened);
}

void MStdFileStream::Open(const MString& newPath, MFileMode mode)
{
    Discard();
    if (!newPath.IsEmpty())
        path = newPath;
    const std::u16string place = path.ToU16();
    const bool create = mode == MFileMode::Create;
    if (create)
        unfinished = MakeUnfinishedPath(place);
    if (path.IsEmpty() || file.Open(create ? unfinished : place, mode)) {
        unfinished.clear();
        throw MException(Format(create ? "File \"{0}\" could not be created. Make sure there is no write-protected "
                                         "file already existing."
                                       : "File \"{0}\" could not be open. Make sure it exists.",
                             path),
            MException::CannotOpen);
    }
    position = size = 0;
    if (!create) {
        Check(file.Seek(0, MFileOrigin::End), "Could not perform file seek.");
        Check(file.GetPosition(size), "Could not perform file seek.");
        Check(file.Seek(0), "Could not perform file seek.");
    }
}

void MStdFileStream::Close()
{
    if (!file.IsOpen())
        return;
    std::error_code error = file.Flush();
    if (std::error_code closing = file.Close(); !error)
        error = closing;
    if (!unfinished.empty() && !error) {
        error = MFileSystem::Replace(unfinished, path.ToU16());
        if (!error)
            unfinished.clear();
    }
    Discard();
    Check(error, "Error writing to file \"{0}\". Probably disk full.");
}

void MStdFileStream::Discard()
{
    file.Close();
    if (!unfinished.empty())
        MFileSystem::Delete(unfinished);
    unfinished.clear();
}

void MStdFileStream::Write(const void* bytes, int count)
{
    CheckOpen();
    if (count <= 0)
        return;
    Check(file.Write(bytes, count), "Error writing to file \"{0}\". Probably disk full.");
    position += count;
    size = std::max(size, position);
}

int MStdFileStream::Read(void* destination, int count)
{
    CheckOpen();
    if (count <= 0)
        return 0;
    std::size_t done = 0;
    Check(file.Read(destination, count, done), "Error reading from file \"{0}\".");
    position += static_cast<std::int64_t>(done);
    return static_cast<int>(done);
}

void MStdFileStream::Flush()
{
    CheckOpen();
    Check(file.Flush(), "Error writing to file \"{0}\". Probably disk full.");
}

void MStdFileStream::Truncate()
{
    CheckOpen();
    Check(file.Truncate(), "Error writing to file \"{0}\". Probably disk full.");
    size = position;
}

void MStdFileStream::Seek(std::int64_t target, MFileOrigin origin)
{
    CheckOpen();
    Check(file.Seek(target, origin), "Could not perform file seek.");
    Check(file.GetPosition(position), "Could not perform file seek.");
}

std::int64_t MStdFileStream::GetPosition()
{
    CheckOpen();
    return position;
}

std::int64_t MStdFileStream::GetSize()
{
    CheckOpen();
    return size;
}
