#include "gui/lists/MTreeItem.h"

#include "gui/lists/MTreeView.h"

bool MTreeItem::Contains(const MTreeItem* item) const
{
    while (item != nullptr && item != this)
        item = item->parent;
    return item != nullptr;
}

const MOwnedList<MTreeItem>& MTreeItem::GetChildren()
{
    if (!AreChildrenLoaded())
        LoadChildren();
    return children;
}

MTreeItem* MTreeItem::FindChildById(const MString& id)
{
    if (id.IsEmpty())
        return nullptr;
    for (const std::unique_ptr<MTreeItem>& child : GetChildren())
        if (child->GetText().EqualsNoCase(id))
            return child.get();
    return nullptr;
}

void MTreeItem::RemoveChild(const MTreeItem& child)
{
    const auto found = std::ranges::find(children, &child, &std::unique_ptr<MTreeItem>::get);
    if (found == children.end())
        return;
    if (MTreeView* shownIn = FindView())
        shownIn->Forget([&](const MTreeItem* item) { return child.Contains(item); });
    children.Delete(static_cast<int>(found - children.begin()));
}

void MTreeItem::ClearChildren()
{
    if (MTreeView* shownIn = FindView(); shownIn != nullptr && !children.IsEmpty())
        shownIn->Forget([&](const MTreeItem* item) { return item != this && Contains(item); });
    children.Clear();
}
