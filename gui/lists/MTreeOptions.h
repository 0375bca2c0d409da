#pragma once

#include <optional>

// How a tree behaves. After changing an option of a tree that is already built, call its Actualise.
struct MTreeOptions {
    bool showRoot = true; // otherwise its children are the top level
    bool itemChecks = false;
    std::optional<int> itemHeight = {}; // at 100 %; otherwise the style's
    int minimalVisibleRows = 2;
};
