#pragma once

#include "core/text/MString.h"
#include "gui/graphs/MGraphTransform.h"
#include "gui/window/layouts/MAxis.h"

#include <functional>
#include <vector>

class MFont;

// The labels of a scale. It says which of them fit into a strip and where; its hosts paint them. Positions run from 0
// to 1 along the whole axis, to the right or upwards. AxisRenderers.h has the usual scales.
class MAxisRenderer {
public:
    struct Label {
        MString text;
        double position = 0;
        std::vector<double> minorPositions = {}; // of the finer grid lines up to the next label
    };

    struct Mark {
        double pixel = 0;
        double position = 0;
    };
    struct ShownLabel : Mark {
        MString text;
        MRect area; // outside the strip when the position is outside the view
        int index = 0; // in `labels`
    };
    struct Layout {
        std::vector<ShownLabel> labels; // in ascending order
        // With hasGrid: the labels that didn't fit or, when all did, their minor positions.
        std::vector<Mark> gridLines;
    };

    // Chooses and places the labels for a strip. Those at the very ends stay inside the axis; the others are centred on
    // their positions, at least `spacing` apart.
    Layout Arrange(const MFont& font, const MRect& strip, MAxis axis, int spacing, MGraphRange view = {}) const;

    std::vector<Label> labels; // in ascending order
    // Makes a label with a round number at or beside a position, for zoomed views that need more of them. Optional.
    std::function<Label(double position)> labelNear;
    bool hasGrid = false;
};
