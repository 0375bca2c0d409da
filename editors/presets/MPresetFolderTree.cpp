#include "editors/presets/MPresetFolderTree.h"

#include "core/text/Translate.h"

namespace {

void CollectClosedFolders(MPresetFolderItem& item, std::vector<MPresetFolder>& closed)
{
    if (!item.IsOpen() && !item.IsEmpty())
        closed.push_back(item.folder);
    for (const std::unique_ptr<MTreeItem>& child : item.GetChildren())
        CollectClosedFolders(static_cast<MPresetFolderItem&>(*child), closed);
}

} // namespace

MPresetFolderItem::MPresetFolderItem(MPresetFolder folder)
    : folder(std::move(folder))
{
    for (const MPresetFolder& inner : this->folder.GetFolders())
        AddChild(std::make_unique<MPresetFolderItem>(inner));
}

MContentData MPresetFolderItem::GetContent(bool) const
{
    if (GetParent())
        return MContentData::FromItemText(folder.GetName());
    MContentData content = MContentData::FromItemText(Translate("Default"));
    content.font = MStdFont::Italic;
    return content;
}

MPresetFolderItem* MPresetFolderItem::FindById(const MXMLElement* element)
{
    if (&folder.GetElement() == element)
        return this;
    for (const std::unique_ptr<MTreeItem>& child : GetChildren())
        if (MPresetFolderItem* found = static_cast<MPresetFolderItem&>(*child).FindById(element))
            return found;
    return nullptr;
}

MPresetFolderTree::MPresetFolderTree(MControl* parent, MString name, const MPresetFolder& library)
    : MTreeControlT(parent, std::move(name))
{
    options.stateIsView = true;
    SetCurrentItem(&SetRoot(std::make_unique<MPresetFolderItem>(library)));
}

void MPresetFolderTree::ShowLibrary(const MPresetFolder& library)
{
    if (library == GetLibrary())
        return;
    const MPresetFolder selected = GetCurrentFolder();
    const int firstRow = GetFirstVisibleRow();
    std::vector<MPresetFolder> closed;
    CollectClosedFolders(*GetRoot(), closed);

    auto built = std::make_unique<MPresetFolderItem>(library);
    for (const MPresetFolder& folder : closed)
        if (MPresetFolderItem* item = built->FindById(folder.FindIn(library.GetElement())))
            item->SetOpen(false);
    SetRoot(std::move(built));
    SetFirstVisibleRow(firstRow);
    SetCurrentFolder(selected);
    if (selected.FindIn(library.GetElement()))
        SetFirstVisibleRow(firstRow); // the user may have scrolled away from it
}

const MPresetFolder& MPresetFolderTree::GetCurrentFolder() const
{
    return GetCurrentItem() ? GetCurrentItem()->folder : GetLibrary();
}

void MPresetFolderTree::SetCurrentFolder(const MPresetFolder& folder)
{
    MPresetFolderItem* item = GetRoot()->FindById(folder.FindIn(GetLibrary().GetElement()));
    if (!item)
        return SetCurrentFolder(*folder.GetParent()); // the root is always found
    SetCurrentItem(item);
    EnsureItemVisible(item);
}
