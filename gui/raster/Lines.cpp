/*
 * Draws straight lines in two ways. Line and DottedLine walk from pixel to pixel in whole numbers
 * through WalkLine, while LineF places samples one pixel length apart and spreads each over four
 * pixels with PlotSample. Both first cut the line with ClipLine, which also puts the left end
 * first; the later steps rely on that order. The pixels themselves are set through MInk.
 */
#include "gui/raster/MBitmapRaster.h"
#include "gui/raster/MInk.h"
#include "gui/raster/MultiplyDivide.h"

#include <cmath>

namespace {

using ::MultiplyDivide;

// Lets ClipLine use one name for both kinds of number. The using-declaration above is needed
// because this overload would otherwise hide the global one.
double MultiplyDivide(double a, double b, double divisor)
{
    return a * b / divisor;
}

// Cuts a line to the clip rectangle and makes `a` its left end. False when nothing is left.
template <typename Number>
bool ClipLine(const MRect& clip, MPointT<Number>& a, MPointT<Number>& b)
{
    const Number left = clip.left, top = clip.top, right = clip.Right(), bottom = clip.Bottom();
    const auto misses = [&] { return std::max(a.y, b.y) < top || std::min(a.y, b.y) > bottom; };
    if (a.x > b.x)
        std::swap(a, b);
    // After this test an end beyond the left or right edge has its partner on the other side of
    // that edge or on it, so the divisions by b.x - a.x below can't be by zero.
    if (clip.IsEmpty() || b.x < left || a.x > right || misses())
        return false;

    // From (-10, 0) to (10, 20) with the left edge at 0, the end moves to y = 0 + 20 * 10 / 20 =
    // 10.
    if (a.x < left)
        a = { left, a.y + MultiplyDivide(b.y - a.y, left - a.x, b.x - a.x) };
    if (b.x > right)
        b = { right, b.y + MultiplyDivide(b.y - a.y, right - b.x, b.x - a.x) };
    // A line may pass a corner of the rectangle: its cut ends can both be above or below although
    // the original ones weren't. This also leaves at most one end beyond each edge for the steps
    // that follow.
    if (misses())
        return false;

    const auto moveToRow = [&](MPointT<Number>& end, Number y) {
        end = { end.x + MultiplyDivide(y - end.y, b.x - a.x, b.y - a.y), y };
    };
    if (std::min(a.y, b.y) < top)
        moveToRow(a.y < top ? a : b, top);
    if (std::max(a.y, b.y) > bottom)
        moveToRow(a.y > bottom ? a : b, bottom);
    return true;
}

// Bresenham's walk. Each pixel shares its coverage with the neighbour on the side of the ideal line.
template <typename Plot>
void WalkLine(const MRect& clip, MPoint from, MPoint to, Plot plot)
{
    // In 64 bits the difference of two int coordinates can't overflow.
    MPointT<std::int64_t> a{ from.x, from.y }, b{ to.x, to.y };
    if (!ClipLine(clip, a, b))
        return;

    const std::int64_t width = b.x - a.x, height = std::abs(b.y - a.y);
    const std::int64_t length = std::max(width, height), rise = std::min(width, height);
    // A line at least as high as it is wide advances by rows and steps aside by columns; a flatter
    // one does the reverse.
    MPoint forward{ 1, 0 }, sideways{ 0, b.y < a.y ? -1 : 1 };
    if (height >= width)
        std::swap(forward, sideways);

    MPoint at{ static_cast<int>(a.x), static_cast<int>(a.y) };
    std::int64_t error = 0; // the distance to the ideal line, times the length
    // A single point has length 0: the loop and its division are skipped, and the last plot sets
    // the pixel.
    for (std::int64_t step = 0; step < length; ++step) {
        // With a length of 4 and a rise of 1, the second pixel has error 1 and gives 256 * 1 / 4 =
        // 64 to its neighbour, keeping 191.
        const int share = static_cast<int>(256 * std::abs(error) / length);
        plot(at, 255 - share);
        if (share > 0)
            plot(error > 0 ? at + sideways : at - sideways, share);
        at += forward;
        error += rise;
        // Stepping aside at half a pixel keeps the error within half the length, so a share is at
        // most 128. The negative error that follows means that the ideal line is now on the other
        // side.
        if (2 * error >= length) {
            at += sideways;
            error -= length;
        }
    }
    plot(at, 255);
}

// Spreads a point over the four pixels around it.
void PlotSample(const MInk& ink, MPointD at)
{
    const int x = static_cast<int>(at.x), y = static_cast<int>(at.y);
    const int right = static_cast<int>((at.x - x) * 255) & 255, down = static_cast<int>((at.y - y) * 255) & 255;
    const auto plot = [&](int dx, int dy, int product) {
        if (product >= 256)
            ink.Plot(x + dx, y + dy, product >> 8);
    };
    // The weights are products of the fractions: half a pixel to the right and none down gives
    // right = 127, and the two upper pixels get 128 * 255 >> 8 = 127 and 129 * 255 >> 8 = 128.
    plot(1, 1, (right + 1) * down);
    plot(1, 0, (right + 1) * (255 - down));
    plot(0, 1, (256 - right) * down);
    plot(0, 0, (256 - right) * (255 - down));
}

bool IsFinite(MPointD point)
{
    return std::isfinite(point.x) && std::isfinite(point.y);
}

// False also when the arithmetic of clipping has overflowed.
bool IsNear(const MRect& clip, MPointD point)
{
    return point.x > clip.left - 1 && point.x < clip.Right() + 1 && point.y > clip.top - 1
        && point.y < clip.Bottom() + 1;
}

} // namespace

void MBitmapRaster::Line(MBitmap& target, MPoint from, MPoint to, MColor color, MColorOp mode)
{
    const MInk ink(target, color, mode);
    WalkLine(target.GetClipRect(), from, to, [&](MPoint at, int coverage) { ink.Plot(at.x, at.y, coverage); });
}

void MBitmapRaster::DottedLine(MBitmap& target, MPoint from, MPoint to, MColor even, MColor odd)
{
    const MInk inks[] = { { target, even, MColorOp::Alphablend }, { target, odd, MColorOp::Alphablend } };
    // The colour depends on the pixel's place and not on the distance walked, so dots of separate
    // lines fit together. On an exact diagonal x + y keeps its parity and one colour is used
    // throughout.
    WalkLine(target.GetClipRect(), from, to, [&](MPoint at, int) { inks[(at.x + at.y) & 1].Plot(at.x, at.y); });
}

void MBitmapRaster::LineF(MBitmap& target, MPointD from, MPointD to, MColor color, MColorOp mode)
{
    // The line is cut at the centres of the outermost pixels, between which a single row or column has no room.
    const MRect& clip = target.GetClipRect();
    if (clip.width < 2 || clip.height < 2 || !IsFinite(from) || !IsFinite(to))
        return;
    // Very large coordinates can spoil the cut ends, and NaN fails each comparison in IsNear, so
    // such a line isn't drawn.
    if (!ClipLine(clip, from, to) || !IsNear(clip, from) || !IsNear(clip, to))
        return;

    const MPointD delta = to - from;
    const double length = std::sqrt(delta.y * delta.y + delta.x * delta.x);
    // A line without length gets a step to the right, which ends the loop after one sample.
    MPointD step = length != 0 ? MPointD{ delta.x * (1 / length), delta.y * (1 / length) } : MPointD{ 1, 0 };
    const bool isVertical = std::abs(step.x) < 0.001;
    // ClipLine has ordered the ends by x, but here y drives the loop and must grow from start to
    // end.
    if (isVertical && from.y > to.y) {
        std::swap(from, to);
        step = -step;
    }

    const MInk ink(target, color, mode);
    const auto driving = isVertical ? &MPointD::y : &MPointD::x;
    // The end counts only if a sample falls on it: from x = 0 to 2.5 the samples are at 0, 1 and
    // 2.
    for (MPointD at = from; at.*driving <= to.*driving; at += step)
        PlotSample(ink, at);
}
