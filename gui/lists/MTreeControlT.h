#pragma once

#include "gui/lists/MTreeView.h"

// A tree of one kind of items, which derives from MTreeItem.
template <typename Item>
class MTreeControlT : public MTreeView {
public:
    explicit MTreeControlT(MControl* parent, MString name = {})
        : MTreeView(parent, std::move(name))
    {
    }

    // Replaces the root. The old one is deleted with all its descendants.
    Item& SetRoot(std::unique_ptr<Item> item)
    {
        ReplaceRoot(std::move(item));
        return *GetRoot();
    }

    Item* GetRoot() const { return static_cast<Item*>(MTreeView::GetRoot()); }
    Item* GetCurrentItem() const { return static_cast<Item*>(MTreeView::GetCurrentItem()); }
    Item& GetItem(int row) const override { return static_cast<Item&>(MTreeView::GetItem(row)); }
};
