#pragma once

#include "core/text/MString.h"
#include "platform/os/MSystemNamedLock.h"

// While it lives, no other thread or program on this machine has the lock of the same file, by whatever path. The file
// need not exist. A thread may take a lock that it holds again.
class MFileLock {
public:
    static constexpr int usualTimeout = 10'000;

    // Raises when another one holds it for longer than these milliseconds.
    explicit MFileLock(const MString& path, int timeout = usualTimeout);

    // Where the file really is, when links lead to it.
    const MString& GetPath() const { return realPath; }
    // A short name that no other file has.
    const MString& GetKey() const { return key; }

private:
    MString realPath;
    MString key;
    MSystemNamedLock lock;
};
