#include "gui/lists/MListControl.h"

MListControl::MListControl(MControl* parent, MString name)
    : MRowsControl(parent, std::move(name), MControlType::ListBox)
{
}

// Destroying an item with an open submenu activates this window, so delete the items while the list is still intact.
MListControl::~MListControl()
{
    rows.Arrange({}, 0);
    items.Clear();
}

int MListControl::FindItem(const MListItem* item) const
{
    const auto found = std::ranges::find(items, item, &std::unique_ptr<MListItem>::get);
    return found != items.end() ? static_cast<int>(found - items.begin()) : -1;
}

int MListControl::FindItemByText(const MString& text) const
{
    for (int index = 0; index < GetItemCount() && !text.IsEmpty(); ++index)
        if (GetItem(index).GetText().EqualsNoCase(text))
            return index;
    return -1;
}

// Unlike Actualise this keeps the heights and repaints only what changes, or filling a list would measure and
// invalidate its first page again and again.
void MListControl::AppendItem(std::unique_ptr<MListItem> item)
{
    const int oldCurrent = current;
    items.Add(std::move(item));
    SettleCurrent();
    ArrangeRows(GetRowsSetup());
    if (current != oldCurrent)
        Invalidate();
    else
        RepaintItem(GetItemCount() - 1);
}

void MListControl::RemoveItem(int index)
{
    if (!IsValidIndex(index))
        return;
    const std::unique_ptr<MListItem> removed = items.Take(index);
    onItemCheck.DropQueued([&](const auto& params) { return params.item == removed.get(); });
    MListControl::Actualise();
}

void MListControl::ClearItems()
{
    const MOwnedList<MListItem> removed = std::exchange(items, {});
    onItemCheck.ClearQueue();
    MListControl::Actualise();
}

void MListControl::SettleCurrent()
{
    while (listOptions.enabledItemsOnly && IsValidIndex(current) && !GetItem(current).enabled)
        ++current;
    current = std::max(std::min(current, GetItemCount() - 1), listOptions.needsCurrent ? 0 : -1);
    if (listOptions.multiSelect && IsValidIndex(current) && !GetItem(current).selected && GetFirstSelected() < 0)
        SelectItem(current, true);
}

void MListControl::SetCurrent(int index, MNotify notify)
{
    if (!IsValidIndex(index) || index == current)
        return;
    ChangeCurrent(index);
    anchor = index;
    PostSelectionChange(notify);
}

void MListControl::ChangeCurrent(int index)
{
    for (const int changed : { std::exchange(current, index), index }) {
        RepaintItem(changed);
        rows.ForgetHeight(changed);
    }
    if (rows.HasOwnHeights())
        UpdateRows();
    ScrollToCurrent();
}

int MListControl::GetFirstSelected() const
{
    for (int index = 0; index < GetItemCount(); ++index)
        if (GetItem(index).selected)
            return index;
    return -1;
}

void MListControl::SelectItem(int index, bool selected, MNotify notify)
{
    if (!listOptions.multiSelect || !IsValidIndex(index) || GetItem(index).selected == selected)
        return;
    GetItem(index).selected = selected;
    RepaintItem(index);
    PostSelectionChange(notify);
}

void MListControl::SetAllSelected(bool selected, MNotify notify)
{
    if (!listOptions.multiSelect)
        return;
    for (const std::unique_ptr<MListItem>& item : items)
        item->selected = selected;
    Invalidate();
    PostSelectionChange(notify);
}

void MListControl::SetItemCheck(int index, MCheckBoxState state, MNotify notify)
{
    if (!IsValidIndex(index) || GetItem(index).GetCheckState() == state)
        return;
    GetItem(index).SetCheckState(state);
    RepaintItem(index);
    if (notify == MNotify::Yes)
        onItemCheck.Post({ .sender = this, .item = &GetItem(index) });
}

void MListControl::SetSelectedItemsCheck(MCheckBoxState state, MNotify notify)
{
    for (int index = 0; index < GetItemCount() && listOptions.multiSelect; ++index)
        if (GetItem(index).selected && GetItem(index).enabled)
            SetItemCheck(index, state, notify);
}

void MListControl::ToggleItemCheck(int index, MNotify notify)
{
    if (!IsValidIndex(index))
        return;
    const MListItem& item = GetItem(index);
    if (listOptions.multiSelect && item.selected)
        SetSelectedItemsCheck(item.GetToggledCheckState(), notify);
    else if (item.enabled)
        SetItemCheck(index, item.GetToggledCheckState(), notify);
}
