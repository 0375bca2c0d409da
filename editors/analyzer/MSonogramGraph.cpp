/*
 * Stores incoming spectra and renders them lazily as rows of a bitmap that is used as a ring, so
 * that a new spectrum costs one rendered row and no scrolling. AddRows just stores and counts;
 * Paint lets RenderNewRows catch up and then draws the ring in two pieces. A changed transform, or
 * one unset by Rebuild, makes Paint start the picture over from the history. `newCount` must not
 * exceed the size of the history, because rendering counts back from its end.
 */
#include "editors/analyzer/MSonogramGraph.h"

#include "dsp/analyzer/MSpectralAnalyzer.h"
#include "gui/draw/MDrawer.h"

#include <algorithm>
#include <cmath>

MSonogramGraph::MSonogramGraph(const MSpectralAnalyzer& analyzer, MSpectrumDisplay& display)
    : MGraphWithRanges({ .x = audibleLogFrequencies })
    , analyzer(analyzer)
    , display(display)
{
    enabled = false;
}

void MSonogramGraph::AddRows(const std::deque<MSpectrum>& spectra)
{
    if (spectra.empty())
        return;
    // A negative height would turn into a huge number when converted to an unsigned type.
    const std::size_t height = std::max(GetTransform().area.height, 0);
    history.insert(history.end(), spectra.begin(), spectra.end());
    if (history.size() > height)
        history.erase(history.begin(), history.end() - std::ptrdiff_t(height));
    // Without painting, the count would grow past the history, whose oldest entries are dropped
    // above.
    newCount = std::min(newCount + spectra.size(), history.size());
    Invalidate();
}

void MSonogramGraph::Clear()
{
    history.clear();
    picture.Free();
    Rebuild();
}

void MSonogramGraph::Rebuild()
{
    pictureTransform.reset();
    Invalidate();
}

void MSonogramGraph::Paint(MGraphEditor&, MDrawer& drawer)
{
    MGraphTransform transform = GetTransform();
    transform.visible.y = {}; // time can't be zoomed
    const MRect& area = transform.area;
    // An unset optional differs from any transform, so the first paint and Rebuild come here too.
    // It is set again after the picture has been prepared.
    if (pictureTransform != transform) {
        pictureTransform.reset();
        picture.Create(area.Size());
        picture.Fill({});
        oldestRow = 0;
        // With 100 spectra and 300 rows, rows 0 to 99 get filled and `oldestRow` becomes 100. The
        // blank rows 100 to 299 are then drawn first, so the spectra stand at the bottom.
        newCount = std::min<std::size_t>(history.size(), area.height);
        pictureTransform = transform;
    }
    RenderNewRows();

    const auto alpha = static_cast<MDrawer::Alpha>(opacity * 255);
    const int olderRows = area.height - oldestRow;
    drawer.BitBlt({ area.left, area.top, area.width, olderRows }, picture, { 0, oldestRow }, alpha);
    drawer.BitBlt({ area.left, area.top + olderRows, area.width, oldestRow }, picture, {}, alpha);
}

void MSonogramGraph::RenderNewRows()
{
    if (newCount == 0)
        return;
    // The power and the colour mapping are computed once for each palette entry instead of for
    // each pixel.
    std::array<MColor, 512> palette;
    for (std::size_t i = 0; i < palette.size(); ++i) {
        const double share = double(i) / double(palette.size() - 1);
        // A contrast of 0.5 gives the exponent 5: a level of 0.5 falls to about 0.03, while 1
        // stays 1.
        const double level = contrast > 0 ? std::pow(share, 8 * contrast + 1) : share;
        palette[i] = monochrome ? Faded(*monochrome, static_cast<int>(level * 255)) : MapToColor(colors, level);
    }

    std::vector<double> columns(picture.GetWidth());
    MAnalyzerCurve levels;
    for (; newCount > 0; --newCount) {
        // This is the oldest spectrum not yet rendered. The steps below change the copy, so the
        // history keeps its unprocessed values for the next rebuild.
        levels.values = history[history.size() - newCount];
        analyzer.ApplyPrefilter(levels.values);
        display.Process(levels.values);
        display.ToLevels(levels.values);
        display.SampleColumns(levels, *pictureTransform, columns);
        std::ranges::transform(columns, picture.GetRow(oldestRow),
            [&](double level) { return palette[static_cast<int>(MGraphRange{}.Clamp(level) * (palette.size() - 1))]; });
        oldestRow = (oldestRow + 1) % picture.GetHeight();
    }
}
