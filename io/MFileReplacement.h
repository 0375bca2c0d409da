#pragma once

#include "io/MFileLock.h"
#include "platform/os/MSystemFile.h"

// The next contents of a file, which are written elsewhere and take its place when they are complete. Without Commit
// the old file stays whole. The file's lock is held all the while.
class MFileReplacement {
public:
    explicit MFileReplacement(const MString& path);
    ~MFileReplacement();

    // Opens the file that is to be written.
    std::error_code Create(MSystemFile& file);
    // When that one is complete and closed.
    std::error_code Commit();

private:
    std::error_code CreateIn(const MString& folder, MSystemFile& file);
    std::error_code Overwrite() const;

    MFileLock lock;
    std::u16string place;
    std::u16string unfinished;
    bool overwrites = false; // the user may write the file, but not its folder
};
