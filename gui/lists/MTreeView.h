#pragma once

#include "gui/lists/MRowsControl.h"
#include "gui/lists/MTreeItem.h"
#include "gui/lists/MTreeOptions.h"

// All that a tree control does, for items of any kind; MTreeControlT gives them their type. It owns its root. Every
// item that isn't inside a closed one has a row, and the rows are numbered from the top.
class MTreeView : public MRowsControl {
public:
    // ---- Items and rows (MTreeView.cpp)

    MTreeItem* GetRoot() const { return root.get(); }
    // Call it after items were added, opened or changed.
    void Actualise() override;

    int CountItems() const { return shown.Count(); } // only those that have a row
    MTreeItem& GetItem(int row) const override { return *shown[row]; }
    MTreeItem* GetItemAtIndex(int row) const; // null when there is no such row
    int GetItemRow(const MTreeItem* item) const { return shown.IndexOf(item); } // -1 when it has none
    MTreeItem* GetItemAtY(int y) const;

    // The selected item. When there is none, Actualise selects the first.
    MTreeItem* GetCurrentItem() const { return current; }
    void SetCurrentItem(MTreeItem* item, MNotify notify = MNotify::No);

    // SetFirstVisibleItem and EnsureItemVisible open the item's ancestors.
    MTreeItem* GetFirstVisibleItem() const { return GetItemAtIndex(GetFirstVisibleRow()); }
    void SetFirstVisibleItem(MTreeItem* item);
    void EnsureItemVisible(MTreeItem* item);

    // The user's actions; they post their events.
    void ToggleOpen(MTreeItem& item);
    void ToggleCheck(MTreeItem& item);

    // ---- Geometry and painting (MTreeViewPainting.cpp)

    MSize GetContentSize() override { return { 0, treeOptions.minimalVisibleRows * GetItemHeight() }; }
    MRect GetCheckBoxRect(int row) const; // empty when it shows none

    // ---- Input (MTreeViewInput.cpp)

    MStdCursor GetCursor(MPoint point) const override;

    // ---- State, description and help (MTreeViewState.cpp)

    bool SaveState(MXMLElement& element) const override;
    void LoadState(const MXMLElement& element) override;
    void LoadFromXml(const MXMLElement& element) override;
    void WriteHelp(MXMLElement& help) const override;

    MTreeOptions treeOptions;
    // An item was opened or closed; posted, and dropped when the item is deleted.
    MEvent<MOnItemParams<MTreeItem*>> onItemOpen;

protected:
    MTreeView(MControl* parent, MString name);

    void ReplaceRoot(std::unique_ptr<MTreeItem> newRoot);

    bool OnEvent(const MSystemEvent& event) override;
    void UpdateClientRectangle() override;
    void DrawItem(MDrawer& drawer, const MRect& cell, int row) override;

private:
    friend class MTreeItem;

    bool IsHiddenRoot(const MTreeItem* item) const { return item == root.get() && !treeOptions.showRoot; }
    bool ShowsCheckBox(const MTreeItem& item) const { return treeOptions.itemChecks && item.hasCheckBox; }
    void UpdateRows(const MTreeItem* firstVisible);
    void ListRows(MTreeItem& item);
    void ArrangeFrom(const MTreeItem* firstVisible);
    int Reveal(MTreeItem& item);
    void Forget(const std::function<bool(const MTreeItem*)>& isGoing);

    int GetItemHeight() const;
    int GetIndent() const;
    int GetItemLeft(const MTreeItem& item) const;
    MTreeItem* HitCheckBox(MPoint point) const;
    MTreeItem* HitExpandBox(MPoint point) const;
    void DrawLines(MDrawer& drawer, const MRect& cell, const MTreeItem& item) const;

    void OnPress(const MSystemEvent& event);
    bool OnKey(const MSystemEvent& event);
    void MoveCurrent(int delta);

    bool SaveItemPath(const MTreeItem* item, MXMLElement& element, const char* key) const;
    bool SaveItemState(MTreeItem& item, MXMLElement& element) const;
    void LoadItemState(MTreeItem& item, const MXMLElement& element);
    MTreeItem* FindItemByPath(const MXMLElement& element, const char* key) const;

    std::unique_ptr<MTreeItem> root;
    MList<MTreeItem*> shown;
    MTreeItem* current = nullptr;
    bool hasPressScrolled = false;
};
