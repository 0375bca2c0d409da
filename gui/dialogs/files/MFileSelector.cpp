#include "gui/dialogs/files/MFileSelector.h"

#include "core/MGuard.h"
#include "core/files/MFile.h"
#include "core/files/MFilePath.h"
#include "core/text/Translate.h"
#include "gui/controls/MSplitter.h"
#include "gui/controls/WriteControlHelp.h"

MFileSelector::MFileSelector(
    MControl* parent, MString name, const MString& root, MFileTypeFilters filters, const MFileSelectorOptions& wanted)
    : MPanel(parent, std::move(name))
    , limit(ResolveTypedPath(MFilePath::MakeAbsolute(root), {}))
    , filters(std::move(filters))
{
    MGuard("MFileSelector::MFileSelector create root path", [&] { MFile::CreatePath(limit); });
    MSplitter* splitter = wanted.withTree ? &AddClient<MSplitter>("splitter") : nullptr;
    MControl& holder = splitter != nullptr ? *splitter : *static_cast<MControl*>(this);
    AddTree(holder, wanted);
    AddList(holder, wanted);
    if (splitter != nullptr) {
        splitter->SetGridSize(2, 1);
        splitter->SetCell(0, 0, tree);
        splitter->SetCell(1, 0, list);
    } else {
        tree->SetVisible(false);
        SetClientControl(list);
    }
    Refresh();
}

void MFileSelector::AddTree(MControl& holder, const MFileSelectorOptions& wanted)
{
    tree = &holder.Add<MDirectoryTreeControl>(
        "DirectoryTree", limit, MDirectoryTreeControl::Shows{ .icons = wanted.treeIcons });
    tree->treeOptions.minimalVisibleRows = 4;
    tree->onSelectionChange.Connect(this, &MFileSelector::OnTreeChanged);
    if (wanted.captions)
        tree->SetCaption(Translate("Directory tree"));
    if (wanted.treeButtons)
        tree->AddActionButtons();
}

void MFileSelector::AddList(MControl& holder, const MFileSelectorOptions& wanted)
{
    using Icons = MFileSelectorOptions::ListIcons;
    const bool icons = wanted.listIcons == Icons::Always
        || (wanted.listIcons == Icons::UnlessOneExtension && filters.GetOnlyExtension().IsEmpty());
    list = &holder.Add<MFileListBox>("FileList", MFileListBox::Shows{ .icons = icons });
    list->listOptions.minimalVisibleRows = 4;
    list->onClick.Connect(this, &MFileSelector::OnListClick);
    list->onDoubleClick.Connect(this, &MFileSelector::OnListDoubleClick);
    onNotify.ConnectEvent(list->onSelectionChange);
    if (wanted.captions)
        list->SetCaption(Translate("Available files"));
    if (wanted.listButtons)
        list->AddActionButtons();
}

void MFileSelector::Refresh(const MString& nameToSelect)
{
    const MString folder = GetCurrentFolder();
    const bool answers = MFile::IsDirectory(folder);
    list->ListDirectory(answers ? folder : MString(), filters);
    list->SetVisible(answers);
    SelectByName(nameToSelect);
}

void MFileSelector::SetPath(const MString& pathFromRoot, const MString& nameToSelect)
{
    tree->SelectPath(pathFromRoot);
    Refresh(nameToSelect);
}

bool MFileSelector::GoToFolder(const MString& typedPath)
{
    const MString path = ResolveTypedPath(typedPath, GetRootPath());
    const bool isFullPath = path.IsEmpty() || !GetVolumeRoot(path).IsEmpty();
    if (!isFullPath || !GetPathBelow(path, limit) || !MFile::IsDirectory(path))
        return false;

    const auto select = [&] {
        const std::optional<MString> below = GetPathBelow(path, GetRootPath());
        if (!below || tree->FindItemByPath(*below, MDirectoryTreeControl::Match::Whole) == nullptr)
            return false;
        SetPath(*below);
        return true;
    };
    if (select())
        return true;
    tree->SetRootPath(GetRootPath()); // it may have read its folders before this one was made
    if (select())
        return true;
    // It shows another drive or share.
    const MString volume = GetVolumeRoot(path);
    tree->SetRootPath(GetPathBelow(volume, limit) ? volume : limit);
    if (!select()) {
        tree->SetRootPath(path); // its parent doesn't list it
        select();
    }
    return true;
}

void MFileSelector::SetFilters(MFileTypeFilters newFilters)
{
    filters = std::move(newFilters);
    Refresh(GetSelectedFileName());
}

void MFileSelector::OnTreeChanged(const MOnNotifyParams&)
{
    if (GetCurrentFolder() != list->GetDirectory() || !list->IsVisible())
        Refresh();
    onDirectoryChange.Post({ .sender = this });
    PostNotify();
}

bool MFileSelector::IsOnRow(const MOnClickParams& click) const
{
    return list->GetItemRectangle(list->GetCurrent()).Contains(list->FromWindow(click.position));
}

void MFileSelector::OnListClick(const MOnClickParams& click)
{
    if (IsOnRow(click))
        onFileClick.Post({ .sender = this });
}

void MFileSelector::OnListDoubleClick(const MOnClickParams& click)
{
    if (IsOnRow(click))
        onFileActivate.Post({ .sender = this });
}

void MFileSelector::WriteHelp(MXMLElement& help) const
{
    MPanel::WriteHelp(help);
    WriteControlHelp(help, "File selector",
        "File selector contains a directory tree you use to move across the file system. In many cases the range is "
        "limited to a subtree to maintain better organisation. Next to the tree you can see list of files present in "
        "selected directory. There is a splitter between both of them you can use to change size of both of the "
        "lists.");
}

// The list can find its file only once it shows the tree's folder.
void MFileSelector::LoadState(const MXMLElement& element)
{
    const auto loadWithout = [&](MControl& left) {
        left.options.enableSaveState = false;
        MPanel::LoadState(element);
        left.options.enableSaveState = true;
    };
    loadWithout(*list);
    Refresh();
    loadWithout(*tree);
}
