/*
 * Owns a list of items and is an item itself, so containers can be nested. Calls go to the
 * children in the order in which they were added.
 */
#pragma once

#include "gui/text/MSTMLItem.h"

#include <memory>
#include <vector>

// Items from top to bottom: a whole document, or what a table cell holds.
class MSTMLContainer : public MSTMLItem {
public:
    // Builds the item in place and returns a reference that stays valid while further items are
    // added, since the growing vector moves only the pointers.
    template <typename Item, typename... Arguments>
    Item& Add(Arguments&&... arguments)
    {
        return static_cast<Item&>(
            *children.emplace_back(std::make_unique<Item>(std::forward<Arguments>(arguments)...)));
    }

    MSize Measure(const Context& context, int width) override;
    int GetMinimalWidth(const Context& context) override;
    bool CanWrap() const override;
    void Paint(const Context& context, MDrawer& drawer, const MRect& band, bool inverted) override;

protected:
    int Arrange(const Context& context, int width, int heightLimit) override;

private:
    std::vector<std::unique_ptr<MSTMLItem>> children;
};
