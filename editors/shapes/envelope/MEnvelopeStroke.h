#pragma once

#include "dsp/MEnvelope.h"
#include "gui/graphs/MGraphTransform.h"

#include <functional>

// One step of the mouse while it draws a curve by hand, or erases it.
struct MEnvelopeStroke {
    // A new point takes the place of those in the swept columns. Where one of these has to stay, it gets the height.
    void DrawAt(MEnvelope& envelope, int maximalPointCount) const;
    void ErasePointsInColumns(MEnvelope& envelope) const;

    MGraphTransform transform;
    std::function<MPointD(MPoint pixel)> toSnappedValue;
    int lastColumn;
    MPoint pixel;
};
