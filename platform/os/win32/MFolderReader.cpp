#include "platform/os/MFolderReader.h"

#include "platform/os/win32/ReparsePoint.h"
#include "platform/os/win32/WindowsError.h"
#include "platform/os/win32/WindowsPath.h"

struct MFolderReader::State {
    HANDLE search = INVALID_HANDLE_VALUE;
    WIN32_FIND_DATAW found;
    bool more = true;
    ~State()
    {
        if (search != INVALID_HANDLE_VALUE)
            FindClose(search);
    }
};

MFolderReader::MFolderReader() = default;
MFolderReader::~MFolderReader() = default;

std::error_code MFolderReader::Open(std::u16string_view path)
{
    state.reset();
    auto opened = std::make_unique<State>(); // first, so that a lack of memory leaves no search open
    const auto search = [&](std::u16string_view folder) {
        opened->search = FindFirstFileW(ToWindowsPath(std::u16string(folder) + u"/*").c_str(), &opened->found);
        return opened->search != INVALID_HANDLE_VALUE;
    };
    // "My Music" in "Documents" is one of several links for old programs. Windows lets nobody list them, only the
    // folders that they lead to.
    if (search(path) || (GetLastError() == ERROR_ACCESS_DENIED && search(MFileSystem::GetRealPath(path)))) {
        state = std::move(opened);
        return {};
    }
    // An empty drive has not even "." in it.
    return GetLastError() == ERROR_FILE_NOT_FOUND ? std::error_code() : WindowsResult(false);
}

bool MFolderReader::Next(Entry& entry)
{
    while (state && state->more) {
        const WIN32_FIND_DATAW found = state->found;
        state->more = FindNextFileW(state->search, &state->found);
        const std::wstring_view name = found.cFileName;
        if (name == L"." || name == L"..")
            continue;
        entry.name.assign(name.begin(), name.end());
        entry.folder = found.dwFileAttributes & FILE_ATTRIBUTE_DIRECTORY;
        entry.link = IsLink(found);
        return true;
    }
    return false;
}
