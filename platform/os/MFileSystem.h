#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <system_error>
#include <vector>

struct MFileAttributes {
    bool folder = false; // for a link: whether it leads to a folder
    bool link = false;
};

// A stamp that changes when a file is written to or replaced. It is only good for comparing.
struct MFileVersion {
    std::uint64_t identity = 0;
    std::uint64_t size = 0;
    std::uint64_t time = 0;

    bool operator==(const MFileVersion&) const = default;
};

enum class MSystemFolder {
    CommonData,
    UserData,
    CommonDocuments,
    UserDocuments,
    Programs,
    CommonPrograms,
    CommonStartMenu,
    UserStartMenu,
    CommonStartMenuPrograms,
    UserStartMenuPrograms,
    CommonDesktop,
    UserDesktop,
    System,
    Fonts,
    Temporary
};

// Files and folders by path. Paths are UTF-16 with '/' between the names, and may be longer than the system's classic
// limit of 260 characters. Delivered paths never end with '/'.
class MFileSystem {
public:
    // Absolute paths are "C:/x" and "//server/x" on Windows, "/x" elsewhere.
    static bool IsAbsolute(std::u16string_view path);

    // Nothing when there is no such entry. A dangling link counts as an entry.
    static std::optional<MFileAttributes> GetAttributes(std::u16string_view path);
    // Gives std::errc::no_such_file_or_directory only when the file is known to be missing.
    static std::error_code GetVersion(std::u16string_view path, MFileVersion& version);
    // The canonical path of an entry, with all links resolved. The entry itself need not exist. Where the system can't
    // tell, the path stays as it is.
    static std::u16string GetRealPath(std::u16string_view path);
    // Takes away write protection and everything else that keeps a file from being deleted.
    static std::error_code ClearAttributes(std::u16string_view path);

    // Deletes a file, or a link of either kind without touching what it leads to.
    static std::error_code Delete(std::u16string_view path);
    static std::error_code MakeFolder(std::u16string_view path);
    static std::error_code RemoveFolder(std::u16string_view path); // the folder has to be empty

    // Fails when the new name is taken.
    static std::error_code Move(std::u16string_view from, std::u16string_view to);
    // Puts a finished, closed file in the place of another one in the same folder, write-protected or not. Whatever
    // happens, also a power cut, the place holds either the whole old file or the whole new one.
    static std::error_code Replace(std::u16string_view finished, std::u16string_view place);

    // "C:", "D:" and so on; empty where the system has no drives.
    static std::vector<std::u16string> GetDrives();
    // Whether a path is that of a drive on another machine. That may be away, and then any look at it takes seconds.
    static bool IsNetworkDrive(std::u16string_view path);
    // False for a path on a drive without a medium, or one that isn't there.
    static bool VolumeAnswers(std::u16string_view path);

    static std::error_code GetFolder(MSystemFolder kind, std::u16string& path);
    // The folders that the system has made for itself and for the user, such as "Documents". They are not looked at: one
    // may lie on a network drive that is away.
    static std::vector<std::u16string> GetOwnFolders();
    // For tests: redirects the UserData folder to `path`; null restores the real one.
    static void ReplaceUserData(const std::u16string* path);
    static std::error_code GetCurrentFolder(std::u16string& path);

private:
    static std::error_code FindFolder(MSystemFolder kind, std::u16string& path);
};
