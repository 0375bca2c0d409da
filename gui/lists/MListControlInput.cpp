#include "gui/lists/MListControl.h"

#include "gui/window/MWindows.h"

bool MListControl::OnEvent(const MSystemEvent& event)
{
    if (items.IsEmpty())
        return MRowsControl::OnEvent(event);

    switch (event.type) {
    case MSystemEvent::LeftDown:
        OnPress(event);
        return true;
    case MSystemEvent::LeftUp:
        if (OnRelease(event))
            return true;
        break;
    case MSystemEvent::MouseMove:
        if (listOptions.selectOnMove)
            OnPress(event);
        else if (drag != Drag::None)
            DragTo(HitTestItem(FromWindow(event.position)));
        return true;
    case MSystemEvent::MouseLeave:
        EndDrag();
        break;
    case MSystemEvent::MouseWheel:
        OnWheel(event);
        return true;
    case MSystemEvent::KeyDown:
    case MSystemEvent::KeyUp:
        if (OnKey(event))
            return true;
        break;
    default:
        break;
    }
    return MRowsControl::OnEvent(event);
}

void MListControl::OnPress(const MSystemEvent& event)
{
    const MPoint point = FromWindow(event.position);
    const int index = FindItemAt(point);
    if (index < 0)
        return;
    const bool isButton = event.type == MSystemEvent::LeftDown;
    // A click on a check box starts no drag, which would move the current item here at the slightest movement.
    if (isButton && GetItemCheckRectangle(index).Contains(point))
        return ToggleItemCheck(index, MNotify::Yes);
    if (listOptions.enabledItemsOnly && !GetItem(index).enabled)
        return;
    drag = isButton && listOptions.itemMovable ? Drag::Begun : Drag::None;
    if (isButton && index == current)
        ScrollToCurrent();
    ClickItem(event, index);
}

// Rows stay where they are while the mouse is over them, or the next click would hit a neighbour. So a cut-off row that
// is clicked comes into view once the mouse has left.
void MListControl::ScrollToCurrent()
{
    if (IsPressed(MMouseButton::Left) && !GetItemRectangle(current).IsEmpty())
        SetTimer(MWindows::Get().GetSystem().GetDoubleClickTime());
    else
        EnsureVisible(current);
}

void MListControl::OnTimer()
{
    if (IsPressed(MMouseButton::Left) || IsHovered())
        return;
    StopTimer();
    if (!GetItemRectangle(current).IsEmpty()) // or the user has scrolled on
        EnsureVisible(current);
}

bool MListControl::OnRelease(const MSystemEvent& event)
{
    EndDrag();
    const MPoint point = FromWindow(event.position);
    if (!GetClientRect().Contains(point))
        return false;
    if (FindItemAt(point) == current)
        ClickItem(event, current);
    return true;
}

void MListControl::OnWheel(const MSystemEvent& event)
{
    if (!ScrollByWheel(event) && !listOptions.selectOnMove)
        ClickItem(event, current - event.GetWheelSteps() * rows.GetItemsPerStep());
}

// A key whose press is consumed has its release consumed too.
bool MListControl::OnKey(const MSystemEvent& event)
{
    const bool down = event.type == MSystemEvent::KeyDown;
    if (event.key >= MKey::PageUp && event.key <= MKey::Down) {
        // Without a current row, the keys enter the list at one of its ends.
        const bool entersAtEnd = event.key == MKey::Up || event.key == MKey::End;
        const MKey key = current >= 0 ? event.key : entersAtEnd ? MKey::End : MKey::Home;
        if (down)
            ClickItem(event, SkipDisabled(FindKeyTarget(key), key));
        return true;
    }
    if (event.key == MKey('A') && event.input.control && listOptions.multiSelect) {
        if (down)
            SetAllSelected(true, MNotify::Yes);
        return true;
    }
    const bool togglesCheck = event.key == MKey::Space || (event.key == MKey::Enter && !listOptions.multiSelect);
    if (togglesCheck && IsValidIndex(current) && ShowsCheckBox(current)) {
        if (down)
            ToggleItemCheck(current, MNotify::Yes);
        return true;
    }
    return event.key == MKey::Enter && OnEnterKey(down);
}

bool MListControl::OnEnterKey(bool down)
{
    if (!listOptions.multiSelect)
        return down ? onEnter.Post({ .sender = this }) : onEnter.HasReceiver();
    if (down)
        SelectItem(current, !GetItem(current).selected, MNotify::Yes);
    return true;
}

// The index that a key leads to, which may be outside the list.
int MListControl::FindKeyTarget(MKey key) const
{
    switch (key) {
    case MKey::PageUp:
        return std::max(current - rows.GetVisibleCount(), 0);
    case MKey::PageDown:
        return std::min(current + rows.GetVisibleCount(), GetItemCount() - 1);
    case MKey::Home:
        return 0;
    case MKey::End:
        return GetItemCount() - 1;
    case MKey::Up:
        return current - rows.GetItemsPerStep();
    case MKey::Down:
        return current + rows.GetItemsPerStep();
    default:
        return FindBesideCurrent(key == MKey::Left ? -1 : 1);
    }
}

int MListControl::FindBesideCurrent(int direction) const
{
    const MListRows::Setup& setup = rows.GetSetup();
    if (setup.columnCount == 1)
        return -1;
    if (!rows.HasOwnHeights())
        return current + direction;

    const MRect cell = GetItemRectangle(current);
    const int column = (cell.left - setup.area.left) / setup.columnWidth + direction;
    if (!cell.IsEmpty() && column >= 0 && column < setup.columnCount)
        return HitTestItem({ cell.left + direction * setup.columnWidth, cell.top });
    return rows.GetFirstVisible() + (direction < 0 ? 0 : rows.GetVisibleCount() - 1);
}

// Skips disabled items: arrow keys continue in their direction; from the ends of the list the search leads inwards.
int MListControl::SkipDisabled(int index, MKey key) const
{
    int step = index < current ? -1 : 1;
    if (key == MKey::Home || key == MKey::End)
        step = key == MKey::Home ? 1 : -1;
    else if (key == MKey::Up || key == MKey::Down)
        step *= rows.GetItemsPerStep();
    while (listOptions.enabledItemsOnly && IsValidIndex(index) && !GetItem(index).enabled)
        index += step;
    return index;
}

void MListControl::ClickItem(const MSystemEvent& event, int index)
{
    if (event.type == MSystemEvent::LeftUp || !IsValidIndex(index))
        return;
    if (listOptions.multiSelect)
        ClickInMultipleSelection(event.input, index);
    else
        SetCurrent(index, MNotify::Yes);
}

// A plain click on the current item keeps the selection, so that all of it can be dragged from there.
void MListControl::ClickInMultipleSelection(MInputState input, int index)
{
    if (index != current && !input.control)
        SetAllSelected(false);
    if (input.shift) {
        for (int each = std::min(index, anchor); each <= std::max(index, anchor); ++each)
            SelectItem(each, true);
        ChangeCurrent(index);
    } else {
        if (input.control || index != current)
            SelectItem(index, !GetItem(index).selected);
        SetCurrent(index);
    }
    PostSelectionChange();
}

void MListControl::DragTo(int index)
{
    if (index == current)
        return;
    if (listOptions.multiSelect)
        MoveSelectedItems(index - current);
    else
        items.Move(current, index);
    current = anchor = index;
    rows.ForgetHeights();
    UpdateRows();
    EnsureVisible(index);
    drag = Drag::Moved;
    onItemMove.Post({ .sender = this });
}

// The selected items keep their order, and pile up at the end of the list that they run into. The foremost moves first.
void MListControl::MoveSelectedItems(int delta)
{
    const int back = delta > 0 ? -1 : 1;
    int limit = delta > 0 ? GetItemCount() - 1 : 0;
    for (int from = limit; IsValidIndex(from); from += back) {
        if (!GetItem(from).selected)
            continue;
        const int to = delta > 0 ? std::min(from + delta, limit) : std::max(from + delta, limit);
        items.Move(from, to);
        limit = to + back;
    }
}

void MListControl::EndDrag()
{
    if (std::exchange(drag, Drag::None) == Drag::Moved)
        onItemMoveEnd.Post({ .sender = this });
}

MStdCursor MListControl::GetCursor(MPoint point) const
{
    const int index = FindItemAt(point);
    if (index >= 0 && GetItemCheckRectangle(index).Contains(point))
        return GetItem(index).enabled ? MStdCursor::Link : MStdCursor::No;
    return MControl::GetCursor(point);
}
