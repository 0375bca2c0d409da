#include "gui/lists/MMenu.h"

#include "gui/controls/MScrollBar.h"
#include "gui/window/MTopLevel.h"

// Ending a chain runs handlers that may destroy any of its menus. So whatever may end it comes last in its function.

MMenu* MMenu::GetOpenSubmenu() const
{
    return dynamic_cast<MMenu*>(openSubmenu.Get());
}

MMenu* MMenu::GetParentMenu() const
{
    return dynamic_cast<MMenu*>(parentMenu.Get());
}

MMenu& MMenu::GetRootMenu()
{
    MMenu* parent = GetParentMenu();
    return parent != nullptr ? parent->GetRootMenu() : *this;
}

MMenuItem* MMenu::GetChosenItem() const
{
    const auto* menu = dynamic_cast<const MMenu*>(chosenMenu.Get());
    const int index = menu != nullptr ? menu->FindItem(chosenItem) : -1;
    return index >= 0 ? &menu->GetItem(index) : nullptr;
}

bool MMenu::OnEvent(const MSystemEvent& event)
{
    switch (event.type) {
    case MSystemEvent::KeyDown:
    case MSystemEvent::KeyUp:
        if (OnMenuKey(event))
            return true;
        break;
    case MSystemEvent::MouseMove:
        // Windows repeats the last move whenever a window appears, which would undo what the keys have just done.
        if (std::exchange(lastPointer, event.position) == event.position)
            return true;
        break;
    case MSystemEvent::MouseWheel:
        if (GetScrollBar().IsVisible())
            CloseSubmenu(); // its item moves away
        break;
    case MSystemEvent::Activation:
        if (!event.activated)
            OnDeactivate(event.other);
        else
            OnActivate();
        return true;
    case MSystemEvent::Hidden:
        OnHidden();
        break;
    default:
        break;
    }
    return MListControl::OnEvent(event);
}

bool MMenu::OnMenuKey(const MSystemEvent& event)
{
    const MKey key = event.key;
    if (key != MKey::Enter && key != MKey::Space && key != MKey::Escape && key != MKey::Left && key != MKey::Right)
        return false;
    if (event.type == MSystemEvent::KeyUp)
        return true;

    const MMenuItem* item = GetCurrentItem();
    if (key == MKey::Enter || key == MKey::Space) {
        ActivateMenuItem();
    } else if (key == MKey::Escape) {
        Cancel();
    } else if (key == MKey::Left && GetParentMenu() != nullptr) {
        GetParentMenu()->CloseSubmenu();
    } else if (key == MKey::Right && item != nullptr && item->submenu != nullptr) {
        OpenCurrentSubmenu();
        if (MMenu* submenu = GetOpenSubmenu(); submenu != nullptr && submenu->GetCurrent() < 0)
            submenu->MListControl::OnEvent({ .type = MSystemEvent::KeyDown, .key = MKey::Home });
        if (MMenu* submenu = GetOpenSubmenu()) {
            submenu->waitsForEntry = false;
            submenu->Activate();
        }
    } else if (const MControlRef receiver = GetRootMenu().chainOwner) {
        receiver->ProcessSystemEvent(event);
    }
    return true;
}

void MMenu::ClickItem(const MSystemEvent& event, int index)
{
    MListControl::ClickItem(event, index);
    if (event.type == MSystemEvent::LeftUp)
        ActivateMenuItem();
    else if (IsValidIndex(index))
        OpenCurrentSubmenu();
}

void MMenu::ActivateMenuItem()
{
    MMenuItem* item = GetCurrentItem();
    if (item == nullptr || !item->enabled)
        return;
    if (item->submenu != nullptr)
        return OpenCurrentSubmenu();

    MMenu& root = GetRootMenu();
    root.chosenMenu = this;
    root.chosenItem = item;
    root.chosenId = item->Choose();
    root.EndChain(MModalValue::OK);
}

// Opens the current item's submenu; if it has none, no submenu stays open.
void MMenu::OpenCurrentSubmenu()
{
    const MMenuItem* item = GetCurrentItem();
    MMenu* wanted = item != nullptr && item->enabled ? item->submenu.get() : nullptr;
    if (wanted == GetOpenSubmenu())
        return;
    CloseSubmenu();
    if (wanted != nullptr)
        OpenSubmenu(*wanted);
}

// This menu becomes the submenu's owner, or a modal root menu would block its input.
void MMenu::OpenSubmenu(MMenu& submenu)
{
    const MRect own = GetTopLevel().GetRectangle();
    const int rowTop = GetItemRectangle(GetCurrent()).top - GetClientRect().top;
    const MRect screen = GetTopLevel().GetWorkArea();
    submenu.Prepare(this, { own.Right() + 1, own.top + rowTop }, screen);

    // Open to the left at the screen's edge, and keep that direction: going back would cover the parent menus.
    const MRect placed = submenu.GetTopLevel().GetRectangle();
    const bool leadsLeft = parentMenu && own.left < parentMenu->GetTopLevel().GetRectangle().left;
    if ((leadsLeft || placed.left <= own.Right()) && own.left - placed.width >= screen.left)
        submenu.GetTopLevel().SetPosition({ own.left - placed.width, placed.top });
    submenu.parentMenu = this;
    openSubmenu = &submenu;

    const MControlRef self = this;
    submenu.MControl::ShowModeless(this);
    if (self)
        Activate(); // the keys stay here
    if (self && GetOpenSubmenu() != nullptr)
        GetOpenSubmenu()->waitsForEntry = true;
}

void MMenu::CloseSubmenu()
{
    MMenu* submenu = GetOpenSubmenu();
    if (submenu == nullptr)
        return;
    submenu->CloseSubmenu();
    // Activate this menu while the two are still linked, so that it isn't taken for a click outside the chain.
    if (submenu->GetTopLevel().IsActive())
        Activate();
    openSubmenu = {};
    submenu->Close(MModalValue::Cancel);
}

// Called however the menu was closed, also along with its owner.
void MMenu::OnHidden()
{
    if (MMenu* parent = GetParentMenu())
        parent->openSubmenu = {};
    parentMenu = {};
    waitsForEntry = false;
}

// Under Wine, a window manager focuses a submenu some time after it has appeared. The keys would be stuck in it, and
// never get past its item.
void MMenu::OnActivate()
{
    if (std::exchange(waitsForEntry, false) && parentMenu && !GetVisibleRect().Contains(GetCursorPosition()))
        parentMenu->Activate();
}

void MMenu::OnDeactivate(MControl* gainer)
{
    const MTopLevel& topLevel = GetTopLevel();
    const bool isClosing = !IsVisible() || !topLevel.IsOpen() || topLevel.GetModalResult() != MModalValue::None;
    if (isClosing || !topLevel.options.closeOnDeactivate)
        return;
    // A click on the chain's owner, such as a menu bar, is left for the owner to handle.
    if (const MControl* judge = GetRootMenu().chainOwner.Get(); judge != nullptr && gainer == &judge->GetWindow()
        && judge->GetVisibleRect().Contains(judge->GetCursorPosition()))
        return;
    auto* menu = dynamic_cast<MMenu*>(gainer);
    if (menu != nullptr && &menu->GetRootMenu() == &GetRootMenu())
        return;
    if (GetRootMenu().chainOwner)
        return Cancel(); // which tells it
    CloseSubmenu();
    GetTopLevel().CloseOnDeactivation(gainer);
}

void MMenu::Cancel()
{
    MMenu& root = GetRootMenu();
    root.chosenMenu = {};
    root.chosenId = MMenuItem::noId;
    root.EndChain(MModalValue::Cancel);
}

void MMenu::EndChain(MModalValue result)
{
    CloseSubmenu();
    if (chainOwner) {
        chainOwner->ProcessSystemEvent({ .type = MSystemEvent::PopupClosed, .other = this, .popupResult = result });
    } else if (GetTopLevel().IsModalLoopRunning()) {
        // The loop still delivers onChoose, whose handlers mustn't open their windows under the menu.
        Close(result);
        GetTopLevel().HideWindowTree();
    } else {
        Close(result);
    }
}
