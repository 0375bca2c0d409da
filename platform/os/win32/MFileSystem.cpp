#include "platform/os/MFileSystem.h"

#include "platform/os/win32/ReparsePoint.h"
#include "platform/os/win32/WindowsError.h"
#include "platform/os/win32/WindowsPath.h"

#include <knownfolders.h>
#include <memory>
#include <shlobj.h>

namespace {

// Waits until the disk holds a file's content, unless the drive can't tell.
std::error_code Synchronise(const std::wstring& path)
{
    const HANDLE file = CreateFileW(path.c_str(), GENERIC_WRITE, FILE_SHARE_READ | FILE_SHARE_WRITE | FILE_SHARE_DELETE,
        nullptr, OPEN_EXISTING, 0, nullptr);
    if (file == INVALID_HANDLE_VALUE)
        return WindowsResult(false);
    const std::error_code error = WindowsResult(FlushFileBuffers(file));
    CloseHandle(file);
    const bool isUnsupported = error.value() == ERROR_INVALID_FUNCTION || error.value() == ERROR_NOT_SUPPORTED;
    return isUnsupported ? std::error_code() : error;
}

// Virus scanners and backup programs open a new file for a moment, and then it can be neither written nor moved.
// Repeats an operation until none has it open, or the time is up.
template <typename Operation>
std::error_code RepeatWhileInUse(ULONGLONG timeLimit, Operation operation)
{
    constexpr DWORD pause = 10; // milliseconds
    while (true) {
        const std::error_code error = operation();
        const bool isInUse = error.value() == ERROR_ACCESS_DENIED || error.value() == ERROR_SHARING_VIOLATION;
        if (!isInUse || GetTickCount64() >= timeLimit)
            return error;
        Sleep(pause);
    }
}

bool IsSameText(const std::wstring& a, const std::wstring& b)
{
    return CompareStringOrdinal(a.c_str(), -1, b.c_str(), -1, TRUE) == CSTR_EQUAL;
}

// The path of an existing entry with all links resolved; empty when the system can't tell.
std::u16string FindFinalPath(std::u16string_view path)
{
    const HANDLE entry
        = CreateFileW(ToWindowsPath(path).c_str(), 0, FILE_SHARE_READ | FILE_SHARE_WRITE | FILE_SHARE_DELETE, nullptr,
            OPEN_EXISTING, FILE_FLAG_BACKUP_SEMANTICS, nullptr);
    if (entry == INVALID_HANDLE_VALUE)
        return {};
    const std::unique_ptr<void, decltype(&CloseHandle)> closer(entry, CloseHandle);
    std::wstring found(GetFinalPathNameByHandleW(entry, nullptr, 0, 0) + 1, L'\0');
    const DWORD length = GetFinalPathNameByHandleW(entry, found.data(), static_cast<DWORD>(found.size()), 0);
    std::u16string final = FromWindowsPath({ found.data(), length < found.size() ? length : 0 });
    if (final.starts_with(u"//?/UNC/"))
        final = u'/' + final.substr(7);
    else if (final.starts_with(u"//?/"))
        final.erase(0, 4);

    // Wine tells "Live" for "Live.", which is a neighbour.
    const std::u16string given = FromWindowsPath(ToBackslashes(path));
    const std::wstring plain = WithoutEnds(ToBackslashes(given));
    const bool isSame = plain.size() < given.size() && IsSameText(plain, WithoutEnds(ToBackslashes(final)));
    return isSame ? given : final;
}

// Wine deletes and moves what a Unix link leads to in place of the link, and lists a link to a file as a plain file.
// Only the final path gives it away.
bool IsUnixLink(std::u16string_view path)
{
    static const bool isWine = GetProcAddress(GetModuleHandleW(L"ntdll.dll"), "wine_get_version") != nullptr;
    if (!isWine)
        return false;
    const std::size_t name = path.find_last_of(u"/\\") + 1;
    const std::wstring found = ToBackslashes(FindFinalPath(path));
    const std::wstring own = ToBackslashes(
        FindFinalPath(name > 0 ? path.substr(0, name) : u".") + u'/' + std::u16string(path.substr(name)));
    return !found.empty() && name < path.size() && !IsSameText(found, own);
}

} // namespace

bool MFileSystem::IsAbsolute(std::u16string_view path)
{
    return path.substr(1, 1) == u":" || path.starts_with(u"//") || path.starts_with(u"\\\\");
}

std::optional<MFileAttributes> MFileSystem::GetAttributes(std::u16string_view path)
{
    const std::wstring native = ToWindowsPath(path);
    const DWORD found = GetFileAttributesW(native.c_str());
    if (found == INVALID_FILE_ATTRIBUTES)
        return std::nullopt;
    MFileAttributes attributes;
    attributes.folder = found & FILE_ATTRIBUTE_DIRECTORY;
    if (found & FILE_ATTRIBUTE_REPARSE_POINT) {
        WIN32_FIND_DATAW data;
        const HANDLE search = FindFirstFileW(native.c_str(), &data);
        // Below a folder that can't be listed, it may be a link, and whoever deletes must not follow it.
        attributes.link = search == INVALID_HANDLE_VALUE || IsLink(data);
        if (search != INVALID_HANDLE_VALUE)
            FindClose(search);
    }
    return attributes;
}

std::error_code MFileSystem::GetVersion(std::u16string_view path, MFileVersion& version)
{
    const std::wstring native = ToWindowsPath(path);
    const HANDLE file = CreateFileW(native.c_str(), FILE_READ_ATTRIBUTES,
        FILE_SHARE_READ | FILE_SHARE_WRITE | FILE_SHARE_DELETE, nullptr, OPEN_EXISTING, 0, nullptr);
    if (file == INVALID_HANDLE_VALUE) {
        const DWORD code = GetLastError();
        const bool isMissing = code == ERROR_FILE_NOT_FOUND || code == ERROR_PATH_NOT_FOUND;
        return isMissing ? std::make_error_code(std::errc::no_such_file_or_directory) : WindowsError(code);
    }
    BY_HANDLE_FILE_INFORMATION found = {};
    const std::error_code error = WindowsResult(GetFileInformationByHandle(file, &found));
    CloseHandle(file);
    const auto join = [](std::uint64_t high, DWORD low) { return high << 32 | low; };
    version.identity = join(found.nFileIndexHigh, found.nFileIndexLow);
    version.size = join(found.nFileSizeHigh, found.nFileSizeLow);
    version.time = join(found.ftLastWriteTime.dwHighDateTime, found.ftLastWriteTime.dwLowDateTime);
    return error;
}

std::u16string MFileSystem::GetRealPath(std::u16string_view path)
{
    // A plain file is not opened: nobody could replace it meanwhile.
    const std::optional<MFileAttributes> attributes = GetAttributes(path);
    if (attributes && (attributes->link || attributes->folder))
        if (std::u16string real = FindFinalPath(path); !real.empty())
            return real;
    const std::size_t name = path.find_last_of(u"/\\") + 1;
    const std::u16string folder = FindFinalPath(name > 0 ? path.substr(0, name) : u".");
    return folder.empty() ? std::u16string(path) : folder + u'/' + std::u16string(path.substr(name));
}

std::error_code MFileSystem::ClearAttributes(std::u16string_view path)
{
    if (IsUnixLink(path))
        return WindowsError(ERROR_ACCESS_DENIED);
    return WindowsResult(SetFileAttributesW(ToWindowsPath(path).c_str(), FILE_ATTRIBUTE_NORMAL));
}

std::error_code MFileSystem::Delete(std::u16string_view path)
{
    if (IsUnixLink(path))
        return WindowsError(ERROR_ACCESS_DENIED);
    const std::wstring native = ToWindowsPath(path);
    const std::optional<MFileAttributes> attributes = GetAttributes(path);
    if (attributes && attributes->folder && attributes->link)
        return WindowsResult(RemoveDirectoryW(native.c_str()));
    return WindowsResult(DeleteFileW(native.c_str()));
}

std::error_code MFileSystem::MakeFolder(std::u16string_view path)
{
    return WindowsResult(CreateDirectoryW(ToWindowsPath(path).c_str(), nullptr));
}

std::error_code MFileSystem::RemoveFolder(std::u16string_view path)
{
    return WindowsResult(RemoveDirectoryW(ToWindowsPath(path).c_str()));
}

std::error_code MFileSystem::Move(std::u16string_view from, std::u16string_view to)
{
    if (IsUnixLink(from))
        return WindowsError(ERROR_ACCESS_DENIED);
    return WindowsResult(MoveFileExW(ToWindowsPath(from).c_str(), ToWindowsPath(to).c_str(), MOVEFILE_COPY_ALLOWED));
}

std::error_code MFileSystem::Replace(std::u16string_view finished, std::u16string_view place)
{
    const std::wstring source = ToWindowsPath(finished), target = ToWindowsPath(place);
    constexpr int patience = 2000; // milliseconds
    const ULONGLONG timeLimit = GetTickCount64() + patience;
    if (std::error_code error = RepeatWhileInUse(timeLimit, [&] { return Synchronise(source); }))
        return error;

    const DWORD attributes = GetFileAttributesW(target.c_str());
    const bool writeProtected = attributes != INVALID_FILE_ATTRIBUTES && (attributes & FILE_ATTRIBUTE_READONLY);
    if (writeProtected)
        SetFileAttributesW(target.c_str(), attributes & ~DWORD(FILE_ATTRIBUTE_READONLY));

    const std::error_code error = RepeatWhileInUse(timeLimit, [&] {
        return WindowsResult(
            MoveFileExW(source.c_str(), target.c_str(), MOVEFILE_REPLACE_EXISTING | MOVEFILE_WRITE_THROUGH));
    });
    if (error && writeProtected)
        SetFileAttributesW(target.c_str(), attributes);
    return error;
}

std::vector<std::u16string> MFileSystem::GetDrives()
{
    std::vector<std::u16string> drives;
    const DWORD present = GetLogicalDrives();
    for (int i = 0; i < 26; ++i)
        if (present >> i & 1)
            drives.push_back({ static_cast<char16_t>(u'A' + i), u':' });
    return drives;
}

bool MFileSystem::IsNetworkDrive(std::u16string_view path)
{
    const std::wstring root = ToBackslashes(std::u16string(path) + u'/');
    return path.size() == 2 && path[1] == u':' && GetDriveTypeW(root.c_str()) == DRIVE_REMOTE;
}

bool MFileSystem::VolumeAnswers(std::u16string_view path)
{
    if (path.substr(1, 1) != u":")
        return true;
    const wchar_t root[] = { static_cast<wchar_t>(path[0]), L':', L'\\', L'\0' };
    DWORD former = 0;
    SetThreadErrorMode(SEM_FAILCRITICALERRORS, &former); // no window that asks for a disk
    const bool answers = GetVolumeInformationW(root, nullptr, 0, nullptr, nullptr, nullptr, nullptr, 0);
    SetThreadErrorMode(former, nullptr);
    return answers;
}

std::error_code MFileSystem::FindFolder(MSystemFolder kind, std::u16string& path)
{
    if (kind == MSystemFolder::Temporary) {
        wchar_t buffer[MAX_PATH + 1];
        const DWORD length = GetTempPathW(MAX_PATH + 1, buffer);
        path = FromWindowsPath({ buffer, length <= MAX_PATH ? length : 0 });
        return WindowsResult(!path.empty());
    }
    const GUID* const folders[] = { &FOLDERID_ProgramData, &FOLDERID_RoamingAppData, &FOLDERID_PublicDocuments,
        &FOLDERID_Documents, &FOLDERID_ProgramFiles, &FOLDERID_ProgramFilesCommon, &FOLDERID_CommonStartMenu,
        &FOLDERID_StartMenu, &FOLDERID_CommonPrograms, &FOLDERID_Programs, &FOLDERID_PublicDesktop, &FOLDERID_Desktop,
        &FOLDERID_Windows, &FOLDERID_Fonts };
    wchar_t* found = nullptr;
    const HRESULT result = SHGetKnownFolderPath(*folders[static_cast<int>(kind)], 0, nullptr, &found);
    if (SUCCEEDED(result))
        path = FromWindowsPath(WithoutEnds(found)); // Windows may call the folder of a user "jr." so, and make "jr"
    CoTaskMemFree(found);
    return SUCCEEDED(result) ? std::error_code() : WindowsError(static_cast<DWORD>(result));
}

std::vector<std::u16string> MFileSystem::GetOwnFolders()
{
    std::vector<std::u16string> paths;
    for (const GUID* folder :
        { &FOLDERID_Profile, &FOLDERID_Documents, &FOLDERID_Desktop, &FOLDERID_Downloads, &FOLDERID_Music,
            &FOLDERID_Pictures, &FOLDERID_Videos, &FOLDERID_SkyDrive, &FOLDERID_RoamingAppData, &FOLDERID_LocalAppData,
            &FOLDERID_StartMenu, &FOLDERID_Programs, &FOLDERID_PublicDocuments, &FOLDERID_PublicDesktop,
            &FOLDERID_ProgramData, &FOLDERID_CommonPrograms, &FOLDERID_ProgramFiles, &FOLDERID_ProgramFilesX86,
            &FOLDERID_ProgramFilesCommon, &FOLDERID_Windows, &FOLDERID_System, &FOLDERID_Fonts }) {
        wchar_t* found = nullptr;
        if (SUCCEEDED(SHGetKnownFolderPath(*folder, KF_FLAG_DONT_VERIFY, nullptr, &found)))
            paths.push_back(FromWindowsPath(found));
        CoTaskMemFree(found);
    }
    return paths;
}

std::error_code MFileSystem::GetCurrentFolder(std::u16string& path)
{
    std::wstring buffer(GetCurrentDirectoryW(0, nullptr) + MAX_PATH, L'\0');
    const DWORD length = GetCurrentDirectoryW(static_cast<DWORD>(buffer.size()), buffer.data());
    if (length == 0 || length >= buffer.size())
        return WindowsResult(false);
    path = FromWindowsPath({ buffer.data(), length });
    return {};
}
