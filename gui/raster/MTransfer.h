#pragma once

#include "values/geometry/MRect.h"

// The pixels that take part when a picture is put on another one without scaling.
struct MTransfer {
    MRect area; // in the target
    MPoint start; // the source's pixel for its top left corner

    // What lies in the destination, in the clip rectangle and on the source, whose pixel `from` is meant for the top
    // left corner of the destination.
    static MTransfer Clip(const MRect& destination, const MRect& clip, MPoint from, MSize sourceSize)
    {
        const MPoint shift = destination.Position() - from;
        const MRect area = destination.Intersected(clip).Intersected(MRect::At(shift, sourceSize));
        return { area, area.Position() - shift };
    }
};
