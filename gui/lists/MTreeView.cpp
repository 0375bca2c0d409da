#include "gui/lists/MTreeView.h"

MTreeView::MTreeView(MControl* parent, MString name)
    : MRowsControl(parent, std::move(name), MControlType::TreeControl)
{
}

void MTreeView::ReplaceRoot(std::unique_ptr<MTreeItem> newRoot)
{
    Forget([](const MTreeItem*) { return true; });
    root = std::move(newRoot);
    if (root != nullptr)
        root->view = this;
    // Until the tree has a size, items are still being added, and those that load on demand needn't load yet.
    if (!GetClientRect().IsEmpty())
        Actualise();
}

void MTreeView::Forget(const std::function<bool(const MTreeItem*)>& isGoing)
{
    onItemOpen.DropQueued([&](const auto& params) { return isGoing(params.item); });
    onItemCheck.DropQueued([&](const auto& params) { return isGoing(static_cast<MTreeItem*>(params.item)); });
    if (isGoing(current))
        current = nullptr;

    const MTreeItem* firstVisible = GetFirstVisibleItem();
    shown.Resize(static_cast<int>(std::remove_if(shown.begin(), shown.end(), isGoing) - shown.begin()));
    ArrangeFrom(firstVisible);
}

void MTreeView::UpdateClientRectangle()
{
    const bool isFirstLayout = GetClientRect().IsEmpty();
    MRowsControl::UpdateClientRectangle();
    if (isFirstLayout)
        EnsureItemVisible(current);
}

void MTreeView::Actualise()
{
    UpdateRows(GetFirstVisibleItem());
}

void MTreeView::UpdateRows(const MTreeItem* firstVisible)
{
    shown.Clear();
    rows.Arrange({}, 0); // loading children may fail
    if (root != nullptr)
        ListRows(*root);
    if (current == nullptr || IsHiddenRoot(current))
        current = GetItemAtIndex(0);
    ArrangeFrom(firstVisible);
}

void MTreeView::ListRows(MTreeItem& item)
{
    if (!IsHiddenRoot(&item))
        shown.Add(&item);
    if (item.IsOpen() || IsHiddenRoot(&item))
        for (const std::unique_ptr<MTreeItem>& child : item.GetChildren())
            ListRows(*child);
}

// Lays the rows out from an item on, or from the top if that item has no row any more.
void MTreeView::ArrangeFrom(const MTreeItem* firstVisible)
{
    const MRect& area = GetClientRect();
    ArrangeRows({ .area = area,
                    .itemCount = CountItems(),
                    .rowHeight = GetItemHeight(),
                    .columnWidth = std::max(area.width, 1) },
        GetItemRow(firstVisible));
    Invalidate();
}

MTreeItem* MTreeView::GetItemAtIndex(int row) const
{
    return row >= 0 && row < CountItems() ? shown[row] : nullptr;
}

MTreeItem* MTreeView::GetItemAtY(int y) const
{
    const int row = rows.HitTest({ 0, y });
    return GetItemRectangle(row).Contains(MPoint{ GetClientRect().left, y }) ? shown[row] : nullptr;
}

void MTreeView::SetCurrentItem(MTreeItem* item, MNotify notify)
{
    if (item == current)
        return;
    RepaintItem(GetItemRow(std::exchange(current, item)));
    RepaintItem(GetItemRow(item));
    PostSelectionChange(notify);
}

// Opens the item's ancestors, and returns its row.
int MTreeView::Reveal(MTreeItem& item)
{
    if (const int row = GetItemRow(&item); row >= 0)
        return row;
    for (MTreeItem* above = item.GetParent(); above != nullptr; above = above->GetParent())
        above->SetOpen(true);
    MTreeView::Actualise();
    return GetItemRow(&item);
}

void MTreeView::SetFirstVisibleItem(MTreeItem* item)
{
    if (item != nullptr && !IsHiddenRoot(item))
        SetFirstVisibleRow(Reveal(*item));
}

void MTreeView::EnsureItemVisible(MTreeItem* item)
{
    if (item != nullptr && !IsHiddenRoot(item))
        EnsureVisible(Reveal(*item));
}

void MTreeView::ToggleOpen(MTreeItem& item)
{
    if (item.IsEmpty())
        return;
    const bool opens = !item.IsOpen();
    const bool holdsFirstVisible = item.Contains(GetFirstVisibleItem());
    if (!opens && item.Contains(current))
        SetCurrentItem(&item, MNotify::Yes);
    item.SetOpen(opens);
    Actualise();

    // Scroll as much of the opened branch into view as fits.
    if (opens && !item.GetChildren().IsEmpty())
        EnsureItemVisible(item.GetChildren().Last().get());
    if (opens || holdsFirstVisible)
        EnsureItemVisible(&item);
    onItemOpen.Post({ .sender = this, .item = &item });
}

void MTreeView::ToggleCheck(MTreeItem& item)
{
    if (!item.enabled)
        return;
    item.SetCheckState(item.GetToggledCheckState());
    RepaintItem(GetItemRow(&item));
    onItemCheck.Post({ .sender = this, .item = &item });
}
