#pragma once

#include <optional>

// How a list behaves. After changing an option of a list that is already built, call its Actualise.
struct MListOptions {
    bool multiSelect = false;
    bool itemChecks = false;
    bool itemMovable = false; // rows can be dragged into another order
    bool selectOnMove = false; // the current row follows the mouse
    bool enabledItemsOnly = false; // disabled rows can't become the current one
    bool needsCurrent = true; // otherwise an emptied list has no current row until one is chosen

    static constexpr int ownHeights = 0; // each row is as high as its content
    std::optional<int> itemHeight = {}; // at 100 %; otherwise the style's
    int minimalVisibleRows = 2;

    int columnCount = 1;
    bool computeColumnCount = false; // use as many columns of columnWidth as fit
    int columnWidth = 10; // pixels
};
