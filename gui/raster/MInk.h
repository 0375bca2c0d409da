#pragma once

#include "gui/raster/MBitmap.h"
#include "gui/raster/PixelRuns.h"

// Paints one colour into a bitmap in one draw mode. Shapes say where; the ink clips and blends. Both ends of a row or
// column belong to it; when the first lies beyond the last, nothing is drawn.
class MInk {
public:
    MInk(MBitmap& target, MColor color, MColorOp mode)
        : target(target)
        , clip(target.GetClipRect())
        , color(color)
        , run(GetSolidRun(mode))
    {
    }

    const MRect& GetClipRect() const { return clip; }

    void Plot(int x, int y, int coverage = 255) const
    {
        if (clip.Contains(MPoint{ x, y }))
            run(&target.At(x, y), 1, color, coverage);
    }

    void Row(int y, int left, int right) const
    {
        left = std::max(left, clip.left);
        right = std::min(right, clip.Right());
        if (left <= right && y >= clip.top && y <= clip.Bottom())
            run(&target.At(left, y), right - left + 1, color, 255);
    }

    void Column(int x, int top, int bottom) const { Fill(MRect::FromEdges(x, top, x, bottom)); }

    void Fill(const MRect& rect) const
    {
        const MRect area = rect.Intersected(clip);
        for (int y = area.top; y <= area.Bottom(); ++y)
            run(&target.At(area.left, y), area.width, color, 255);
    }

private:
    MBitmap& target;
    MRect clip;
    MColor color;
    SolidRun run;
};
