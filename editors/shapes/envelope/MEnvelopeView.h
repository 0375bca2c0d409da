#pragma once

#include "dsp/MEnvelopeComputer.h"
#include "gui/graphs/MGraphTransform.h"

#include <optional>

// Where the parts of a curve stand on the screen, and which of them is under the mouse. It is made for one event or
// one painting. Segments and their handles go by the index of the point at which they start.
struct MEnvelopeView {
    enum class Part { None, Point, Curvature, LeftSmoothing, RightSmoothing, Segment };
    struct Hit {
        Part part = Part::None;
        int index = 0;
    };
    struct Columns {
        int left;
        int right;
    };

    MPoint GetPixel(int index) const;
    // Where a segment's curvature handle stands, in the curve's values; nothing when the segment has none.
    std::optional<MPointD> GetCurvatureHandle(int index) const;
    Columns GetSmoothingHandles(int index) const;
    int Scale(int designed) const { return static_cast<int>(designed * scale + 0.5); }

    std::optional<int> HitTestPoint(MPoint pixel) const;
    std::optional<int> HitTestCurvatureHandle(MPoint pixel) const;
    // Finds the point whose smoothing bar is at the pixel. The bar reaches from handle to handle, across the point
    // itself.
    std::optional<int> HitTestSmoothingHandle(MPoint pixel) const;
    std::optional<int> HitTestSegment(MPoint pixel) const;
    // The part of the curve that a press at this pixel would drag; never a locked point.
    Hit FindDraggable(MPoint pixel) const;

    const MEnvelope& envelope;
    MEnvelopeComputer& computer; // prepared for `envelope`
    MGraphTransform transform;
    double scale = 1; // of the style
};
