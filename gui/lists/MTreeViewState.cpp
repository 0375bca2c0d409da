/*
 * Saves and restores which items are checked, open, current and first visible, reads the tree's
 * options and writes its help. The state is a set of nested "item" elements that mirrors the tree,
 * with each item's text as its id; beside them, two paths of such ids lead to the current and the
 * first visible item. LoadState resets the items, applies the nested elements and then follows the
 * paths, passing over stored items that can't be found.
 */
#include "gui/lists/MTreeView.h"

#include "core/text/Translate.h"
#include "gui/controls/WriteControlHelp.h"
#include "gui/window/MDescriptionReader.h"

namespace {

// Goes down only into children that are loaded already, so a reset doesn't make a large tree load
// itself.
void ResetItemStates(MTreeItem& item)
{
    item.SetCheckState(MCheckBoxState::Off);
    item.SetOpen(false);
    if (item.AreChildrenLoaded())
        for (const std::unique_ptr<MTreeItem>& child : item.GetChildren())
            ResetItemStates(*child);
}

// From below the root down to the item.
void AddPathLevels(const MTreeItem& item, MXMLElement& path)
{
    if (item.GetParent() == nullptr)
        return;
    // The parents are added before the item itself, which puts the outermost level first, as
    // FindItemByPath reads it. The root gets no level, since the search begins there.
    AddPathLevels(*item.GetParent(), path);
    if (const MString id = item.GetText(); !id.IsEmpty())
        path.AddSubItem("item").SetAttribute("id", id);
}

} // namespace

bool MTreeView::SaveState(MXMLElement& element) const
{
    element.Clear();
    bool written = MControl::SaveState(element);
    written |= SaveItemPath(current, element, "selected");
    written |= SaveItemPath(GetFirstVisibleItem(), element, "firstvisible");
    if (root != nullptr)
        written |= SaveItemState(*root, element);
    return written;
}

bool MTreeView::SaveItemPath(const MTreeItem* item, MXMLElement& element, const char* key) const
{
    if (item == nullptr)
        return false;
    MXMLElement& path = element.AddSubItem(key);
    AddPathLevels(*item, path);
    // A path to the root has no levels and doesn't count as something written.
    return path.GetSubItemCount() > 0;
}

bool MTreeView::SaveItemState(MTreeItem& item, MXMLElement& element) const
{
    const bool checked = treeOptions.itemChecks && item.IsChecked();
    // A hidden root counts as open whatever its own state, or else nothing below it would be saved
    // as visible branches. An item whose children aren't loaded is stored as closed.
    const bool open = (item.IsOpen() || IsHiddenRoot(&item)) && item.AreChildrenLoaded();
    if (checked)
        element.SetInt64Attribute("check", 1);
    if (open)
        element.SetInt64Attribute("open", 1);
    bool written = checked || open;
    // Of what is inside a closed item, only the checks are worth keeping.
    if (!item.AreChildrenLoaded() || (!open && !treeOptions.itemChecks))
        return written;

    for (const std::unique_ptr<MTreeItem>& child : item.GetChildren()) {
        const MString id = child->GetText();
        // The element is added before it is known whether there is anything to keep, because
        // SaveItemState writes straight into it. If the child has no text or nothing to save, it
        // is removed again.
        MXMLElement& stored = element.AddSubItem("item");
        if (!id.IsEmpty() && SaveItemState(*child, stored)) {
            stored.SetAttribute("id", id);
            written = true;
        } else {
            stored.Remove();
        }
    }
    return written;
}

void MTreeView::LoadState(const MXMLElement& element)
{
    MControl::LoadState(element);
    if (root == nullptr)
        return;
    // The stored state names just the items that were checked or open or contain such items, so
    // the others must be put back to unchecked and closed first.
    ResetItemStates(*root);
    LoadItemState(*root, element);

    current = nullptr;
    // Without a stored path the search returns the root. That is a valid selection if the root is
    // shown; if it is hidden, no item is made current here.
    if (MTreeItem* selected = FindItemByPath(element, "selected"); !IsHiddenRoot(selected))
        SetCurrentItem(selected, MNotify::Yes);
    UpdateRows(FindItemByPath(element, "firstvisible"));
}

void MTreeView::LoadItemState(MTreeItem& item, const MXMLElement& element)
{
    if (treeOptions.itemChecks)
        item.SetCheckState(MListItem::ReadCheckState(element));
    item.SetOpen(MDescriptionReader(element).Get("open", false));
    // The root's element also holds the "selected" and "firstvisible" paths, which the test of the
    // name skips.
    for (const MXMLElement& stored : element)
        if (stored.GetName().EqualsNoCase("item"))
            if (MTreeItem* child = item.FindChildById(stored.GetAttribute("id")))
                LoadItemState(*child, stored);
}

// Follows a stored path as far as its items still exist.
MTreeItem* MTreeView::FindItemByPath(const MXMLElement& element, const char* key) const
{
    MTreeItem* item = root.get();
    const MXMLElement* path = element.FindSubItem(key);
    if (path == nullptr)
        return item;
    for (const MXMLElement& level : *path) {
        MTreeItem* child = item->FindChildById(level.GetAttribute("id"));
        // A path A, B, C of which C is gone leads to B, the nearest item that is left.
        if (child == nullptr)
            break;
        item = child;
    }
    return item;
}

void MTreeView::LoadFromXml(const MXMLElement& element)
{
    MControl::LoadFromXml(element);
    const MDescriptionReader reader(element);
    reader.Read("showroot", treeOptions.showRoot);
    reader.Read("itemchecks", treeOptions.itemChecks);
    // The option stays unset unless a height was read, and GetItemHeight then takes the style's.
    if (int height; reader.ReadPixels("itemheight", height))
        treeOptions.itemHeight = height;
    reader.ReadCount("minvisiblerows", treeOptions.minimalVisibleRows);
}

void MTreeView::WriteHelp(MXMLElement& help) const
{
    MControl::WriteHelp(help);
    help.SetAttribute("controlname", Translate("Tree-control"));
    AddHelpHint(help, clickHint);
    AddHelpHint(help,
        "<control>Mouse-wheel</control>, <control>up</control> and <control>down</control> arrow keys, "
        "<control>page-up</control> and <control>page-down</control> move the selection.");
    // The keys named in these hints are handled in OnKey, so a change there needs one here.
    AddHelpHint(help, "<control>Enter</control> opens/closes selected item.");
    AddHelpHint(help, "<control>Space</control> checks or unchecks selected item.");
    AddHelpHint(
        help, "<control>Home</control> key selects the topmost item, <control>End</control> selects the last one.");
}
