#pragma once

#include "gui/raster/MBitmap.h"

#include <array>

// A picture of at most 256 colours, with one byte for each pixel, as files and Windows can take it. Nothing draws into
// one, and files are read as an MBitmap whatever form they have.
class MPalettedBitmap {
public:
    using Palette = std::array<MColor, 256>;

    // Every pixel has the first colour.
    MPalettedBitmap(MSize wanted, const Palette& palette)
        : palette(palette)
        , size(wanted.IsEmpty() ? MSize() : wanted)
        , indices(std::size_t(size.width) * size.height)
    {
    }

    MSize GetSize() const { return size; }
    // Places in the palette; the rows follow each other without gaps. Nothing here is checked.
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
