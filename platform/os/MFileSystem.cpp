/*
 * Answers requests for system folders through FindFolder, except that a path set by
 * ReplaceUserData takes the place of the user data folder.
 */
#include "platform/os/MFileSystem.h"

#include <atomic>

namespace {

// Only the pointer is kept, so the string has to live until it is replaced.
std::atomic<const std::u16string*> userData = nullptr;

} // namespace

void MFileSystem::ReplaceUserData(const std::u16string* path)
{
    userData = path;
}

std::error_code MFileSystem::GetFolder(MSystemFolder kind, std::u16string& path)
{
    const std::u16string* replacement = kind == MSystemFolder::UserData ? userData.load() : nullptr;
    if (replacement == nullptr)
        return FindFolder(kind, path);
    path = *replacement;
    return {};
}
