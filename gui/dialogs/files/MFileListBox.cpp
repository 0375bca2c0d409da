#include "gui/dialogs/files/MFileListBox.h"

#include "core/files/MDirectoryIterator.h"
#include "core/files/MFile.h"
#include "core/files/MFilePath.h"
#include "core/text/MFormat.h"
#include "core/text/Translate.h"
#include "gui/dialogs/MMessageDialogWindow.h"
#include "gui/dialogs/files/FileNames.h"
#include "gui/dialogs/files/GetFileIcon.h"
#include "gui/style/MStyle.h"
#include "gui/window/layouts/MLayoutSide.h"

namespace {

void SortFileItems(std::vector<std::unique_ptr<MFileListBoxItem>>& items)
{
    std::ranges::sort(items, [](const auto& a, const auto& b) {
        return a->isFolder != b->isFolder ? b->isFolder : MString::CompareNoCase(a->displayText, b->displayText) < 0;
    });
}

} // namespace

MFileListBox::MFileListBox(MControl* parent, MString name)
    : MFileListBox(parent, std::move(name), {})
{
}

MFileListBox::MFileListBox(MControl* parent, MString name, Shows shows)
    : MListBoxT(parent, std::move(name))
    , shows(shows)
{
    if (shows.icons && GetStyle().GetMetric(MLayoutSpace::ListBoxItemHeight) < ScaleY(fileIconSize + 2))
        listOptions.itemHeight = fileIconSize + 2;
}

void MFileListBox::ListDirectory(const MString& path, const MFileTypeFilters& newFilters)
{
    const bool isOtherFolder = path != directory;
    const int oldCurrent = GetCurrent();
    directory = path;
    filters = newFilters;
    ClearItems();

    const bool hidesExtension = !filters.GetOnlyExtension().IsEmpty();
    const int iconSize = ScaleY(fileIconSize);
    std::vector<std::unique_ptr<MFileListBoxItem>> found;
    MDirectoryIterator iterator(directory, { .folders = shows.folders }, filters);
    for (MDirectoryIterator::Entry entry; iterator.Next(entry);) {
        MFileListBoxItem& item = *found.emplace_back(std::make_unique<MFileListBoxItem>());
        item.folder = directory;
        item.fileName = entry.name;
        item.displayText = hidesExtension && !entry.folder ? MFilePath::StripExtension(entry.name) : entry.name;
        item.isFolder = entry.folder;
        item.iconSize = entry.folder || shows.icons ? iconSize : 0;
    }
    SortFileItems(found);
    for (std::unique_ptr<MFileListBoxItem>& item : found)
        AddItem(std::move(item));
    Actualise();
    Repaint();
    SetCurrent(isOtherFolder ? 0 : std::min(oldCurrent, GetItemCount() - 1));
    EnsureVisible(GetCurrent());
    for (const MControlRef& button : { renameButton, deleteButton })
        if (button)
            button->SetEnabled(GetItemCount() > 0);
}

MString MFileListBox::GetSelectedFileName() const
{
    const MFileListBoxItem* item = GetCurrentItem();
    return item != nullptr && !item->isFolder ? item->fileName : MString();
}

MString MFileListBox::GetSelectedPath() const
{
    const MString name = GetSelectedFileName();
    return name.IsEmpty() ? name : JoinPath(directory, name);
}

void MFileListBox::SelectByName(const MString& fileName)
{
    // Names that differ only in their accents are different files.
    int index = 0;
    while (index < GetItemCount() && GetItem(index).fileName != fileName)
        ++index;
    if (!IsValidIndex(index))
        index = FindItemByText(fileName);
    if (index < 0)
        return;
    SetCurrent(index);
    SetAllSelected(false);
    SelectItem(index, true);
}

void MFileListBox::AddActionButtons(MLayout* row, MActionButtons look)
{
    if (row == nullptr) {
        row = &AddLayout<MLayoutBottom>();
        MoveLayoutToFront(*row); // below the scroll bar, too
    }
    renameButton = &AddActionButton(*row, look, "rename", "Rename");
    renameButton->onClick.Connect(this, &MFileListBox::RenameSelected);
    deleteButton = &AddActionButton(*row, look, "delete", "Delete");
    deleteButton->onClick.Connect(this, &MFileListBox::DeleteSelected);
}

void MFileListBox::RenameSelected(const MOnClickParams&)
{
    const MFileListBoxItem* item = GetCurrentItem();
    if (item == nullptr || directory.IsEmpty())
        return;
    const MString folder = directory, oldName = item->fileName;
    const MString hiddenEnding = oldName.Mid(item->displayText.Length());
    const MString prompt = Translate(item->isFolder ? "Rename directory \"{0}\" to" : "Rename file \"{0}\" to");
    const std::optional<MString> name = AskFileName(Format(prompt, item->displayText), item->displayText, *this);
    if (!name)
        return;
    MFile::Rename(JoinPath(folder, oldName), JoinPath(folder, *name + hiddenEnding));
    ListDirectory(directory, filters);
    SelectByName(*name + hiddenEnding);
}

void MFileListBox::DeleteSelected(const MOnClickParams&)
{
    const MFileListBoxItem* item = GetCurrentItem();
    if (item == nullptr || directory.IsEmpty())
        return;
    const MControlRef self = this;
    const MString path = JoinPath(directory, item->fileName);
    const bool isFolder = item->isFolder;
    const MString question
        = Translate(isFolder ? "Are you sure you want to delete directory \"{0}\" and all subdirectories?"
                             : "Are you sure you want to delete file \"{0}\"?");
    if (!MMessageDialogWindow::AskQuestion(Format(question, item->displayText), this) || !self)
        return;
    try {
        if (isFolder)
            MFile::DeleteTree(path);
        else
            MFile::Delete(path);
    } catch (const MException&) {
        ListDirectory(directory, filters); // some of it may have gone
        throw;
    }
    ListDirectory(directory, filters);
}
