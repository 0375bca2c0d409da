#include "core/files/MDirectoryIterator.h"

#include "core/SystemError.h"
#include "core/files/MFile.h"

MDirectoryIterator::MDirectoryIterator(const MString& path, Wanted wanted, const MFileTypeFilters& filters)
    : filters(filters)
    , wanted(wanted)
{
    if (path.IsEmpty()) {
        if (wanted.folders)
            drives = MFileSystem::GetDrives();
        std::reverse(drives.begin(), drives.end());
    } else if (!MFile::IsDirectory(path)) {
        RaiseSystemError("Could not access path \"{0}\" to get file list.",
            std::make_error_code(std::errc::no_such_file_or_directory), path);
    } else {
        // A folder that can't be read has no entries.
        (void)reader.Open(path.ToU16());
    }
}

bool MDirectoryIterator::Accepts(const Entry& entry) const
{
    return entry.folder ? wanted.folders : wanted.files && filters.Accepts(entry.name);
}

bool MDirectoryIterator::Next(Entry& entry)
{
    if (!drives.empty()) {
        entry = { .name = MString(drives.back()), .folder = true };
        drives.pop_back();
        return true;
    }
    for (MFolderReader::Entry found; reader.Next(found);) {
        entry = { MString(found.name), found.folder, found.link };
        if (Accepts(entry))
            return true;
    }
    return false;
}
