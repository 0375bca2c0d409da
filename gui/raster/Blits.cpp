/*
 * Copies, tiles and masks pictures onto a bitmap, row by row. The public methods differ mainly in
 * the SourceRun they choose: GetSourceRun gives the one for a draw mode, and LayRowOverRow serves
 * the "over" variants. Blit and Tile clip first and then call the run with pointers into the rows,
 * so the run itself needs no bounds checks. AlphaMask brings its coverages into the same form by
 * turning them into the alphas of a plain colour, except in the mode Alphablend, which has a loop
 * of its own.
 */
#include "gui/raster/Blend.h"
#include "gui/raster/MAlphaMask.h"
#include "gui/raster/MBitmapRaster.h"
#include "gui/raster/MTransfer.h"
#include "gui/raster/PixelRuns.h"
#include "gui/raster/RowKernels.h"

namespace {

void Blit(MBitmap& target, const MRect& destination, const MBitmap& source, MPoint from, int alpha, SourceRun run)
{
    // Clipping may cut off the left or top of the destination; start is the source pixel that
    // belongs to the corner that remains.
    const auto [area, start] = MTransfer::Clip(destination, target.GetClipRect(), from, source.GetSize());
    for (int row = 0; row < area.height; ++row) {
        MColor* const pixels = &target.At(area.left, area.top + row);
        const MColor* const values = &source.At(start.x, start.y + row);
        if (&source != &target) {
            run(pixels, values, area.width, alpha);
            continue;
        }
        // Within one bitmap a pixel is read after those before it have been written.
        for (int x = 0; x < area.width; ++x) {
            // The copy keeps the value that is read apart from the pixel that is written, which
            // may be the same one.
            const MColor value = values[x];
            run(pixels + x, &value, 1, alpha);
        }
    }
}

void Tile(MBitmap& target, const MRect& destination, const MBitmap& source, MRect tile, int alpha, SourceRun run)
{
    // Cutting the tile to the source comes before the test for emptiness, which in turn protects
    // the divisions by its width and height below.
    tile = tile.Intersected(source.GetRect());
    const MRect area = destination.Intersected(target.GetClipRect());
    if (tile.IsEmpty() || area.IsEmpty())
        return;

    // Tiles are often a pixel or two wide: a whole row of them is put together first.
    std::vector<MColor> values(area.width);
    // The pattern is anchored at the destination's corner, not at the clipped area's. With a
    // destination from x = 10, a clip from 15 and a tile 4 wide, 5 pixels are skipped and the
    // first column is 5 % 4 = 1.
    const MPoint skipped = area.Position() - destination.Position();
    for (int row = 0; row < std::min(tile.height, area.height); ++row) {
        const MColor* const tileRow = &source.At(tile.left, tile.top + (skipped.y + row) % tile.height);
        int column = skipped.x % tile.width;
        for (MColor& value : values) {
            value = tileRow[column];
            if (++column == tile.width)
                column = 0;
        }
        // One assembled row serves each repetition of it: in an area of 8 rows with a tile 3 high,
        // row 0 is painted at 0, 3 and 6.
        for (int y = area.top + row; y <= area.Bottom(); y += tile.height)
            run(&target.At(area.left, y), values.data(), area.width, alpha);
    }
}

// Paints a colour through a row of coverages, by treating them as the alphas of a picture of that colour.
void PaintCoverages(MColor* pixels, const std::uint8_t* coverages, int count, MColor color, SourceRun run)
{
    // A small buffer on the stack avoids an allocation for each span. 40 coverages go in pieces of
    // 16, 16 and 8.
    constexpr int pieceLength = 16;
    MColor values[pieceLength];
    for (int done = 0; done < count; done += pieceLength) {
        const int length = std::min(pieceLength, count - done);
        for (int i = 0; i < length; ++i)
            values[i] = color.WithAlpha(Weigh(color.alpha, coverages[done + i]));
        // The coverage is already in the alphas, so the run gets 255, at which Weigh changes
        // nothing: 101 * 255 >> 8 is 100 again.
        run(pixels + done, values, length, 255);
    }
}

// The same in the mode Alphablend, that of nearly all text. A glyph's runs are too short for the row kernels.
void BlendCoverages(MColor* pixels, const std::uint8_t* coverages, int count, MColor color)
{
    for (int i = 0; i < count; ++i)
        pixels[i] = MixQuickly(pixels[i], color, Weigh(color.alpha, coverages[i]));
}

} // namespace

void MBitmapRaster::BitBlt(
    MBitmap& target, const MRect& destination, const MBitmap& source, MPoint from, int alpha, MColorOp mode)
{
    Blit(target, destination, source, from, alpha, GetSourceRun(mode));
}

void MBitmapRaster::BlitOver(MBitmap& target, const MRect& destination, const MBitmap& source, MPoint from, int alpha)
{
    Blit(target, destination, source, from, alpha, LayRowOverRow);
}

void MBitmapRaster::PatBlt(
    MBitmap& target, const MRect& destination, const MBitmap& source, const MRect& tile, int alpha, MColorOp mode)
{
    Tile(target, destination, source, tile, alpha, GetSourceRun(mode));
}

void MBitmapRaster::TileOver(
    MBitmap& target, const MRect& destination, const MBitmap& source, const MRect& tile, int alpha)
{
    Tile(target, destination, source, tile, alpha, LayRowOverRow);
}

void MBitmapRaster::AlphaMask(
    MBitmap& target, const MRect& destination, const MAlphaMask& mask, MPoint from, MColor color, MColorOp mode)
{
    const MTransfer transfer = MTransfer::Clip(destination, target.GetClipRect(), from, mask.GetSize());
    // From here on spans are in the mask's coordinates, and shift leads from them to the target.
    // If a destination at x = 100 is clipped at 104, start.x is 4 and shift.x is 100.
    const MRect visible = MRect::At(transfer.start, transfer.area.Size());
    if (visible.IsEmpty())
        return;

    const MPoint shift = transfer.area.Position() - transfer.start;
    const SourceRun run = GetSourceRun(mode);
    const auto paint = [&](const MRect& span) {
        // A run of the mask may lie wholly outside the visible part, and then there is no pixel to
        // point to.
        if (span.IsEmpty())
            return;
        MColor* const pixels = &target.At(span.left + shift.x, span.top + shift.y);
        const std::uint8_t* const coverages = mask.GetRow(span.top) + span.left;
        if (mode == MColorOp::Alphablend)
            BlendCoverages(pixels, coverages, span.width, color);
        else
            PaintCoverages(pixels, coverages, span.width, color, run);
    };
    // A mask with runs is painted through them alone; the others are painted over the whole width
    // of each visible row.
    if (mask.HasRuns())
        for (const auto& [y, left, count] : mask.GetRuns())
            paint(visible.Intersected({ left, y, count, 1 }));
    else
        for (int y = visible.top; y <= visible.Bottom(); ++y)
            paint({ visible.left, y, visible.width, 1 });
}
