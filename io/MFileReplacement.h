#pragma once

#include "io/MFileLock.h"
#include "platform/os/MSystemFile.h"

// Replaces a file safely: the new contents go to a temporary file, which Commit puts in the old one's place. Without
// Commit the old file stays whole. The file's MFileLock is held throughout.
class MFileReplacement {
public:
    explicit MFileReplacement(const MString& path);
    ~MFileReplacement();

    // Creates and opens the temporary file.
    std::error_code Create(MSystemFile& file);
    // Replaces the old file. Call it once the temporary file is complete and closed.
    std::error_code Commit();

private:
    std::error_code CreateIn(const MString& folder, MSystemFile& file);
    std::error_code Overwrite() const;

    MFileLock lock;
    std::u16string place;
    std::u16string unfinished;
    bool overwrites = false; // Commit has to copy over the file, since its folder is not writable
};
