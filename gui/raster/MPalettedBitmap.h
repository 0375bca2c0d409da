#pragma once

#include "gui/raster/MBitmap.h"

#include <array>

// A picture of at most 256 colours, with one byte for each pixel, for writing to files and handing to Windows. Nothing
// draws into one, and paletted files are loaded as an MBitmap.
class MPalettedBitmap {
public:
    using Palette = std::array<MColor, 256>;

    // Makes a picture that is filled with the palette's first colour.
    MPalettedBitmap(MSize wanted, const Palette& palette)
        : palette(palette)
        , size(wanted.IsEmpty() ? MSize() : wanted)
        , indices(std::size_t(size.width) * size.height)
    {
    }

    MSize GetSize() const { return size; }
    // A row of palette indices. Rows follow each other without gaps, and `y` isn't checked.
    std::uint8_t* GetRow(int y) { return indices.data() + std::ptrdiff_t(y) * size.width; }
    const std::uint8_t* GetRow(int y) const { return indices.data() + std::ptrdiff_t(y) * size.width; }

    MBitmap ToBitmap() const
    {
        MBitmap bitmap(size);
        for (std::size_t i = 0; i < indices.size(); ++i)
            bitmap.GetPixels()[i] = palette[indices[i]];
        return bitmap;
    }

    Palette palette;

private:
    MSize size;
    std::vector<std::uint8_t> indices;
};
