#pragma once

#include "core/text/MString.h"
#include "platform/os/MSystemNamedLock.h"

// A scoped, recursive, machine-wide lock for one file, whichever path leads to it. The file need not exist.
class MFileLock {
public:
    static constexpr int usualTimeout = 10'000;

    // Raises when another thread or process holds the lock for longer than `timeout` milliseconds.
    explicit MFileLock(const MString& path, int timeout = usualTimeout);

    // The file's real path, with links resolved.
    const MString& GetPath() const { return realPath; }
    // A short key that identifies the file.
    const MString& GetKey() const { return key; }

private:
    MString realPath;
    MString key;
    MSystemNamedLock lock;
};
