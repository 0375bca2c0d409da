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
    std::optional<MPointD> GetCurvatureHandle(int index) const; // a value; nothing where the segment has none
    Columns GetSmoothingHandles(int index) const;
    int Scale(int designed) const { return static_cast<int>(designed * scale + 0.5); }

    std::optional<int> HitTestPoint(MPoint pixel) const;
    std::optional<int> HitTestCurvatureHandle(MPoint pixel) const;
    std::optional<int> HitTestSmoothingHandle(MPoint pixel) const; // the point itself belongs to it
    std::optional<int> HitTestSegment(MPoint pixel) const;
    // What a press would drag: nothing that is locked.
    Hit FindDraggable(MPoint pixel) const;

    const MEnvelope& envelope;
    MEnvelopeComputer& computer; // prepared for it
    MGraphTransform transform;
    double scale = 1; // of the style
};
