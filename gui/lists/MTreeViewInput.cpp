/*
 * Turns mouse and keyboard events into changes of the current item, of check marks and of open
 * branches. OnEvent hands presses inside the client area to OnPress and keys to OnKey; what they
 * don't take, and everything while there is no root, goes on to MRowsControl. The wheel and the
 * movement keys meet in MoveCurrent, which also brings the new row into view.
 */
#include "gui/lists/MTreeView.h"

bool MTreeView::OnEvent(const MSystemEvent& event)
{
    if (root == nullptr)
        return MRowsControl::OnEvent(event);

    switch (event.type) {
    case MSystemEvent::LeftDown:
    case MSystemEvent::LeftDoubleClick:
        if (!GetClientRect().Contains(FromWindow(event.position)))
            break;
        OnPress(event);
        return true;
    case MSystemEvent::MouseWheel:
        // A wheel event that ScrollByWheel declines moves the current item instead, by one row at
        // most however many steps it reports.
        if (!ScrollByWheel(event))
            MoveCurrent(std::clamp(-event.GetWheelSteps(), -1, 1));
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

void MTreeView::OnPress(const MSystemEvent& event)
{
    // Opening or closing a branch may scroll, and then the second press of a double click would hit another item.
    if (std::exchange(hasPressScrolled, false) && event.IsDoubleClick())
        return;
    const int firstBefore = GetFirstVisibleRow();
    const MPoint point = FromWindow(event.position);
    // Both boxes are tried first, because GetItemAtY goes by height alone and would find the item
    // there too.
    if (MTreeItem* checked = HitCheckBox(point)) {
        ToggleCheck(*checked);
    } else if (MTreeItem* expanded = HitExpandBox(point)) {
        ToggleOpen(*expanded);
    } else if (MTreeItem* item = GetItemAtY(point.y)) {
        SetCurrentItem(item, MNotify::Yes);
        if (event.IsDoubleClick())
            ToggleOpen(*item);
    }
    hasPressScrolled = GetFirstVisibleRow() != firstBefore;
}

bool MTreeView::OnKey(const MSystemEvent& event)
{
    const MKey key = event.key;
    const int page = rows.GetFullyVisibleCount();
    // Home and End ask for too many rows and rely on the clamp in MoveCurrent: with 10 items, Home
    // at row 7 asks for row -3 and gets 0.
    const std::pair<MKey, int> moves[] = { { MKey::Up, -1 }, { MKey::Down, 1 }, { MKey::PageUp, -page },
        { MKey::PageDown, page }, { MKey::Home, -CountItems() }, { MKey::End, CountItems() } };
    const auto move = std::ranges::find(moves, key, &std::pair<MKey, int>::first);
    if (move == std::end(moves) && key != MKey::Enter && key != MKey::Space)
        return false;
    // The release of a handled key is swallowed too, without effect.
    if (event.type == MSystemEvent::KeyUp || current == nullptr)
        return true;

    if (move != std::end(moves)) {
        const MTreeItem* before = current;
        MoveCurrent(move->second);
        if (current == before && (key == MKey::PageUp || key == MKey::PageDown))
            PostSelectionChange(); // paging always notifies
    } else if (key == MKey::Space && ShowsCheckBox(*current)) {
        ToggleCheck(*current);
    } else {
        // Enter comes here, and so does Space on an item without a check box.
        ToggleOpen(*current);
    }
    return true;
}

// Moves the current item by a number of rows, stopping at the ends.
void MTreeView::MoveCurrent(int delta)
{
    // std::clamp needs an upper limit that isn't below the lower one, and without items it would
    // be -1.
    if (CountItems() == 0)
        return;
    const int row = std::clamp(GetItemRow(current) + delta, 0, CountItems() - 1);
    SetCurrentItem(&GetItem(row), MNotify::Yes);
    EnsureVisible(row);
}

MStdCursor MTreeView::GetCursor(MPoint point) const
{
    return HitCheckBox(point) != nullptr || HitExpandBox(point) != nullptr ? MStdCursor::Link
                                                                           : MControl::GetCursor(point);
}
