#include "gui/raster/Blend.h"
#include "gui/raster/MBitmapRaster.h"
#include "gui/raster/RowKernels.h"

#include <climits>
#include <cmath>

namespace {

inline void BlendPixel(MColor& pixel, MColor color, int weight)
{
    pixel = MixQuickly(pixel, color, weight);
}

// Whole numbers from `first` to before `end`.
struct PixelSpan {
    int first = INT_MAX;
    int end = INT_MIN;

    // The whole numbers between low and high, clipped to limits that aren't negative.
    static PixelSpan Between(double low, double high, PixelSpan limits)
    {
        const auto limit = [&](double number) { return std::clamp<double>(number + 1, limits.first, limits.end); };
        return { static_cast<int>(limit(low)), static_cast<int>(limit(high - 1e-6)) };
    }
    bool IsEmpty() const { return first >= end; }
};

// Calls visit(x, rows, from, delta) for every column of every segment, with the rows that the stroke can reach there.
template <typename Visit>
void VisitStrokeColumns(std::span<const MPointD> points, double reach, const MRect& clip, Visit visit)
{
    for (std::size_t i = 0; i < std::max<std::size_t>(points.size() - 1, 1); ++i) {
        const MPointD from = points[i], to = points[std::min(i + 1, points.size() - 1)], delta = to - from;
        if (!std::isfinite(delta.x * delta.x + delta.y * delta.y))
            continue;
        const double left = std::min(from.x, to.x), right = std::max(from.x, to.x);
        const bool isSteep = right - left <= 1; // too narrow for it to matter which part is near a column
        const double slope = isSteep ? 0 : delta.y / delta.x;
        const PixelSpan columns = PixelSpan::Between(left - reach, right + reach, { clip.left, clip.Right() + 1 });
        for (int x = columns.first; x < columns.end; ++x) {
            const double a = isSteep ? from.y : from.y + slope * (std::max(left, x - reach) - from.x);
            const double b = isSteep ? to.y : from.y + slope * (std::min(right, x + reach) - from.x);
            const PixelSpan rows
                = PixelSpan::Between(std::min(a, b) - reach, std::max(a, b) + reach, { clip.top, clip.Bottom() + 1 });
            if (!rows.IsEmpty())
                visit(x, rows, from, delta);
        }
    }
}

} // namespace

void MBitmapRaster::SmoothLine(MBitmap& target, std::span<const MPointD> points, double width, MColor color)
{
    const MRect clip = target.GetClipRect();
    if (points.empty() || clip.IsEmpty() || !(width > 0))
        return;
    const double reach = width / 2 + 0.5;

    // Pass 1: every column knows which of its rows the line may touch, and has room for them.
    struct Column {
        PixelSpan rows;
        std::ptrdiff_t origin = 0; // where its row 0 would be among the distances
    };
    std::vector<Column> columns(clip.width);
    VisitStrokeColumns(points, reach, clip, [&](int x, PixelSpan rows, MPointD, MPointD) {
        PixelSpan& known = columns[x - clip.left].rows;
        known = { std::min(known.first, rows.first), std::max(known.end, rows.end) };
    });
    std::ptrdiff_t count = 0;
    for (Column& column : columns)
        if (!column.rows.IsEmpty()) {
            column.origin = count - column.rows.first;
            count += column.rows.end - column.rows.first;
        }

    // Pass 2: each of those pixels knows the square of its distance from the nearest segment.
    const auto outOfReach = static_cast<float>(reach * reach);
    std::vector<float> distances(count, outOfReach);
    VisitStrokeColumns(points, reach, clip, [&](int x, PixelSpan rows, MPointD from, MPointD delta) {
        const double inverseLength = 1 / std::max(delta.x * delta.x + delta.y * delta.y, 1e-12), dx = x - from.x;
        float* distance = &distances[columns[x - clip.left].origin + rows.first];
        for (int y = rows.first; y < rows.end; ++y, ++distance) {
            const double dy = y - from.y;
            const double along = std::min(std::max((dx * delta.x + dy * delta.y) * inverseLength, 0.0), 1.0);
            const double offX = dx - along * delta.x, offY = dy - along * delta.y;
            *distance = std::min(*distance, static_cast<float>(offX * offX + offY * offY));
        }
    });

    // Pass 3: each is blended once, so joints are no darker than the rest.
    for (int i = 0; i < clip.width; ++i)
        for (int y = columns[i].rows.first; y < columns[i].rows.end; ++y)
            if (const float distance = distances[columns[i].origin + y]; distance < outOfReach) {
                const float coverage = std::min(static_cast<float>(reach) - std::sqrt(distance), 1.0f);
                BlendPixel(target.At(clip.left + i, y), color, static_cast<int>(coverage * color.alpha + 0.5f));
            }
}

void MBitmapRaster::FillColumns(MBitmap& target, int left, std::span<const double> ends, double base, MColor color)
{
    const MRect clip = target.GetClipRect().Intersected({ left, 0, int(ends.size()), target.GetHeight() });
    if (clip.IsEmpty() || std::isnan(base))
        return;
    // From here on rows are measured from their upper edges.
    const auto toEdge = [&](double row) { return std::clamp<double>(row + 0.5, clip.top, clip.Bottom() + 1); };
    const double baseEdge = std::floor(toEdge(base + 0.5));
    const auto getEdge = [&](int x) { return std::isnan(ends[x - left]) ? baseEdge : toEdge(ends[x - left]); };

    // Pass 1: of each block of columns, only the rows that all of them fill are left.
    constexpr int blockWidth = 8;
    std::vector<PixelSpan> blocks;
    PixelSpan allRows;
    for (int blockLeft = clip.left; blockLeft <= clip.Right(); blockLeft += blockWidth) {
        const int blockEnd = std::min(blockLeft + blockWidth, clip.Right() + 1);
        PixelSpan common{ 0, INT_MAX };
        for (int x = blockLeft; x < blockEnd; ++x) {
            common.first = std::max(common.first, static_cast<int>(std::min(getEdge(x), baseEdge) + 0.999));
            common.end = std::min(common.end, static_cast<int>(std::max(getEdge(x), baseEdge)));
        }
        for (int x = blockLeft; x < blockEnd; ++x) {
            const double top = std::min(getEdge(x), baseEdge), bottom = std::max(getEdge(x), baseEdge);
            for (int y = static_cast<int>(top); y < bottom; ++y) {
                if (y == common.first && !common.IsEmpty()) {
                    y = common.end - 1;
                    continue;
                }
                const double coverage = std::min(bottom, y + 1.0) - std::max(top, double(y));
                BlendPixel(target.At(x, y), color, static_cast<int>(coverage * color.alpha));
            }
        }
        blocks.push_back(common);
        if (!common.IsEmpty())
            allRows = { std::min(allRows.first, common.first), std::max(allRows.end, common.end) };
    }

    // Pass 2: those go row by row, with neighbouring blocks in one run.
    const int blockCount = int(blocks.size());
    for (int y = allRows.first; y < allRows.end; ++y)
        for (int block = 0; block < blockCount; ++block) {
            const int runLeft = block * blockWidth;
            while (block < blockCount && y >= blocks[block].first && y < blocks[block].end)
                ++block;
            if (const int length = std::min(block * blockWidth, clip.width) - runLeft; length > 0)
                BlendColorIntoRow(&target.At(clip.left + runLeft, y), length, color, 255);
        }
}
