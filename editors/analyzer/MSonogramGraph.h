#pragma once

#include "editors/analyzer/MSpectrumDisplay.h"
#include "editors/shapes/color/MValueToColor.h"
#include "gui/graphs/MGraphWithRanges.h"
#include "gui/raster/MBitmap.h"

#include <deque>
#include <optional>

class MSpectralAnalyzer;

// The latest spectra as rows of colours: the newest is at the bottom, and pushes the others up. It keeps the spectra
// themselves, so that older rows follow zoom and settings too.
class MSonogramGraph : public MGraphWithRanges {
public:
    MSonogramGraph(const MSpectralAnalyzer& analyzer, MSpectrumDisplay& display);

    void AddRows(const std::deque<MSpectrum>& spectra); // oldest first
    void Clear();
    // Renders all rows anew. Call it after a change of the display, the prefilter or the fields below.
    void Rebuild();

    void Paint(MGraphEditor& host, MDrawer& drawer) override;

    MValueToColor colors;
    std::optional<MColor> monochrome; // one colour in place of `colors`, with the level as its opacity
    double contrast = 0; // 0 to 1: darkens all but the highest levels

private:
    void RenderNewRows();

    const MSpectralAnalyzer& analyzer;
    MSpectrumDisplay& display;
    std::deque<MSpectrum> history; // at most one spectrum for each pixel row
    std::size_t newCount = 0; // how many of them aren't in the picture yet

    MBitmap picture; // a ring of rows
    int oldestRow = 0;
    std::optional<MGraphTransform> pictureTransform; // unset when the picture is out of date
};
