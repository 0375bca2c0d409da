#pragma once

#include "core/files/MFileTypeFilter.h"

#include <functional>

// Operations on files and folders by path, and opening files and addresses through the desktop's shell. What fails
// raises with the path and the system's own reason. MFilePath.h has what only works on the text of a path.
class MFile {
public:
    // Well-known folders. The folder tree uses these numbers for the buttons that lead to them.
    enum Folder {
        Data, // application data of the maker's products, for all users
        UserData, // application data of the maker's products, for this user
        User,
        Documents,
        UserDocuments,
        ProgramFiles,
        Components,
        StartMenu,
        UserStartMenu,
        StartMenuPrograms,
        UserStartMenuPrograms,
        Desktop,
        UserDesktop,
        System,
        Fonts,
        Temp
    };
    static MString GetSystemPath(Folder folder);
    static MString GetCurrentDirectory();

    // The empty path stands for the machine with its drives, which is a folder that exists.
    static bool Exists(const MString& path);
    static bool DirectoryExists(const MString& path);
    // Like DirectoryExists, but also checks that the drive has a medium.
    static bool IsDirectory(const MString& path);

    static void CreateDirectory(const MString& path);
    // Creates a folder and all its missing parents.
    static void CreatePath(const MString& path);
    // Deletes write-protected files too.
    static void Delete(const MString& path);
    static void RemoveDirectory(const MString& path);
    // Visits everything in a folder tree, each folder after its contents, and the root last unless it is skipped. Links
    // count as files and are never followed. `visit` may delete what it is given.
    using Visit = std::function<void(const MString& path, bool isFolder)>;
    static void EnumerateDirectory(const MString& path, const Visit& visit, bool skipRoot = false);
    // Deletes a folder recursively, or with keepRoot only its contents. Links are deleted, never followed.
    static void DeleteTree(const MString& path, bool keepRoot = false);
    static void Rename(const MString& from, const MString& to);

    struct Search {
        bool folders = false;
        bool files = true;
        bool recursive = false;
        MFileTypeFilters filters = {};
        MString root = {}; // if set, names are relative to this folder instead of the searched one
        // Asked before a folder is read, with its path; false leaves the folder out.
        std::function<bool(const MString& folder)> enter = {};
    };
    // The sorted names of a folder's entries; those in subfolders come as relative paths ("sub/a.wav"). Given the path
    // of a file, returns that file's name.
    static MStringList FindFiles(const MString& path, const Search& search);

    // Opens a program, document or address with the program that the system has for it. Returns the exit code when it
    // waits for the end, else 0.
    static int Execute(
        const MString& file, const MStringList& arguments = {}, const MString& folder = {}, bool wait = false);
    // An address without a scheme is a web address.
    static void ExecuteWWW(const MString& address);
    static void ExecuteMail(const MString& address, const MString& subject = {});
};
