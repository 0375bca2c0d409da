#pragma once

#include "gui/lists/MListControl.h"

// A list box of one kind of items, which derives from MListItem.
template <typename Item>
class MListBoxT : public MListControl {
public:
    explicit MListBoxT(MControl* parent, MString name = {})
        : MListControl(parent, std::move(name))
    {
    }

    Item& AddItem(std::unique_ptr<Item> item)
    {
        Item& added = *item;
        AppendItem(std::move(item));
        return added;
    }
    // Constructs an item from the arguments and adds it.
    template <typename... Arguments>
    Item& AddNewItem(Arguments&&... arguments)
    {
        return AddItem(std::make_unique<Item>(std::forward<Arguments>(arguments)...));
    }

    Item& GetItem(int index) const override { return static_cast<Item&>(MListControl::GetItem(index)); }
    // Null in an empty list.
    Item* GetCurrentItem() const { return IsValidIndex(GetCurrent()) ? &GetItem(GetCurrent()) : nullptr; }
};
