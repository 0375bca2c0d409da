#pragma once

#include <algorithm>
#include <iterator>

// Moves one item to another index; the items between shift by one. Both indices are clamped.
void MoveItem(auto&& items, int from, int to)
{
    const int last = static_cast<int>(std::size(items)) - 1;
    if (last < 1)
        return;
    const auto source = std::begin(items) + std::clamp(from, 0, last);
    const auto destination = std::begin(items) + std::clamp(to, 0, last);
    if (source < destination)
        std::rotate(source, source + 1, destination + 1);
    else
        std::rotate(destination, source, source + 1);
}
