#pragma once

#include "editors/analyzer/MSpectrumDisplay.h"
#include "editors/shapes/color/MValueToColor.h"
#include "gui/graphs/MGraphWithRanges.h"
#include "gui/raster/MBitmap.h"

#include <deque>
#include <optional>

class MSpectralAnalyzer;

// The latest spectra as rows of colours: the newest is at the bottom, and pushes the others up. It keeps the spectra
// themselves, so that what has passed follows zoom and settings too.
class MSonogramGraph : public MGraphWithRanges {
public:
    MSonogramGraph(const MSpectralAnalyzer& analyzer, MSpectrumDisplay& display);

    void AddRows(const std::vector<MSpectrum>& spectra); // oldest first
    void Clear();
    // After a change of the display, the prefilter or the fields below.
    void Rebuild();

    void Paint(MGraphEditor& host, MDrawer& drawer) override;

    MValueToColor colors;
    std::optional<MColor> monochrome; // in place of those: the level is its opacity
    double contrast = 0; // to 1: darkens all but the highest levels

private:
    void RenderNewRows();

    const MSpectralAnalyzer& analyzer;
    MSpectrumDisplay& display;
    std::deque<MSpectrum> history; // one for each row at most
    std::size_t newCount = 0; // of those, the ones that aren't in the picture yet

    MBitmap picture; // a ring of rows
    int oldestRow = 0;
    std::optional<MGraphTransform> pictureTransform; // none when it is out of date
};
