/*
 * Holds a spectrum in two forms, processed magnitudes and display levels, and draws the levels as
 * a curve and a colour strip. Update fills the magnitudes and Show derives the levels from them,
 * so both must have run before painting or FindPeaks can reflect a new spectrum. FindPeaks needs
 * the two together: magnitudes decide what is a peak, and levels decide its height and rank.
 */
#include "editors/analyzer/MSpectrumGraph.h"

#include "gui/draw/MClipScope.h"
#include "gui/graphs/MGraphEditor.h"
#include "gui/raster/MBitmap.h"

#include <algorithm>

MSpectrumGraph::MSpectrumGraph(MSpectrumDisplay& display)
    : MFunctionGraph({ .x = audibleLogFrequencies })
    , display(display)
{
    enabled = false;
    fillAlpha = 58; // a spectrum is the quietest thing in a graph
}

float MSpectrumGraph::Update(const MSpectrum& spectrum, double decay)
{
    curve.Update(spectrum, decay);
    display.Process(curve.values);
    // Taken after Process, so slope, gain and smoothing count in the reference that the editor
    // finds from these maxima.
    return curve.GetMaximum();
}

void MSpectrumGraph::Show(float reference)
{
    curve.Normalize(reference);
    MSpectrum next = curve.values;
    display.ToLevels(next);
    // A curve that moves far below the display, as a decaying one does for long, needs no painting.
    const auto looksTheSame = [](float a, float b) { return a == b || std::max(a, b) < -0.05f; };
    // Levels of -0.2 and -0.4 look the same, but -0.2 and 0.1 don't, since the curve enters the
    // display. The new levels are stored in either case.
    if (!std::ranges::equal(next, levels.values, looksTheSame))
        Invalidate();
    levels.values = next;
}

std::vector<MSpectrumGraph::Peak> MSpectrumGraph::FindPeaks() const
{
    constexpr std::size_t maximalPeaks = 4;
    const MSpectrum& magnitudes = curve.values;
    const float maximum = curve.GetMaximum();
    std::vector<Peak> peaks;
    // Two neighbours are read on both sides, so the outermost points are left out. A nearly silent
    // spectrum has no peaks.
    for (int i = 2; maximum > 1e-10f && i < displayPointCount - 2; ++i) {
        // A tenth of the maximum is 20 dB below it. The point must exceed all four neighbours, so
        // a flat top gives no peak.
        if (magnitudes[i]
            <= std::max({ maximum / 10, magnitudes[i - 2], magnitudes[i - 1], magnitudes[i + 1], magnitudes[i + 2] }))
            continue;
        // A peak below the bottom of the display is skipped, even if it is within 20 dB of the
        // maximum.
        const double level = levels.values[i];
        if (level > 0)
            peaks.push_back({ .logFrequency
                = display.GetLogFrequency(i + FindVertex(levels.values[i - 1], level, levels.values[i + 1])),
                .level = level,
                .hertz = std::pow(10, display.GetLogFrequency(curve.FindOriginalPeak(i))) });
    }
    // Equal levels stay in order of frequency, so the choice among them doesn't depend on the
    // sorting.
    std::ranges::stable_sort(peaks, std::greater(), &Peak::level);
    peaks.resize(std::min(peaks.size(), maximalPeaks));
    return peaks;
}

void MSpectrumGraph::ComputeValues(const MGraphTransform& transform, std::span<double> values)
{
    display.SampleColumns(levels, transform, values);
}

void MSpectrumGraph::Paint(MGraphEditor& host, MDrawer& drawer)
{
    // The strip is painted first so that the curve lies on top of it.
    if (look.showsColorValues)
        PaintStrip(drawer);
    MFunctionGraph::Paint(host, drawer);
}

void MSpectrumGraph::PaintStrip(MDrawer& drawer) const
{
    const MGraphTransform transform = GetTransform();
    const MRect& area = transform.area;
    const int height = drawer.ResizeY(10);
    const bool isFull = look.fillsWithColorValues;
    // With a last row of 299 and a height of 10, strip 0 starts at 290 and strip 1 at 280. High
    // strip rows may leave the area, which the clipping below handles.
    const MRect strip
        = isFull ? area : MRect{ area.left, area.Bottom() + 1 - (stripRow + 1) * height, area.width, height };
    const MClipScope clip(drawer, strip.Intersected(area));
    if (clip.IsEmpty())
        return;

    std::vector<double> columns(area.width);
    display.SampleColumns(levels, transform, columns);
    const int alpha = GetColor(drawer).alpha / (isFull ? 2 : 1);
    // The colours differ only from column to column, so one row of pixels serves as a pattern for
    // the strip's whole height.
    MBitmap row({ area.width, 1 });
    for (int x = 0; x < area.width; ++x)
        row.At(x, 0) = Faded(MapToColor(stripColors, columns[x]), alpha);
    drawer.PatBlt(strip, row, row.GetRect());
}
