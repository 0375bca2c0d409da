#include "gui/dialogs/files/MDirectoryTreeDynamic.h"

#include "core/MGuard.h"
#include "core/files/MDirectoryIterator.h"
#include "core/files/MFile.h"
#include "core/files/MFilePath.h"
#include "core/text/Translate.h"
#include "gui/dialogs/files/GetFileIcon.h"
#include "io/xml/MXMLElement.h"
#include "io/xml/MXMLParser.h"
#include "platform/os/MFileSystem.h"

namespace {

std::optional<MStdFont> ReadFolderFont(const MString& folder)
{
    std::optional<MStdFont> font;
    MGuard("Load directory settings", [&] {
        const MString path = JoinPath(folder, ".dirsettings");
        MXMLElement settings;
        if (MFile::IsDirectory(folder) && MFile::Exists(path) && MXMLParser::ParseFile(settings, path))
            if (const MString* name = settings.FindAttribute("font"))
                font = ParseEnumName<MStdFont>(*name);
    });
    return font;
}

} // namespace

MDirectoryTreeDynamic::MDirectoryTreeDynamic(MString name, Options options, Kind kind)
    : name(std::move(name))
    , options(options)
    , kind(kind)
{
    MTreeItem::SetOpen(false);
}

MString MDirectoryTreeDynamic::GetPath() const
{
    return GetParent() != nullptr ? JoinPath(GetParent()->GetPath(), name) : name;
}

MString MDirectoryTreeDynamic::GetRelativePath() const
{
    return GetParent() != nullptr ? JoinPath(GetParent()->GetRelativePath(), name) : MString();
}

MDirectoryTreeDynamic* MDirectoryTreeDynamic::FindChild(const MString& wanted)
{
    for (const std::unique_ptr<MTreeItem>& child : GetChildren())
        if (child->GetText() == wanted)
            return static_cast<MDirectoryTreeDynamic*>(child.get());
    return static_cast<MDirectoryTreeDynamic*>(FindChildById(wanted));
}

void MDirectoryTreeDynamic::ForgetChildren()
{
    ClearChildren();
    loaded = false;
    hasNoSubfolders.reset();
}

void MDirectoryTreeDynamic::SetOpen(bool newOpen)
{
    MTreeItem::SetOpen(newOpen);
    if (!newOpen)
        ForgetChildren();
}

bool MDirectoryTreeDynamic::IsEmpty() const
{
    if (loaded || IsFile())
        return MTreeItem::IsEmpty();
    if (!hasNoSubfolders)
        hasNoSubfolders = HasNoSubfolders();
    return *hasNoSubfolders;
}

// A drive without a medium may have one by the time that it is opened, and a network drive is only touched then.
bool MDirectoryTreeDynamic::HasNoSubfolders() const
{
    return !MFileSystem::IsNetworkDrive(GetPath().ToU16())
        && MGuard("MDirectoryTreeDynamic::HasNoSubfolders", false, [&] {
               MDirectoryIterator::Entry first;
               return !MDirectoryIterator(GetPath(), { .files = options.withFiles }).Next(first);
           });
}

void MDirectoryTreeDynamic::ScanDirectory()
{
    loaded = true;
    if (IsFile())
        return;
    MStringList folders, files;
    MGuard("MDirectoryTreeDynamic::ScanDirectory", [&] {
        MDirectoryIterator iterator(GetPath(), { .files = options.withFiles });
        for (MDirectoryIterator::Entry entry; iterator.Next(entry);)
            (entry.folder ? folders : files).Add(entry.name);
    });
    folders.Sort();
    files.Sort();
    for (const MString& folder : folders)
        AddChild(std::make_unique<MDirectoryTreeDynamic>(folder, options));
    for (const MString& file : files)
        AddChild(std::make_unique<MDirectoryTreeDynamic>(file, options, Kind::File));
}

MContentData MDirectoryTreeDynamic::GetContent(bool) const
{
    if (content == nullptr)
        content = std::make_unique<MContentData>(MakeItemContent());
    return *content;
}

MContentData MDirectoryTreeDynamic::MakeItemContent() const
{
    MContentData made = MContentData::FromItemText(GetParent() != nullptr ? name : Translate("Root"));
    if (GetParent() == nullptr) {
        made.font = MStdFont::Italic;
    } else if (options.iconSize > 0) {
        const MString path = GetPath();
        made.SetImage(GetRowIcon(path, !IsFile(), options.iconSize));
        if (!MFileSystem::IsNetworkDrive(path.ToU16()))
            made.font = ReadFolderFont(path);
    }
    return made;
}
