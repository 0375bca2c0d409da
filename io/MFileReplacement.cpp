#include "io/MFileReplacement.h"

#include "core/MGuard.h"
#include "core/files/MFile.h"
#include "core/files/MFilePath.h"
#include "platform/os/MFileSystem.h"

#include <algorithm>

namespace {

std::error_code FindSize(MSystemFile& file, std::int64_t& size)
{
    if (const std::error_code error = file.Seek(0, MFileOrigin::End))
        return error;
    return file.GetPosition(size);
}

// Copies the bytes from start to end to the same place in another file.
std::error_code CopyRange(MSystemFile& source, MSystemFile& target, std::int64_t start, std::int64_t end)
{
    std::error_code error = source.Seek(start);
    if (!error)
        error = target.Seek(start);
    char bytes[4096];
    for (std::size_t count = 1; !error && start < end && count > 0; start += static_cast<std::int64_t>(count)) {
        error = source.Read(bytes, std::min<std::int64_t>(sizeof(bytes), end - start), count);
        if (!error)
            error = target.Write(bytes, count);
    }
    return error ? error : target.Flush();
}

std::error_code Cut(const std::u16string& path, std::int64_t size)
{
    MSystemFile file;
    std::error_code error = file.Open(path, MFileMode::Change);
    if (!error)
        error = file.Seek(size);
    return error ? error : file.Truncate();
}

} // namespace

MFileReplacement::MFileReplacement(const MString& path)
    : lock(path)
    , place(lock.GetPath().ToU16())
{
}

MFileReplacement::~MFileReplacement()
{
    // A temporary file that can't be deleted for lack of memory is removed by the next save.
    if (!unfinished.empty())
        MGuard("MFileReplacement::~MFileReplacement", [&] { MFileSystem::Delete(unfinished); });
}

std::error_code MFileReplacement::Create(MSystemFile& file)
{
    const MString& path = lock.GetPath();
    const std::error_code error = CreateIn(path.Mid(0, path.Length() - MFilePath::GetFileName(path).Length()), file);
    overwrites = error == std::errc::permission_denied && !MSystemFile().Open(place, MFileMode::Change);
    return overwrites ? CreateIn(MFile::GetSystemPath(MFile::Temp), file) : error;
}

// The name is short, however long the file's own is, and always the same: the lock keeps two saves apart, so what is
// found under it was left by one that was killed.
std::error_code MFileReplacement::CreateIn(const MString& folder, MSystemFile& file)
{
    unfinished = JoinPath(folder, "~" + lock.GetKey() + ".tmp").ToU16();
    if (MFileSystem::GetAttributes(unfinished))
        if (const std::error_code error = MFileSystem::Delete(unfinished))
            return error;
    return file.Open(unfinished, MFileMode::Create);
}

std::error_code MFileReplacement::Commit()
{
    if (overwrites)
        return Overwrite();
    const std::error_code error = MFileSystem::Replace(unfinished, place);
    if (!error)
        unfinished.clear();
    return error;
}

std::error_code MFileReplacement::Overwrite() const
{
    MSystemFile source, target;
    std::int64_t newSize = 0, oldSize = 0;
    std::error_code error;
    if ((error = source.Open(unfinished, MFileMode::Read)) || (error = FindSize(source, newSize))
        || (error = target.Open(place, MFileMode::Change)) || (error = FindSize(target, oldSize)))
        return error;

    // Write the part beyond the old size first, so that a full disk is met before any old byte has changed.
    if ((error = CopyRange(source, target, oldSize, newSize))) {
        target.Close();
        Cut(place, oldSize);
        return error;
    }
    if ((error = CopyRange(source, target, 0, std::min(oldSize, newSize))) || (error = target.Close()))
        return error;
    return Cut(place, newSize);
}
