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

    // Places labels and grid lines. The strip runs along the graph area and has its length; distances are in pixels.
    Layout Arrange(
        const MFont& font, const MRect& strip, MAxis direction, MGraphRange view, int gap, int labelDistance) const;
    MString Format(double value) const { return formatter ? formatter(value) : FormatPercents(value); }

    MGraphRange range = {}; // the values at the two ends of the axis
    std::function<MString(double value)> formatter = {};
    // Supplies the labels. Without one, or when a tenth of the axis or less is in view, the formatter labels even
    // steps.
    std::optional<MAxisRenderer> renderer = {};
    std::optional<MAxisRenderer> rendererOverride = {}; // for a graph that brings its own scale
    bool showLabels = true;
    int labelSpacing = 30; // of the formatter's labels, at 100 %
    int minorDivisions = 4;
};
