#include "gui/raster/MBitmapRaster.h"
#include "gui/raster/MInk.h"

#include <cmath>

// Don't change the precision of any step here: each decides the coverage of some pixel.
namespace {

// Squared distances up to a pixel beyond it fit into 32 bits. Larger circles are not drawn.
constexpr int maximalRadius = 46000;

bool IsCircleVisible(MPoint center, std::int64_t radius, const MRect& clip)
{
    return std::abs(radius) <= maximalRadius && center.x - radius <= clip.Right() && center.x + radius >= clip.left
        && center.y - radius <= clip.Bottom() && center.y + radius >= clip.top;
}

int CutCornerRadius(const MRect& rect, int radius)
{
    return std::clamp(std::min({ radius, (rect.width - 1) / 2, (rect.height - 1) / 2 }), 0, maximalRadius);
}

// 255 up to the radius, and 0 from one pixel beyond.
int GetRimCoverage(int dx, int dy, int radius)
{
    const float distance = std::sqrt(static_cast<float>(dx * dx + dy * dy));
    return static_cast<int>(std::clamp(static_cast<float>(radius) - distance + 1, 0.0f, 1.0f) * 255);
}

// The four quarters of a circle around the corners of `centers`, without their ends. One eighth is walked and mirrored;
// each step shares its coverage between the pixel outside the arc and the one inside.
void DrawArcs(const MInk& ink, const MRect& centers, int radius)
{
    const auto plotFour = [&](int dx, int dy, int coverage) {
        for (const int x : { centers.Right() + dx, centers.left - dx })
            for (const int y : { centers.Bottom() + dy, centers.top - dy })
                ink.Plot(x, y, coverage);
    };
    for (int along = 1; radius != 0; ++along) {
        const float height = std::sqrt(static_cast<float>(radius * radius - along * along));
        const int outer = static_cast<int>(height + 1);
        const int coverage = static_cast<int>(255 - std::abs(static_cast<float>(outer) - height) * 255);

        // The walk ends at the diagonal, whose pixels are their own mirror images.
        plotFour(along, outer, coverage);
        if (outer <= along)
            break;
        plotFour(outer, along, coverage);
        plotFour(along, outer - 1, 255 - coverage);
        if (outer == along + 1)
            break;
        plotFour(outer - 1, along, 255 - coverage);
    }
}

// One row of a filled shape, `dy` away from the centres of its arcs. Only the ends get a coverage of their own, except
// in a row that runs along the rim.
void FillRoundRow(const MInk& ink, const MRect& centers, int radius, int y, int left, int right, bool isAlongRim)
{
    const int dy = y - std::clamp(y, centers.top, centers.Bottom());
    const auto plotRim
        = [&](int x) { ink.Plot(x, y, GetRimCoverage(x - std::clamp(x, centers.left, centers.Right()), dy, radius)); };
    if (isAlongRim) {
        const MRect& clip = ink.GetClipRect();
        for (int x = std::max(left, clip.left); x <= std::min(right, clip.Right()); ++x)
            plotRim(x);
    } else if (left <= right) {
        plotRim(left);
        ink.Row(y, left + 1, right - 1);
        if (right > left)
            plotRim(right);
    }
}

} // namespace

void MBitmapRaster::Circle(MBitmap& target, MPoint center, int radius, MColor color, MColorOp mode)
{
    if (!IsCircleVisible(center, radius, target.GetClipRect()))
        return;
    const MInk ink(target, color, mode);
    for (const MPoint axis : { MPoint{ 0, radius }, MPoint{ 0, -radius }, MPoint{ radius, 0 }, MPoint{ -radius, 0 } })
        ink.Plot(center.x + axis.x, center.y + axis.y);
    DrawArcs(ink, MRect::At(center, { 1, 1 }), radius);
}

void MBitmapRaster::FillCircle(MBitmap& target, MPoint center, int radius, MColor color, MColorOp mode)
{
    const MRect& clip = target.GetClipRect();
    if (radius <= 0 || !IsCircleVisible(center, radius, clip))
        return;
    const MInk ink(target, color, mode);
    const int top = std::max(center.y - radius, clip.top);
    const int bottom = std::min(center.y + radius, clip.Bottom());
    for (int y = top; y <= bottom; ++y) {
        const double inner = std::abs(y - center.y) - 0.5;
        const int reach = static_cast<int>(std::sqrt(static_cast<float>(radius * radius - inner * inner)) + 0.5f);
        FillRoundRow(ink, MRect::At(center, { 1, 1 }), radius, y, std::max(center.x - reach, clip.left),
            std::min(center.x + reach, clip.Right()), (y == top && y < center.y) || y == bottom);
    }
}

void MBitmapRaster::RoundRectangle(MBitmap& target, const MRect& rect, int radius, MColor color, MColorOp mode)
{
    const MInk ink(target, color, mode);
    radius = CutCornerRadius(rect, radius);
    const MRect centers = rect.Shrunk(radius, radius);
    for (const int y : { rect.top, rect.Bottom() }) {
        ink.Row(y, centers.left, centers.Right() - 1);
        ink.Plot(centers.Right(), y);
    }
    for (const int x : { rect.left, rect.Right() }) {
        ink.Column(x, centers.top, centers.Bottom() - 1);
        ink.Plot(x, centers.Bottom());
    }
    DrawArcs(ink, centers, radius);
}

void MBitmapRaster::FillRoundRectangle(MBitmap& target, const MRect& rect, int radius, MColor color, MColorOp mode)
{
    const MInk ink(target, color, mode);
    radius = CutCornerRadius(rect, radius);
    const MRect centers = rect.Shrunk(radius, radius);
    const MRect visible = rect.Intersected(target.GetClipRect());
    for (int y = visible.top; y <= visible.Bottom(); ++y) {
        const int dy = std::abs(y - std::clamp(y, centers.top, centers.Bottom()));
        if (dy == 0) {
            ink.Row(y, rect.left, rect.Right());
            continue;
        }
        const float inner = static_cast<float>(dy) - 0.5f;
        const int reach = static_cast<int>(std::sqrt(static_cast<float>(radius * radius) - inner * inner) + 0.99f);
        FillRoundRow(ink, centers, radius, y, centers.left - reach, centers.Right() + reach, dy == radius);
    }
}
