#include "platform/os/MFileSystem.h"

#include "platform/os/posix/PosixError.h"
#include "platform/os/posix/PosixPath.h"

#include <cstdlib>
#include <fcntl.h>
#include <filesystem>
#include <sys/stat.h>
#include <unistd.h>

namespace {

// Waits until the disk holds a file's content, or a folder's names.
std::error_code Synchronise(const std::string& path)
{
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0)
        return PosixResult(false);
    const std::error_code error = PosixResult(fsync(file) == 0);
    close(file);
    return error;
}

} // namespace

bool MFileSystem::IsAbsolute(std::u16string_view path)
{
    return path.starts_with(u'/');
}

std::optional<MFileAttributes> MFileSystem::GetAttributes(std::u16string_view path)
{
    const std::string native = ToPosixPath(path);
    struct stat status;
    if (lstat(native.c_str(), &status) != 0)
        return std::nullopt;
    MFileAttributes attributes;
    attributes.link = S_ISLNK(status.st_mode);
    attributes.folder = stat(native.c_str(), &status) == 0 && S_ISDIR(status.st_mode);
    return attributes;
}

std::error_code MFileSystem::GetVersion(std::u16string_view path, MFileVersion& version)
{
    struct stat status;
    if (const std::error_code error = PosixResult(stat(ToPosixPath(path).c_str(), &status) == 0))
        return error;
    version.identity = status.st_ino;
    version.size = status.st_size;
    version.time = status.st_ctim.tv_sec * 1'000'000'000ull + status.st_ctim.tv_nsec;
    return {};
}

std::u16string MFileSystem::GetRealPath(std::u16string_view path)
{
    // Follow links by hand first, because the standard library stops at a dangling one.
    constexpr int maximalLinks = 40;
    std::error_code error;
    std::filesystem::path place = std::filesystem::absolute(ToPosixPath(path), error);
    for (int i = 0; i < maximalLinks && std::filesystem::is_symlink(place, error); ++i)
        place = place.parent_path() / std::filesystem::read_symlink(place, error);
    place = std::filesystem::weakly_canonical(place, error);
    const std::u16string real = FromPosixPath(place.string());
    return error || real.empty() ? std::u16string(path) : real;
}

std::error_code MFileSystem::ClearAttributes(std::u16string_view path)
{
    std::error_code error;
    using std::filesystem::perms;
    std::filesystem::permissions(ToPosixPath(path), perms::owner_write, std::filesystem::perm_options::add, error);
    return error;
}

std::error_code MFileSystem::Delete(std::u16string_view path)
{
    return PosixResult(unlink(ToPosixPath(path).c_str()) == 0);
}

std::error_code MFileSystem::MakeFolder(std::u16string_view path)
{
    return PosixResult(mkdir(ToPosixPath(path).c_str(), 0777) == 0);
}

std::error_code MFileSystem::RemoveFolder(std::u16string_view path)
{
    return PosixResult(rmdir(ToPosixPath(path).c_str()) == 0);
}

std::error_code MFileSystem::Move(std::u16string_view from, std::u16string_view to)
{
    const std::string source = ToPosixPath(from), target = ToPosixPath(to);
    return PosixResult(renameat2(AT_FDCWD, source.c_str(), AT_FDCWD, target.c_str(), RENAME_NOREPLACE) == 0);
}

std::error_code MFileSystem::Replace(std::u16string_view finished, std::u16string_view place)
{
    const std::string source = ToPosixPath(finished), target = ToPosixPath(place);
    if (std::error_code error = Synchronise(source))
        return error;
    // Once the file is replaced, nothing may fail any more, not even for lack of memory.
    const std::string folder = std::filesystem::path(target).replace_filename(".");
    if (rename(source.c_str(), target.c_str()) != 0)
        return PosixResult(false);
    Synchronise(folder); // the file is whole either way
    return {};
}

std::vector<std::u16string> MFileSystem::GetDrives()
{
    return {};
}

bool MFileSystem::IsNetworkDrive(std::u16string_view)
{
    return false;
}

bool MFileSystem::VolumeAnswers(std::u16string_view)
{
    return true;
}

std::error_code MFileSystem::FindFolder(MSystemFolder kind, std::u16string& path)
{
    if (kind == MSystemFolder::Temporary) {
        std::error_code error;
        path = FromPosixPath(std::filesystem::temp_directory_path(error).string());
        return error;
    }
    if (kind == MSystemFolder::System || kind == MSystemFolder::Fonts) {
        path = kind == MSystemFolder::System ? u"/usr" : u"/usr/share/fonts";
        return {};
    }
    // All others lie in the user's home, so that a run with another HOME touches nothing of the user's.
    const char* home = std::getenv("HOME");
    if (home == nullptr)
        return std::make_error_code(std::errc::no_such_file_or_directory);
    constexpr const char* places[] = { "/.local/share/common", "/.config", "/Public", "/Documents", "/.local/opt",
        "/.local/opt/common", "/.local/share/menu/common", "/.local/share/menu", "/.local/share/menu/common/programs",
        "/.local/share/menu/programs", "/Public/Desktop", "/Desktop" };
    path = FromPosixPath(std::string(home) + places[static_cast<int>(kind)]);
    return {};
}

std::vector<std::u16string> MFileSystem::GetOwnFolders()
{
    std::vector<std::u16string> paths;
    for (int kind = 0; kind < static_cast<int>(MSystemFolder::Temporary); ++kind)
        if (std::u16string path; !FindFolder(static_cast<MSystemFolder>(kind), path))
            paths.push_back(path);
    return paths;
}

std::error_code MFileSystem::GetCurrentFolder(std::u16string& path)
{
    std::error_code error;
    path = FromPosixPath(std::filesystem::current_path(error).string());
    return error;
}
