#pragma once

#include "values/geometry/MRect.h"

// The pixels that take part when a picture is put on another one without scaling.
struct MTransfer {
    MRect area; // in the target
    MPoint start; // the source pixel for the top left corner of `area`

    // Intersects the destination with the clip rectangle and the source. `from` is the source pixel for the
    // destination's top left corner.
    static MTransfer Clip(const MRect& destination, const MRect& clip, MPoint from, MSize sourceSize)
    {
        const MPoint shift = destination.Position() - from;
        const MRect area = destination.Intersected(clip).Intersected(MRect::At(shift, sourceSize));
        return { area, area.Position() - shift };
    }
};
