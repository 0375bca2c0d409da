#include "gui/raster/MBitmapRaster.h"
#include "gui/raster/MInk.h"
#include "gui/raster/MultiplyDivide.h"

#include <tuple>

namespace {

// A side that isn't horizontal. It crosses every row from its top end to its bottom end, both included.
struct Edge {
    MPoint top;
    MPoint bottom;
    bool runsDown = false; // as the outline does
    int x = 0; // in the present row

    int GetX(int y) const
    {
        using Long = std::int64_t;
        return static_cast<int>(
            top.x + MultiplyDivide(Long(bottom.x) - top.x, Long(y) - top.y, Long(bottom.y) - top.y));
    }
};

// In the order of their top ends.
std::vector<Edge> CollectEdges(std::span<const MPoint> points)
{
    std::vector<Edge> edges;
    for (std::size_t i = 0; i < points.size(); ++i) {
        const MPoint from = points[(i ? i : points.size()) - 1], to = points[i];
        if (from.y != to.y)
            edges.push_back(from.y < to.y ? Edge{ from, to, true } : Edge{ to, from, false });
    }
    std::ranges::stable_sort(edges, {}, [](const Edge& edge) { return std::tuple(edge.top.y, edge.top.x); });
    return edges;
}

// From left to right; edges in one place keep their order. Few have changed places since the last row.
void SortByX(std::vector<Edge>& edges)
{
    for (auto edge = edges.begin(); edge != edges.end(); ++edge)
        if (edge != edges.begin() && edge->x < edge[-1].x)
            std::rotate(std::ranges::upper_bound(edges.begin(), edge, edge->x, {}, &Edge::x), edge, edge + 1);
}

// A span reaches from its opening edge over the following edges of the other direction.
int FindClosingEdge(std::span<const Edge> edges, int opening)
{
    const int last = static_cast<int>(edges.size()) - 1;
    const auto closes = [&](int index) { return edges[index].runsDown != edges[opening].runsDown; };
    int closing = opening + 1;
    while (closing < last) {
        // Two edges that meet in a tip cancel each other.
        if (edges[closing].x == edges[closing + 1].x && closes(closing) != closes(closing + 1))
            closing += 2;
        else if (closes(closing))
            break;
        else
            ++closing;
    }
    if (closing < last && edges[closing].x != edges[closing - 1].x)
        while (closing < last && closes(closing + 1))
            ++closing;
    return std::min(closing, last);
}

void FillSpans(const MInk& ink, int y, std::span<const Edge> edges)
{
    const MRect& clip = ink.GetClipRect();
    int unpainted = clip.left; // no pixel is painted twice
    for (int opening = 0; opening < std::ssize(edges);) {
        const int closing = FindClosingEdge(edges, opening);
        const int left = std::max(unpainted, edges[opening].x);
        if (left <= clip.Right() && edges[closing].x >= clip.left) {
            const int right = std::clamp(edges[closing].x, left, clip.Right());
            ink.Row(y, left, right);
            unpainted = right + 1;
        }
        opening = closing + 1;
    }
}

} // namespace

void MBitmapRaster::FillPolygon(MBitmap& target, std::span<const MPoint> points, MColor color, MColorOp mode)
{
    const std::vector<Edge> edges = CollectEdges(points);
    const MRect& clip = target.GetClipRect();
    if (edges.empty() || clip.IsEmpty())
        return;

    // Edges that meet in a row keep the order of the row before, so the walk takes a short run-up above the clip.
    constexpr int runUp = 64;
    const MInk ink(target, color, mode);
    std::vector<Edge> crossing;
    auto next = edges.begin();
    for (int y = std::max(next->top.y, clip.top - runUp); y <= clip.Bottom(); ++y) {
        for (; next != edges.end() && next->top.y <= y; ++next)
            crossing.push_back(*next);
        std::erase_if(crossing, [y](const Edge& edge) { return edge.bottom.y < y; });
        if (crossing.empty())
            break;
        for (Edge& edge : crossing)
            edge.x = edge.GetX(y);
        SortByX(crossing);
        if (y >= clip.top)
            FillSpans(ink, y, crossing);
    }
}
