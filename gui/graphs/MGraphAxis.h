#pragma once

#include "gui/graphs/MAxisRenderer.h"
#include "values/descriptions/DisplayTexts.h"

#include <functional>
#include <optional>

// One of the three scales of a graph editor. After a change, call the editor's Repaint.
struct MGraphAxis {
    struct GridLine {
        int pixel = 0;
        bool isMajor = false;
    };
    struct Layout {
        std::vector<MAxisRenderer::ShownLabel> labels; // all inside the strip
        std::vector<GridLine> gridLines;
        std::vector<double> snapPositions; // ascending; only a renderer gives any
    };

    // The strip runs beside the graph area and is as long. The distances are in pixels.
    Layout Arrange(
        const MFont& font, const MRect& strip, MAxis direction, MGraphRange view, int gap, int labelDistance) const;
    MString Format(double value) const { return formatter ? formatter(value) : FormatPercents(value); }

    MGraphRange range = {}; // the values at its ends
    std::function<MString(double value)> formatter = {};
    // Without one, and in views of a tenth or less, the formatter labels it at even distances.
    std::optional<MAxisRenderer> renderer = {};
    std::optional<MAxisRenderer> rendererOverride = {}; // for a graph that brings its own scale
    bool showLabels = true;
    int labelSpacing = 30; // of the formatter's labels, at 100 %
    int minorDivisions = 4;
};
