#pragma once

#include "gui/lists/MMenu.h"

// A row of titles, each with a menu below it or else a command itself. A click or Enter starts the menu mode, in which
// the menu of whichever title is current is open. It posts onNotify when another title becomes current.
class MMenuBar : public MControl {
public:
    struct Item {
        MContentData content;
        MControlRef menu = {}; // a title whose menu has gone is a command
        bool enabled = true;
        std::int64_t tag = 0;
        MEvent<MOnNotifyParams> onChoose = {}; // of a command
    };

    struct MOnMenuParams {
        MEventProcessor* processor = nullptr;
        MMenuBar* sender = nullptr;
        Item* title = nullptr;
        // Both are null for a command.
        MMenu* menu = nullptr;
        MMenuItem* item = nullptr;
    };

    explicit MMenuBar(MControl* parent, MString name = {});

    // With a menu that somebody else owns, or as a command. AddMenu gives the title a menu that the bar owns.
    Item& AddItem(MContentData content, MMenu* menu = nullptr);
    MMenu& AddMenu(MContentData content);
    int GetItemCount() const { return static_cast<int>(items.size()); }
    Item& GetItem(int index) const { return *items.at(index); }

    int GetCurrentItem() const { return current; } // -1 for none
    void SetCurrentItem(int index);
    MRect GetItemRect(int index) const;
    int ItemAt(MPoint point) const; // of two that overlap, the left one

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
    std::vector<int> widths; // of their cells, as last measured
    int current = -1;
    bool isInMenuMode = false;
    MControlRef openMenu;
    std::optional<MPoint> lastPointer;
};
