/*
 * Shows a row of titles and opens the menus that hang from them. Two values steer it: current, the
 * highlighted title, and isInMenuMode, which says whether its menu should be open. Mouse, keys and
 * ended menus change these, and UpdateOpenMenu then brings openMenu into line. A choice comes back
 * as a PopupClosed event and goes out through onMenu. Painting, hit tests and menu positions rely
 * on widths, which MeasureItems fills when the client rectangle is updated.
 */
#include "gui/lists/MMenuBar.h"

#include "gui/draw/MClipScope.h"
#include "gui/style/MDrawerUsingStyle.h"
#include "gui/style/MStyle.h"
#include "gui/window/MTopLevel.h"
#include "io/xml/MXMLElement.h"

MMenuBar::MMenuBar(MControl* parent, MString name)
    : MControl(parent, std::move(name))
{
    options.stateLook = true;
    options.mouseWhenInactive = true; // while one of its menus is the active window
    layout.ratio.y = 0;
    SetControlType(MControlType::MenuBar);
    ApplyStyleDefaultSize();
}

MMenuBar::Item& MMenuBar::AddItem(MContentData content, MMenu* menu)
{
    content.alignment = MAlignment::Center;
    widths.resize(items.size() + 1);
    // Items are held by pointer, so the returned reference stays valid when more are added and the
    // container grows.
    Item& item = *items.emplace_back(std::unique_ptr<Item>(new Item{ .content = std::move(content), .menu = menu }));
    Repaint();
    return item;
}

MMenu& MMenuBar::AddMenu(MContentData content)
{
    MMenu& menu = AddOwnedObject(std::make_unique<MMenu>());
    AddItem(std::move(content), &menu);
    return menu;
}

void MMenuBar::LoadFromXml(const MXMLElement& element)
{
    MControl::LoadFromXml(element);
    for (const MXMLElement& child : element) {
        if (!child.GetName().EqualsNoCase("item"))
            continue;
        MContentData content;
        content.LoadFromXml(child);
        if (child.HasSubItem("item"))
            AddMenu(std::move(content)).LoadFromXml(child);
        else
            AddItem(std::move(content));
    }
}

// ---- Places and painting

// Returns the size of all cells together.
MSize MMenuBar::MeasureItems(int barHeight)
{
    const MStyle& style = GetStyle();
    const int ends = style.GetMetric(MLayoutSpace::MenuBarLeftSize) + style.GetMetric(MLayoutSpace::MenuBarRightSize);
    const MDrawerUsingStyle drawer = CreateDrawer();
    MSize whole;
    for (int index = 0; index < GetItemCount(); ++index) {
        const MContentData& content = items[index]->content;
        MSize needed = content.Measure(drawer);
        if (needed.height < barHeight && content.CanWrap())
            needed.width = std::max(needed.width, content.LayoutParts(drawer, barHeight));
        widths[index] = needed.width + ends;
        // Neighbours share the overlap: widths of 50, 60 and 40 with an overlap of 5 make 140, and
        // GetItemRect starts the third at 45 + 55 = 100.
        whole.width += widths[index] - (index > 0 ? style.GetMetric(MLayoutSpace::MenuBarOverlapSize) : 0);
        whole.height = std::max(whole.height, needed.height);
    }
    return whole;
}

MSize MMenuBar::GetContentSize()
{
    return MeasureItems(GetClientRect().height);
}

void MMenuBar::UpdateClientRectangle()
{
    MControl::UpdateClientRectangle();
    // The base call sets the client height that measuring depends on, so it has to come first.
    MeasureItems(GetClientRect().height);
}

MRect MMenuBar::GetItemRect(int index) const
{
    MRect cell = GetClientRect();
    if (!IsValidIndex(index))
        return cell;
    const int overlap = GetStyle().GetMetric(MLayoutSpace::MenuBarOverlapSize);
    for (int before = 0; before < index; ++before)
        cell.left += widths[before] - overlap;
    cell.width = widths[index];
    return cell;
}

int MMenuBar::ItemAt(MPoint point) const
{
    for (int index = 0; index < GetItemCount(); ++index)
        if (GetItemRect(index).Contains(point))
            return index;
    return -1;
}

void MMenuBar::Paint(MDrawer& drawer)
{
    // The current one lies on top of its neighbours.
    for (int index = 0; index < GetItemCount(); ++index)
        if (index != current)
            PaintItem(drawer, index);
    if (IsValidIndex(current))
        PaintItem(drawer, current);
}

void MMenuBar::PaintItem(MDrawer& drawer, int index)
{
    const int height = GetSize().height;
    const MRect cell = { GetItemRect(index).left, 0, widths[index], height };
    const MClipScope clip(drawer, cell.Intersected({ GetClientRect().left, 0, GetClientRect().width, height }));
    if (clip.IsEmpty())
        return;
    const Item& item = *items[index];
    const MDrawState barState = drawer.GetState();
    MDrawState state = barState;
    // A title counts as enabled only if the bar is too. The bar's state is put back at the end
    // because the next title starts from it.
    state.enabled &= item.enabled;
    drawer.SetState(state);

    const MStyle& style = GetStyle();
    style.DrawMenuBarItem(drawer, cell, { .enabled = item.enabled, .selected = index == current });
    item.content.Paint(drawer,
        MRect::FromEdges(cell.left + style.GetMetric(MLayoutSpace::MenuBarLeftSize), 0,
            cell.Right() - style.GetMetric(MLayoutSpace::MenuBarRightSize), cell.Bottom()));
    drawer.SetState(barState);
}

// ---- Input

MStdCursor MMenuBar::GetCursor(MPoint point) const
{
    const int index = ItemAt(point);
    return index >= 0 && items[index]->enabled ? MStdCursor::Link : MControl::GetCursor(point);
}

bool MMenuBar::OnEvent(const MSystemEvent& event)
{
    switch (event.type) {
    case MSystemEvent::LeftDown:
        ClickItem(HitTest(event));
        return true;
    case MSystemEvent::MouseMove:
        // Windows repeats the last move whenever a window appears, which would undo what the keys have just done.
        if (std::exchange(lastPointer, event.position) != event.position)
            SetCurrentItem(HitTest(event));
        return true;
    case MSystemEvent::MouseLeave:
        // In menu mode the pointer may leave for the open menu, which has to stay. Otherwise the
        // position is forgotten, so that coming back to the same point counts as a move.
        if (!isInMenuMode) {
            lastPointer.reset();
            SetCurrentItem(IsFocusedControl() ? current : -1);
        }
        break;
    case MSystemEvent::KeyDown:
    case MSystemEvent::KeyUp:
        if (OnBarKey(event))
            return true;
        [[fallthrough]];
    case MSystemEvent::FocusGained:
        // Focus and the keys that OnBarKey leaves alone need a title to act on, so the first
        // becomes current if none is.
        if (current < 0)
            SetCurrentItem(0);
        break;
    case MSystemEvent::FocusLost:
    case MSystemEvent::Hidden:
        LeaveMenuMode(-1);
        return false;
    case MSystemEvent::PopupClosed:
        OnMenuEnded(static_cast<MMenu&>(*event.other), event.popupResult);
        return true;
    default:
        break;
    }
    return MControl::OnEvent(event);
}

// Above and below a title counts as on it.
int MMenuBar::HitTest(const MSystemEvent& event) const
{
    return ItemAt({ FromWindow(event.position).x, GetClientRect().Center().y });
}

void MMenuBar::ClickItem(int index)
{
    // An enabled title without a menu acts as a button. Any other click toggles the mode: a second
    // one on an open title closes its menu, and one beside the titles has index -1, which leaves
    // none open.
    if (Item* item = IsValidIndex(index) ? items[index].get() : nullptr;
        item != nullptr && item->enabled && !item->menu) {
        item->onChoose.Post({ .sender = this });
        onMenu.Post({ .sender = this, .title = item });
        LeaveMenuMode(-1);
    } else {
        isInMenuMode = !isInMenuMode;
        SetCurrentItem(index);
    }
}

bool MMenuBar::OnBarKey(const MSystemEvent& event)
{
    // On a title without a menu, Escape would otherwise close the whole window.
    if (event.type == MSystemEvent::KeyDown && event.key == MKey::Escape && isInMenuMode) {
        LeaveMenuMode(current);
        return true;
    }
    if (event.key != MKey::Enter && event.key != MKey::Left && event.key != MKey::Right)
        return false;
    // The release of a key handled here is swallowed too, so that the base class doesn't act on
    // it.
    if (event.type == MSystemEvent::KeyUp)
        return true;
    if (event.key == MKey::Enter) {
        isInMenuMode = true;
        UpdateOpenMenu();
    } else {
        const int step = event.key == MKey::Left ? -1 : 1;
        // Stops at both ends. From no title, -1, Right gives 0, and in an empty bar the outer max
        // gives 0 instead of -1.
        SetCurrentItem(std::max(std::min(current + step, GetItemCount() - 1), 0));
    }
    return true;
}

void MMenuBar::OnMenuEnded(MMenu& menu, MModalValue result)
{
    if (result == MModalValue::Cancel)
        return LeaveMenuMode(current);
    // Both the title and the choice are read before LeaveMenuMode, which sets current to -1.
    onMenu.Post({ .sender = this, .title = &GetItem(current), .menu = &menu, .item = menu.GetChosenItem() });
    LeaveMenuMode(-1);
}

void MMenuBar::LeaveMenuMode(int newCurrent)
{
    // Cleared first, or SetCurrentItem would open the menu of the new title.
    isInMenuMode = false;
    SetCurrentItem(newCurrent);
}

void MMenuBar::SetCurrentItem(int index)
{
    if (std::exchange(current, index) != index) {
        Invalidate();
        PostNotify();
    }
    // Runs for an unchanged index too, because ClickItem and LeaveMenuMode may have changed just
    // the mode.
    UpdateOpenMenu();
}

// Closing a menu runs handlers, which may destroy the bar or the next menu.
void MMenuBar::UpdateOpenMenu()
{
    const bool hasMenu = isInMenuMode && IsValidIndex(current) && items[current]->enabled;
    const MControlRef self = this, wanted = hasMenu ? items[current]->menu : MControlRef();
    if (wanted == openMenu)
        return;
    // openMenu gets its new value before Close, so that a nested call from a handler finds it
    // already in line and doesn't close the menu twice.
    if (const MControlRef closed = std::exchange(openMenu, wanted))
        closed->Close(MModalValue::Cancel);
    // self comes first because openMenu is a member of a bar that may be gone. The last comparison
    // fails if a handler has meanwhile asked for another menu or for none.
    if (self && wanted && wanted == openMenu)
        static_cast<MMenu*>(wanted.Get())
            ->ShowForChainOwner(*this, GetScreenOrigin() + MPoint{ GetItemRect(current).left, GetSize().height });
}
