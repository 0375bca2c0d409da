/*
 * Draws a curve from one value per pixel column. A derived class computes the values, Paint
 * converts them to rows, and the fill is drawn before the line so that the line stays on top. The
 * buffers are members because GetPixels and the next ComputeValues use what the last paint left.
 */
#include "gui/graphs/MFunctionGraph.h"

#include "gui/draw/MClipScope.h"
#include "gui/graphs/MGraphEditor.h"
#include "gui/raster/Blend.h"

#include <cmath>

void MFunctionGraph::Paint(MGraphEditor& host, MDrawer& drawer)
{
    const MGraphRange range = GetRanges().y;
    const MGraphTransform transform = host.GetTransform(GetRanges());
    const MRect& area = transform.area;
    const MClipScope clip(drawer, area);
    // Leaves the buffers untouched, so GetPixels still returns the last curve that was painted.
    if (clip.IsEmpty())
        return;

    columnValues.resize(area.width);
    rows.resize(area.width);
    pixels.resize(area.width);
    ComputeValues(transform, columnValues);
    for (int i = 0; i < area.width; ++i) {
        // NaN is replaced before clamping, which also brings infinite values to an end of the
        // range.
        rows[i] = transform.ToPixelY(range.Clamp(std::isnan(columnValues[i]) ? baseline : columnValues[i]));
        pixels[i] = { double(area.left + i), rows[i] };
    }

    const MColor lineColor = GetColor(drawer);
    if (showFill)
        drawer.FillColumns(area.left, rows, transform.ToPixelY(baseline), Faded(lineColor, fillAlpha));
    if (showLine)
        drawer.SmoothLine(pixels, drawer.ResizeY(thick ? 200 : 100) / 100.0, lineColor);
}
