#include "io/MStdFileStream.h"

#include "core/MException.h"
#include "core/SystemError.h"
#include "core/text/MFormat.h"

#include <algorithm>

void MStdFileStream::Check(std::error_code error, const char* message) const
{
    if (error)
        throw MException(Format(message, path) + " " + GetSystemErrorText(error), MException::InvalidData);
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
    const bool create = mode == MFileMode::Create;
    std::error_code error = std::make_error_code(std::errc::no_such_file_or_directory);
    if (!path.IsEmpty())
        error = create ? replacement.emplace(path).Create(file) : file.Open(path.ToU16(), mode);
    if (error) {
        Discard();
        const char* message = create
            ? "File \"{0}\" could not be created. Make sure there is no write-protected file already existing."
            : "File \"{0}\" could not be opened. Make sure it exists.";
        throw MException(
            Format(message, path) + (create ? " " + GetSystemErrorText(error) : MString()), MException::CannotOpen);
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
    if (replacement && !error)
        error = replacement->Commit();
    Discard();
    Check(error, "Error writing to file \"{0}\".");
}

void MStdFileStream::Discard()
{
    file.Close();
    replacement.reset();
}

void MStdFileStream::Write(const void* bytes, int count)
{
    CheckOpen();
    if (count <= 0)
        return;
    Check(file.Write(bytes, count), "Error writing to file \"{0}\".");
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
    Check(file.Flush(), "Error writing to file \"{0}\".");
}

void MStdFileStream::Truncate()
{
    CheckOpen();
    Check(file.Truncate(), "Error writing to file \"{0}\".");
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
