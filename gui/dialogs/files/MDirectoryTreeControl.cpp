#include "gui/dialogs/files/MDirectoryTreeControl.h"

#include "core/files/MFile.h"
#include "core/files/MFilePath.h"
#include "core/text/MFormat.h"
#include "core/text/Translate.h"
#include "gui/dialogs/MMessageDialogWindow.h"
#include "gui/dialogs/files/FileNames.h"
#include "gui/dialogs/files/GetFileIcon.h"
#include "gui/lists/MMenu.h"
#include "gui/style/MStyle.h"
#include "gui/text/Markup.h"
#include "gui/window/MWaitCursor.h"
#include "gui/window/layouts/MLayoutSide.h"
#include "platform/os/MFileSystem.h"

#include <algorithm>

namespace {

constexpr int allDrives = -1; // in place of an MFile::Folder

MString GetRealPath(const MString& path)
{
    return MString(MFileSystem::GetRealPath(path.ToU16()));
}

// The system's and the user's own folders, which all programs look for under their names, also with their links
// resolved. What lies on a network isn't looked at, since it may be away.
MStringList FindOwnFolders()
{
    MStringList folders;
    for (const std::u16string& own : MFileSystem::GetOwnFolders()) {
        const MString folder(own), volume = GetVolumeRoot(folder);
        folders.Add(folder);
        if (volume.Mid(0, 2) != "//" && !MFileSystem::IsNetworkDrive(volume.ToU16()))
            folders.Add(GetRealPath(folder));
    }
    return folders;
}

} // namespace

MDirectoryTreeControl::MDirectoryTreeControl(MControl* parent, MString name)
    : MDirectoryTreeControl(parent, std::move(name), {}, {})
{
}

MDirectoryTreeControl::MDirectoryTreeControl(MControl* parent, MString name, const MString& rootPath, Shows shows)
    : MTreeControlT(parent, std::move(name))
    , shows(shows)
{
    if (shows.icons && GetStyle().GetMetric(MLayoutSpace::TreeItemHeight) < ScaleY(fileIconSize + 2))
        treeOptions.itemHeight = fileIconSize + 2;
    onSelectionChange.Connect(this, &MDirectoryTreeControl::OnSelectionChange);
    onItemOpen.Connect(this, &MDirectoryTreeControl::OnItemOpen);
    SetRootPath(rootPath);
}

MDirectoryTreeControl::~MDirectoryTreeControl() = default;

void MDirectoryTreeControl::SetRootPath(const MString& path, MNotify notify)
{
    auto item = std::make_unique<MDirectoryTreeDynamic>(
        path, MDirectoryTreeDynamic::Options{ shows.files, shows.icons ? ScaleY(fileIconSize) : 0 });
    item->SetOpen(true);
    SetCurrentItem(&SetRoot(std::move(item)));
    EnableButtons();
    PostSelectionChange(notify);
}

MString MDirectoryTreeControl::GetCurrentPath() const
{
    return GetCurrentItem() != nullptr ? GetCurrentItem()->GetPath() : MString();
}

MDirectoryTreeDynamic* MDirectoryTreeControl::FindItemByPath(const MString& path, Match match) const
{
    MStringList names;
    if (!path.IsEmpty())
        path.Split(u'/', names);
    MDirectoryTreeDynamic* item = GetRoot();
    for (const MString& name : names) {
        MDirectoryTreeDynamic* child = item->FindChild(name);
        if (child == nullptr)
            return match == Match::Closest ? item : nullptr;
        item = child;
    }
    return item;
}

void MDirectoryTreeControl::SelectPath(const MString& path, MNotify notify)
{
    MDirectoryTreeDynamic* item = FindItemByPath(path, Match::Closest);
    SetCurrentItem(item, notify);
    EnsureItemVisible(item);
    EnableButtons();
}

// Closing a folder makes it the current one when that was inside it.
void MDirectoryTreeControl::OnItemOpen(const MOnItemParams<MTreeItem*>& params)
{
    if (!params.item->IsOpen() && params.item == GetCurrentItem())
        PostSelectionChange();
}

// ---- Commands. The tree may be destroyed while they ask the user, so they keep paths, not items.

void MDirectoryTreeControl::AddActionButtons(MLayout* row, MActionButtons look)
{
    using Handler = void (MDirectoryTreeControl::*)(const MOnClickParams&);
    const auto addLowestRow = [&] {
        MLayout& added = AddLayout<MLayoutBottom>();
        MoveLayoutToFront(added); // below the scroll bar, too
        return &added;
    };
    const auto add = [&](const char* name, const char* text, Handler handler) {
        MButton& button = AddActionButton(*row, look, name, text);
        button.onClick.Connect(this, handler);
        return &button;
    };

    MLayout* const commandRow = row;
    if (GetRootPath().IsEmpty()) {
        row = addLowestRow();
        add("0", "Root", &MDirectoryTreeControl::OnSpecialFolderButton)->tag = allDrives;
        add("1", "Documents", &MDirectoryTreeControl::OnSpecialFolderButton)->tag = MFile::UserDocuments;
        add("2", "Home", &MDirectoryTreeControl::OnSpecialFolderButton)->tag = MFile::User;
        add("3", "Desktop", &MDirectoryTreeControl::OnSpecialFolderButton)->tag = MFile::UserDesktop;
        add("Drives", "Drives", &MDirectoryTreeControl::ShowDriveMenu);
    }
    row = commandRow != nullptr ? commandRow : addLowestRow();
    createButton = add("create", "Create", &MDirectoryTreeControl::CreateFolder);
    renameButton = add("rename", "Rename", &MDirectoryTreeControl::RenameFolder);
    deleteButton = add("delete", "Delete", &MDirectoryTreeControl::DeleteFolder);
    EnableButtons();
}

bool MDirectoryTreeControl::CanCreate() const
{
    return !GetCurrentPath().IsEmpty() && !GetCurrentItem()->IsFile();
}

bool MDirectoryTreeControl::CanChange()
{
    const MString path = GetCurrentPath();
    if (!CanCreate() || GetCurrentItem() == GetRoot() || path == GetVolumeRoot(path))
        return false;
    if (ownFolders.IsEmpty())
        ownFolders = FindOwnFolders();
    const MString realPath = GetRealPath(path);
    // Nor can a folder that holds one of them, whatever path leads there.
    return std::ranges::none_of(
        ownFolders, [&](const MString& own) { return GetPathBelow(own, path) || GetPathBelow(own, realPath); });
}

void MDirectoryTreeControl::EnableButtons()
{
    for (const MControlRef& button : { createButton, renameButton, deleteButton })
        if (button)
            button->SetEnabled(button == createButton ? CanCreate() : CanChange());
}

void MDirectoryTreeControl::Reread(const MString& folder, const MString& childToSelect)
{
    FindItemByPath(folder, Match::Closest)->ForgetChildren();
    Actualise();
    SelectPath(JoinPath(folder, childToSelect));
    PostSelectionChange();
}

void MDirectoryTreeControl::CreateFolder(const MOnClickParams&)
{
    if (!CanCreate())
        return;
    const MString path = GetCurrentPath(), folder = GetCurrentItem()->GetRelativePath();
    if (const std::optional<MString> name = AskFileName(Translate("Enter new directory name"), {}, *this)) {
        MFile::CreatePath(JoinPath(path, *name));
        Reread(folder, *name);
    }
}

void MDirectoryTreeControl::RenameFolder(const MOnClickParams&)
{
    if (!CanChange())
        return;
    const MDirectoryTreeDynamic& above = *GetCurrentItem()->GetParent();
    const MString path = above.GetPath(), folder = above.GetRelativePath(), oldName = GetCurrentItem()->GetText();
    if (const auto name = AskFileName(Format(Translate("Rename directory \"{0}\" to"), oldName), oldName, *this)) {
        MFile::Rename(JoinPath(path, oldName), JoinPath(path, *name));
        Reread(folder, *name);
    }
}

void MDirectoryTreeControl::DeleteFolder(const MOnClickParams&)
{
    if (!CanChange())
        return;
    const MControlRef self = this;
    const MString path = GetCurrentPath(), relativePath = GetCurrentItem()->GetRelativePath();
    const MString question = Translate("Are you sure you want to delete directory \"{0}\" and all subdirectories?");
    if (!MMessageDialogWindow::AskQuestion(Format(question, GetCurrentItem()->GetText()), this) || !self)
        return;
    const MWaitCursor waiting;
    try {
        MFile::DeleteTree(path);
    } catch (const MException&) {
        Reread(relativePath, {}); // show what is left
        throw;
    }

    if (MDirectoryTreeDynamic* item = FindItemByPath(relativePath, Match::Whole)) {
        SetCurrentItem(GetItemAtIndex(GetItemRow(item) - 1));
        item->GetParent()->RemoveChild(*item);
    }
    Actualise();
    PostSelectionChange();
}

void MDirectoryTreeControl::OnSpecialFolderButton(const MOnClickParams& click)
{
    const std::int64_t folder = static_cast<const MControl*>(click.sender)->tag;
    SetRootPath(folder == allDrives ? MString() : MFile::GetSystemPath(MFile::Folder(folder)), MNotify::Yes);
}

void MDirectoryTreeControl::ShowDriveMenu(const MOnClickParams&)
{
    drives.Clear();
    driveMenu = std::make_unique<MMenu>();
    for (const std::u16string& name : MFileSystem::GetDrives()) {
        const MString drive(name);
        driveMenu->AddItem(
            MMenuItem::WithBitmap(EscapeMarkup(drive), GetRowIcon(drive, true, ScaleY(fileIconSize)), drives.Count()));
        drives.Add(drive);
    }
    driveMenu->onClose.Connect(this, &MDirectoryTreeControl::OnDriveMenuItem);
    if (!drives.IsEmpty())
        driveMenu->ShowModeless(this);
}

void MDirectoryTreeControl::OnDriveMenuItem(const MOnNotifyParams&)
{
    if (driveMenu->GetChosenId() >= 0)
        SetRootPath(drives[static_cast<int>(driveMenu->GetChosenId())], MNotify::Yes);
}
