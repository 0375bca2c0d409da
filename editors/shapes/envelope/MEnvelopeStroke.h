#pragma once

#include "dsp/MEnvelope.h"
#include "gui/graphs/MGraphTransform.h"

#include <functional>

// One step of the mouse while it draws a curve by hand, or erases it.
struct MEnvelopeStroke {
    // Replaces the points in the swept columns by a new one. A point that can't be deleted is moved to its height
    // instead.
    void DrawAt(MEnvelope& envelope, int maximalPointCount) const;
    void ErasePointsInColumns(MEnvelope& envelope) const;

    MGraphTransform transform;
    std::function<MPointD(MPoint pixel)> toSnappedValue;
    int lastColumn;
    MPoint pixel;
};
