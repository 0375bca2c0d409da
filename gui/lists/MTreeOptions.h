#pragma once

#include <optional>

// How a tree behaves. Set while it is built; after that, Actualise makes a change count.
struct MTreeOptions {
    bool showRoot = true; // otherwise its children are the top level
    bool itemChecks = false;
    std::optional<int> itemHeight = {}; // at 100 %; otherwise the style's
    int minVisibleRows = 2;
};
