#pragma once

#include "gui/lists/MListBoxT.h"
#include "gui/lists/MMenuItem.h"

// A popup menu: a list that is a window of its own. It opens at the mouse.
//
//     MMenu menu;
//     menu.AddItem(Translate("Copy"), MStdIcon::ClipboardCopy, copyId);
//     menu.AddSubmenu(Translate("Channels")).AddItem(Translate("Left"), {}, leftId);
//     if (menu.ShowModal(this) == MModalValue::OK)
//         Run(menu.GetChosenId());
//
// Whoever shows it modeless keeps it, and asks for the choice in a handler of onClose. That is sent as the menu's last
// act, so the handler may refill or destroy it.
//
// A menu and the submenus that are open from it are a chain. It ends as a whole, and its root holds the choice.
class MMenu : public MListBoxT<MMenuItem> {
public:
    explicit MMenu(MString name = {});

    using MListBoxT::AddItem;
    // The texts are markup: see MMenuItem.
    MMenuItem& AddItem(const MString& text, MMenuItem::Icon icon, MMenuItem::Id id);
    MMenu& AddSubmenu(const MString& text, MMenuItem::Icon icon = {});
    void AddSeparator();

    // Returns OK when an item with an id was chosen.
    MModalValue ShowModal(MControl* owner) override;
    void ShowModeless(MControl* owner) override;
    // Shows the menu at a screen position, for a control like a menu bar, whose own clicks don't end the chain.
    // That control is sent PopupClosed and then closes the menu; it also gets the Left and Right keys that the chain
    // has no use for.
    void ShowForChainOwner(MControl& newChainOwner, MPoint place);
    void Cancel();

    // The choice, valid until the menu is shown again. After a cancel, the id is MMenuItem::noId and the item null.
    MMenuItem::Id GetChosenId() const { return chosenId; }
    MMenuItem* GetChosenItem() const;

    MMenu* GetOpenSubmenu() const;
    MMenu* GetParentMenu() const; // null unless this menu is open as a submenu

    MSize GetContentSize() override;
    MStretchFlags GetStretchFlags() const override { return {}; }
    MStdCursor GetCursor(MPoint point) const override;
    void LoadFromXml(const MXMLElement& element) override;

protected:
    bool OnEvent(const MSystemEvent& event) override;
    void ClickItem(const MSystemEvent& event, int index) override;
    int GetItemHeight() const override { return grid.separatorHeight > 0 ? 0 : grid.rowHeight; }
    int ComputeItemHeight(int index) const override;
    int GetColumnCount() const override { return grid.columnCount; }
    void DrawItemContent(MDrawer& drawer, const MRect& area, int index) override;

private:
    // The menu's measurements from when it was last opened.
    struct Grid {
        int rowHeight = 1;
        int separatorHeight = 0; // 0 when separators take a whole row: in columns, and when the menu scrolls
        int columnCount = 1;
        int arrowWidth = 0; // of the column for the arrows of submenus
        MSize size = {};
        MSize styleScale = {};
    };

    // Size and place (MMenu.cpp)
    void PrepareAtMouse(MControl* owner);
    void Prepare(MControl* owner, MPoint place, const MRect& workArea);
    void FitInto(MSize workArea);
    MSize GetStyleScale() const;
    int GetImageColumnWidth() const;
    MSize MeasureCell(int widthLimit) const;

    // The chain (MMenuChain.cpp)
    bool OnMenuKey(const MSystemEvent& event);
    void ActivateMenuItem();
    void OpenCurrentSubmenu();
    void OpenSubmenu(MMenu& submenu);
    void CloseSubmenu();
    void OnActivate();
    void OnDeactivate(MControl* gainer);
    void OnHidden();
    MMenu& GetRootMenu();
    void EndChain(MModalValue result);

    Grid grid;
    MControlRef openSubmenu, parentMenu, chainOwner;
    bool waitsForEntry = false; // it is open as a submenu, and neither mouse nor keys have entered it yet
    MMenuItem::Id chosenId = MMenuItem::noId;
    MControlRef chosenMenu;
    const MMenuItem* chosenItem = nullptr; // may dangle: it is only compared with the items of chosenMenu
    std::optional<MPoint> lastPointer;
};
