#pragma once

#include "gui/lists/MMenu.h"

// A menu bar: a row of titles, each of which opens a menu or, without one, is a command. A click or Enter starts the
// menu mode, in which the current title's menu is always open. It posts onNotify when another title becomes current.
class MMenuBar : public MControl {
public:
    struct Item {
        MContentData content;
        MControlRef menu = {}; // null, also after the menu was destroyed, makes the title a command
        bool enabled = true;
        std::int64_t tag = 0;
        MEvent<MOnNotifyParams> onChoose = {}; // posted when the title is chosen as a command
    };

    struct MOnMenuParams {
        MEventProcessor* processor = nullptr;
        MMenuBar* sender = nullptr;
        Item* title = nullptr;
        // The menu and the item that was chosen in it; both are null when the title itself is a command.
        MMenu* menu = nullptr;
        MMenuItem* item = nullptr;
    };

    explicit MMenuBar(MControl* parent, MString name = {});

    // AddItem adds a title for a menu that the caller owns, or with null a command. AddMenu adds a title with a new
    // menu that the bar owns.
    Item& AddItem(MContentData content, MMenu* menu = nullptr);
    MMenu& AddMenu(MContentData content);
    int GetItemCount() const { return static_cast<int>(items.size()); }
    Item& GetItem(int index) const { return *items.at(index); }

    int GetCurrentItem() const { return current; } // -1 for none
    void SetCurrentItem(int index);
    MRect GetItemRect(int index) const;
    int ItemAt(MPoint point) const; // where two titles overlap, the left one is found

    MSize GetContentSize() override;
    MStdCursor GetCursor(MPoint point) const override;
    void LoadFromXml(const MXMLElement& element) override;

    MEvent<MOnMenuParams> onMenu; // posted when a command or a menu's item is chosen

protected:
    bool OnEvent(const MSystemEvent& event) override;
    void UpdateClientRectangle() override;
    void Paint(MDrawer& drawer) override;

private:
    bool IsValidIndex(int index) const { return index >= 0 && index < GetItemCount(); }
    MSize MeasureItems(int barHeight);
    void PaintItem(MDrawer& drawer, int index);

    int HitTest(const MSystemEvent& event) const;
    void ClickItem(int index);
    bool OnBarKey(const MSystemEvent& event);
    void OnMenuEnded(MMenu& menu, MModalValue result);
    void LeaveMenuMode(int newCurrent);
    void UpdateOpenMenu();

    std::vector<std::unique_ptr<Item>> items;
    std::vector<int> widths; // the width of each title's cell, as last measured
    int current = -1;
    bool isInMenuMode = false;
    MControlRef openMenu;
    std::optional<MPoint> lastPointer;
};
