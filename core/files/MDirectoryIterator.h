#pragma once

#include "core/files/MFileTypeFilter.h"
#include "platform/os/MFolderReader.h"

// Delivers the entries of a folder, or the drives of the machine for the empty path, in the system's order.
class MDirectoryIterator {
public:
    struct Entry {
        MString name;
        bool folder = false;
        bool link = false; // the entry is a link; `folder` then says what it leads to
    };

    struct Wanted {
        bool folders = true;
        bool files = true;
    };

    // Raises when there is no such folder. The filters only concern files.
    MDirectoryIterator(const MString& path, Wanted wanted, const MFileTypeFilters& filters = {});

    bool Next(Entry& entry);

private:
    bool Accepts(const Entry& entry) const;

    MFolderReader reader;
    std::vector<std::u16string> drives; // in reverse order
    MFileTypeFilters filters;
    Wanted wanted;
};
