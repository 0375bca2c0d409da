#include "platform/os/MFolderReader.h"

#include "platform/os/posix/PosixError.h"
#include "platform/os/posix/PosixPath.h"

#include <dirent.h>
#include <fcntl.h>
#include <sys/stat.h>

struct MFolderReader::State {
    DIR* folder = nullptr;
    ~State()
    {
        if (folder != nullptr)
            closedir(folder);
    }
};

MFolderReader::MFolderReader() = default;
MFolderReader::~MFolderReader() = default;

std::error_code MFolderReader::Open(std::u16string_view path)
{
    state.reset();
    auto opened = std::make_unique<State>(); // first, so that a lack of memory leaves no folder open
    opened->folder = opendir(ToPosixPath(path).c_str());
    if (opened->folder == nullptr)
        return PosixResult(false);
    state = std::move(opened);
    return {};
}

bool MFolderReader::Next(Entry& entry)
{
    while (const dirent* found = state ? readdir(state->folder) : nullptr) {
        const std::string_view name = found->d_name;
        if (name == "." || name == "..")
            continue;
        struct stat own = {}, target = {};
        const int folder = dirfd(state->folder);
        fstatat(folder, found->d_name, &own, AT_SYMLINK_NOFOLLOW);
        fstatat(folder, found->d_name, &target, 0);
        entry.name = FromPosixPath(name);
        entry.link = S_ISLNK(own.st_mode);
        entry.folder = S_ISDIR(target.st_mode);
        return true;
    }
    return false;
}
