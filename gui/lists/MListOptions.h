#pragma once

#include <optional>

// How a list behaves. Set while it is built; after that, Actualise makes a change count.
struct MListOptions {
    bool multiSelect = false;
    bool itemChecks = false;
    bool itemMovable = false; // rows can be dragged into another order
    bool selectOnMove = false; // the current row follows the mouse
    bool enabledItemsOnly = false; // no other row becomes the current one

    static constexpr int ownHeights = 0; // each row is as high as its content
    std::optional<int> itemHeight = {}; // at 100 %; otherwise the style's
    int minVisibleRows = 2;

    int columnCount = 1;
    bool computeColumnCount = false; // as many columns of this width as fit
    int columnWidth = 10; // pixels
};
