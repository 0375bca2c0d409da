#pragma once

#include "core/MList.h"
#include "gui/lists/MListItem.h"

class MTreeView;

// A node of a tree; it owns its children. Its text is the id by which state files know it among its siblings.
//
// A kind that finds its children only when they are needed overrides the four virtual operations.
class MTreeItem : public MListItem {
public:
    MTreeItem* GetParent() const { return parent; }
    int GetLevel() const { return parent != nullptr ? parent->GetLevel() + 1 : 0; }
    bool HasNextSibling() const { return parent != nullptr && parent->children.Last().get() != this; }
    bool Contains(const MTreeItem* item) const; // true for the item itself and its descendants

    const MOwnedList<MTreeItem>& GetChildren();
    MTreeItem* FindChildById(const MString& id); // without regard to case and accents

    template <typename Item>
    Item& AddChild(std::unique_ptr<Item> child)
    {
        child->parent = this;
        return static_cast<Item&>(*children.Add(std::move(child)));
    }
    // These also take the items out of the tree control at once.
    void RemoveChild(const MTreeItem& child);
    void ClearChildren();

    bool IsOpen() const { return open; }
    virtual void SetOpen(bool newOpen) { open = newOpen; }
    // Whether the item has no children, and so can't be opened.
    virtual bool IsEmpty() const { return children.IsEmpty(); }
    virtual bool AreChildrenLoaded() const { return true; }

protected:
    virtual void LoadChildren() { }

private:
    friend class MTreeView;

    MTreeView* FindView() const { return parent != nullptr ? parent->FindView() : view; }

    MTreeItem* parent = nullptr;
    MTreeView* view = nullptr; // set only in the root
    MOwnedList<MTreeItem> children;
    bool open = true;
};
