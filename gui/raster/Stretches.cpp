/*
 * Draws a part of one bitmap onto another at a different size. All scaling runs through
 * Stretch::Draw, which lays out the taps of both axes, has ScaledRows sample source rows
 * horizontally, mixes two of them for each target row, and hands the mixture to a SourceRun. The
 * public functions differ in their weights, in whether colours are premultiplied before sampling,
 * and in that last loop.
 */
#include "gui/raster/MBitmapRaster.h"
#include "gui/raster/MStretchAxis.h"
#include "gui/raster/PixelRuns.h"

#include <array>

namespace {

using MBitmapRaster::Scaling;
using Weights = MStretchAxis::Weights;
enum class Colors { Plain, Premultiplied };

// Rows of the source, scaled horizontally. Neighbouring rows of the target mostly lie between the same two.
class ScaledRows {
public:
    // Source and taps are referred to and not copied, so both must outlive this object.
    ScaledRows(const MBitmap& source, std::span<const BilinearTap> taps, Colors colors)
        : source(source)
        , taps(taps)
        , colors(colors)
    {
    }

    // The result stays valid until another row of the same parity is asked for. Rows y and y + 1
    // use different slots, so both can be held at once; past the lower end both are the last row.
    // When the walk goes from rows 4 and 5 to 5 and 6, row 5 is kept and 6 replaces 4. The row
    // must not be negative.
    const MColor* Get(int y)
    {
        y = std::min(y, source.GetHeight() - 1);
        Row& row = rows[y % 2];
        if (row.y != y) {
            row.y = y;
            row.pixels.resize(taps.size());
            // A single column has nothing to be mixed with, and so isn't dimmed either.
            if (const MColor* const pixels = Prepare(y); source.GetWidth() == 1)
                std::ranges::fill(row.pixels, pixels[0]);
            else
                SampleRow(row.pixels.data(), pixels, taps);
        }
        return row.pixels.data();
    }

private:
    struct Row {
        // No row has this number, so the first request fills the slot.
        int y = -1;
        std::vector<MColor> pixels;
    };

    // Premultiplied rows share one buffer, which the next call overwrites. Get samples the row
    // before that can happen.
    const MColor* Prepare(int y)
    {
        if (colors == Colors::Plain)
            return source.GetRow(y);
        premultiplied.resize(source.GetWidth());
        PremultiplyRow(premultiplied.data(), source.GetRow(y), source.GetWidth());
        return premultiplied.data();
    }

    const MBitmap& source;
    std::span<const BilinearTap> taps;
    Colors colors;
    std::array<Row, 2> rows;
    std::vector<MColor> premultiplied;
};

struct Stretch {
    MBitmap& target;
    MRect destination;
    const MBitmap& source;
    MRect part;

    void Draw(Scaling scaling, Weights weights, Colors colors, SourceRun run, int alpha) const
    {
        const MRect& clip = target.GetClipRect();
        if (source.IsEmpty() || part.IsEmpty() || !destination.Intersects(clip))
            return;

        // The pointers to members let one piece of code lay out both columns and rows.
        const auto makeAxis = [&](int MRect::*start, int MRect::*length, bool isRepeated) {
            const auto range = [&](const MRect& rect) {
                // Ranges include their last pixel: a start of 10 and a length of 5 give 10 to 14.
                return MStretchAxis::Range{ rect.*start, rect.*start + rect.*length - 1 };
            };
            const MStretchAxis::Layout layout{ range(destination), range(clip), range(part), source.GetRect().*length };
            if (isRepeated)
                return MStretchAxis::Repeat(layout, weights);
            return weights == Weights::Exact ? MStretchAxis::ScaleEvenly(layout) : MStretchAxis::ScaleByEnds(layout);
        };
        // Scaling in one direction alone means that the other axis repeats the part.
        const MStretchAxis columns = makeAxis(&MRect::left, &MRect::width, scaling == Scaling::Vertical);
        const MStretchAxis rows = makeAxis(&MRect::top, &MRect::height, scaling == Scaling::Horizontal);
        const int width = static_cast<int>(columns.GetTaps().size());
        if (width == 0)
            return;

        ScaledRows scaled(source, columns.GetTaps(), colors);
        // The mixed row gets a buffer of its own, because a SourceRun must not have its source
        // overlap its target.
        std::vector<MColor> samples(width);
        int y = rows.GetStart();
        // There is one tap for each target row, so y moves on with the taps.
        for (const BilinearTap& tap : rows.GetTaps()) {
            MixRows(samples.data(), scaled.Get(tap.first), scaled.Get(tap.first + 1), width, tap);
            run(&target.At(columns.GetStart(), y++), samples.data(), width, alpha);
        }
    }
};

} // namespace

// For a mode that is no drawing mode, GetSourceRun supplies a loop that does nothing, so no check
// is needed here.
void MBitmapRaster::StretchBlt(MBitmap& target, const MRect& destination, const MBitmap& source, const MRect& part,
    int alpha, MColorOp mode, Scaling scaling)
{
    const Stretch stretch{ target, destination, source, part };
    stretch.Draw(scaling, Weights::Dimming, Colors::Plain, GetSourceRun(mode), alpha);
}

// The direct way needs equal sizes, a part that lies wholly inside the source, and two different
// bitmaps. Anything else is scaled.
void MBitmapRaster::StretchOver(
    MBitmap& target, const MRect& destination, const MBitmap& source, const MRect& part, int alpha, Scaling scaling)
{
    // Icons mostly have their size already.
    if (destination.Size() == part.Size() && part.Intersected(source.GetRect()) == part && &source != &target)
        return BlitOver(target, destination, source, part.Position(), alpha);
    // Premultiplied, so that the colour of transparent pixels doesn't seep into their neighbours.
    const Stretch stretch{ target, destination, source, part };
    // Colors and the run must match: this run expects rows that are already multiplied by their
    // alpha, and LayRowOverRow would multiply them again.
    stretch.Draw(scaling, Weights::Exact, Colors::Premultiplied, LayPremultipliedRowOverRow, alpha);
}

void MBitmapRaster::StretchCopy(MBitmap& target, const MRect& destination, const MBitmap& source, const MRect& part)
{
    const Stretch stretch{ target, destination, source, part };
    // With alpha 255 the run copies the samples as they are, so the target takes over their alpha
    // as well.
    stretch.Draw(Scaling::Both, Weights::Exact, Colors::Plain, CopyRowWithAlpha, 255);
}
