#pragma once

#include "gui/raster/MBitmap.h"

// One channel of a bitmap, row by row, as a test writes it down.
using Grid = std::vector<std::vector<int>>;

inline Grid ToGrid(const MBitmap& bitmap, std::uint8_t MColor::*channel)
{
    Grid grid(bitmap.GetHeight());
    for (int y = 0; y < bitmap.GetHeight(); ++y)
        for (int x = 0; x < bitmap.GetWidth(); ++x)
            grid[y].push_back(bitmap.At(x, y).*channel);
    return grid;
}

// Makes an opaque bitmap whose blue channel holds the numbers.
inline MBitmap FromBlues(const Grid& grid, MBitmap::Kind kind = MBitmap::Kind::Image)
{
    MBitmap bitmap({ static_cast<int>(grid[0].size()), static_cast<int>(grid.size()) }, kind);
    for (int y = 0; y < bitmap.GetHeight(); ++y)
        for (int x = 0; x < bitmap.GetWidth(); ++x)
            bitmap.At(x, y) = MColor::FromRGB(grid[y][x]);
    return bitmap;
}

inline Grid Blues(const MBitmap& bitmap)
{
    return ToGrid(bitmap, &MColor::blue);
}
