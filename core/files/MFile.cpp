#include "core/files/MFile.h"

#include "core/SystemError.h"
#include "core/files/MDirectoryIterator.h"
#include "core/files/MFilePath.h"
#include "core/text/MCharFilter.h"
#include "core/text/PercentEscape.h"
#include "core/text/UTF8.h"
#include "platform/os/MFileSystem.h"
#include "platform/os/MSystemShell.h"

#include <algorithm>

namespace {

constexpr const char* maker = "Corvane";

MSystemFolder GetSystemFolder(MFile::Folder folder)
{
    switch (folder) {
    case MFile::Data:
        return MSystemFolder::CommonData;
    case MFile::UserData:
        return MSystemFolder::UserData;
    case MFile::Documents:
        return MSystemFolder::CommonDocuments;
    case MFile::User:
    case MFile::UserDocuments:
        return MSystemFolder::UserDocuments;
    case MFile::ProgramFiles:
        return MSystemFolder::Programs;
    case MFile::Components:
        return MSystemFolder::CommonPrograms;
    case MFile::StartMenu:
        return MSystemFolder::CommonStartMenu;
    case MFile::UserStartMenu:
        return MSystemFolder::UserStartMenu;
    case MFile::StartMenuPrograms:
        return MSystemFolder::CommonStartMenuPrograms;
    case MFile::UserStartMenuPrograms:
        return MSystemFolder::UserStartMenuPrograms;
    case MFile::Desktop:
        return MSystemFolder::CommonDesktop;
    case MFile::UserDesktop:
        return MSystemFolder::UserDesktop;
    case MFile::System:
        return MSystemFolder::System;
    case MFile::Fonts:
        return MSystemFolder::Fonts;
    case MFile::Temp:
        break;
    }
    return MSystemFolder::Temporary;
}

// `above` holds the real paths of the folders on the way here: a link back to one of them would lead on for ever.
void CollectFiles(const MString& path, const MString& name, const MFile::Search& search,
    std::vector<std::u16string>& above, MStringList& found)
{
    std::u16string realPath = MFileSystem::GetRealPath(path.ToU16());
    if (std::find(above.begin(), above.end(), realPath) != above.end() || (search.enter && !search.enter(path)))
        return;
    above.push_back(std::move(realPath));
    MDirectoryIterator iterator(
        path, { .folders = search.folders || search.recursive, .files = search.files }, search.filters);
    for (MDirectoryIterator::Entry entry; iterator.Next(entry);) {
        const MString entryName = JoinPath(name, entry.name);
        if (!entry.folder || search.folders)
            found.Add(entryName);
        if (entry.folder && search.recursive)
            CollectFiles(JoinPath(path, entry.name), entryName, search, above, found);
    }
    above.pop_back();
}

// Percent-encodes everything but letters, digits and a few marks, as web addresses need it.
MString EncodeForAddress(const MString& text)
{
    return MString::FromCStringCopy(PercentEscape(ToUTF8(text), [](char c) {
        return MCharFilter::AlphaStrictFilter.Accept(static_cast<unsigned char>(c)) || c == '-' || c == '.' || c == '_'
            || c == '~';
    }));
}

} // namespace

MString MFile::GetSystemPath(Folder folder)
{
    std::u16string path;
    if (const std::error_code error = MFileSystem::GetFolder(GetSystemFolder(folder), path)) {
        if (folder == Documents)
            return GetSystemPath(UserDocuments);
        if (folder == Temp)
            return JoinPath(GetSystemPath(System), "temp");
        RaiseSystemError("Could not retrieve system path.", error);
    }
    const MString result = MFilePath::MakeAbsolute(MString(path));
    if (folder == User)
        return ExtractFilePath(result);
    return folder == Data || folder == UserData ? JoinPath(result, maker) : result;
}

MString MFile::GetCurrentDirectory()
{
    std::u16string path;
    if (const std::error_code error = MFileSystem::GetCurrentFolder(path))
        RaiseSystemError("Could not retrieve system path.", error);
    return MString(path);
}

bool MFile::Exists(const MString& path)
{
    return path.IsEmpty() || MFileSystem::GetAttributes(path.ToU16());
}

bool MFile::DirectoryExists(const MString& path)
{
    if (path.IsEmpty() || (path.Length() == 2 && path[1] == u':'))
        return true;
    const auto attributes = MFileSystem::GetAttributes(path.ToU16());
    return attributes && attributes->folder;
}

bool MFile::IsDirectory(const MString& path)
{
    return path.IsEmpty() || (MFileSystem::VolumeAnswers(path.ToU16()) && DirectoryExists(path));
}

void MFile::CreateDirectory(const MString& path)
{
    if (DirectoryExists(path))
        return;
    // Another program may have made it in the meantime.
    if (const std::error_code error = MFileSystem::MakeFolder(path.ToU16()); error && !DirectoryExists(path))
        RaiseSystemError("Could not create path \"{0}\".", error, path);
}

void MFile::CreatePath(const MString& path)
{
    if (DirectoryExists(path))
        return;
    CreatePath(ExtractFilePath(path));
    CreateDirectory(path);
}

void MFile::Delete(const MString& path)
{
    const std::u16string place = path.ToU16();
    // An error here can be ignored: Delete reports what is wrong.
    (void)MFileSystem::ClearAttributes(place);
    if (const std::error_code error = MFileSystem::Delete(place))
        RaiseSystemError("Could not delete file \"{0}\".", error, path);
}

void MFile::RemoveDirectory(const MString& path)
{
    if (const std::error_code error = MFileSystem::RemoveFolder(path.ToU16()))
        RaiseSystemError("Could not remove directory \"{0}\".", error, path);
}

void MFile::EnumerateDirectory(const MString& path, const Visit& visit, bool skipRoot)
{
    const auto attributes = MFileSystem::GetAttributes(path.ToU16());
    if (!attributes || !attributes->folder || attributes->link)
        return visit(path, false);

    // Collect the names first: some systems skip entries when a folder changes while it is read.
    MList<MDirectoryIterator::Entry> entries;
    MDirectoryIterator iterator(path, {});
    for (MDirectoryIterator::Entry entry; iterator.Next(entry);)
        entries.Add(entry);
    for (const MDirectoryIterator::Entry& entry : entries)
        EnumerateDirectory(JoinPath(path, entry.name), visit);
    if (!skipRoot)
        visit(path, true);
}

void MFile::DeleteTree(const MString& path, bool keepRoot)
{
    EnumerateDirectory(
        path, [](const MString& entry, bool isFolder) { isFolder ? RemoveDirectory(entry) : Delete(entry); }, keepRoot);
}

void MFile::Rename(const MString& from, const MString& to)
{
    if (from == to)
        return;
    if (const std::error_code error = MFileSystem::Move(from.ToU16(), to.ToU16()))
        RaiseSystemError("Could not rename file \"{0}\" to \"{1}\".", error, from, to);
}

MStringList MFile::FindFiles(const MString& path, const Search& search)
{
    MStringList found;
    const MString place = MFilePath::MakeAbsolute(path);
    const bool hasRoot = !search.root.IsEmpty();
    const MString name = hasRoot ? MakeRelativePath(place, MFilePath::MakeAbsolute(search.root)) : MString();
    std::vector<std::u16string> above;
    if (DirectoryExists(place))
        CollectFiles(place, name, search, above, found);
    else if (search.files && Exists(place) && search.filters.Accepts(place))
        found.Add(hasRoot ? name : MFilePath::GetFileName(place));
    found.Sort();
    return found;
}

int MFile::Execute(const MString& file, const MStringList& arguments, const MString& folder, bool wait)
{
    std::vector<std::u16string> words;
    for (const MString& argument : arguments)
        words.push_back(argument.ToU16());
    int exitCode = 0;
    const std::error_code error = MSystemShell::Open(file.ToU16(), words, folder.ToU16(), wait ? &exitCode : nullptr);
    if (error)
        RaiseSystemError("Could not execute file \"{0}\".", error, file);
    return exitCode;
}

void MFile::ExecuteWWW(const MString& address)
{
    if (!address.IsEmpty())
        Execute(address.Find(u':') < 0 ? "http://" + address : address);
}

void MFile::ExecuteMail(const MString& address, const MString& subject)
{
    const MString question = subject.IsEmpty() ? MString() : "?subject=" + EncodeForAddress(subject);
    Execute("mailto:" + address + question);
}
