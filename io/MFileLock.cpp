#include "io/MFileLock.h"

#include "core/SystemError.h"
#include "core/text/UTF8.h"
#include "io/MMD5Stream.h"
#include "platform/os/MFileSystem.h"

MFileLock::MFileLock(const MString& path, int timeout)
    : realPath(MFileSystem::GetRealPath(path.ToU16()))
{
    // Windows doesn't tell names apart by their case.
    MMD5Stream digest;
    digest.WriteString(realPath.ToLower());
    digest.Finish();
    key = digest.GetDigestHex();

    if (const std::error_code error = lock.Lock("Corvane-file-" + ToUTF8(key), timeout))
        RaiseSystemError("File \"{0}\" is being used by another program.", error, path);
}
