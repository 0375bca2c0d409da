#pragma once

#include "gui/raster/RowKernels.h"
#include "values/geometry/MRect.h"

#include <vector>

// One direction of a stretched transfer: where in the source each visible column, or each row, is taken from.
class MStretchAxis {
public:
    struct Range {
        int first = 0;
        int last = 0;

        int Count() const { return last - first + 1; }
    };
    struct Layout {
        Range destination;
        Range clip;
        Range part; // of the source
        int sourceLength = 0;
    };

    // Dimming weights add up to 255/256, as in the draw modes; Exact ones, for surfaces, add up to 1.
    enum class Weights { Dimming, Exact };

    // The ends of the destination show the ends of the part. Where the part leaves the source, the destination is cut.
    static MStretchAxis ScaleByEnds(const Layout& layout);
    // Every pixel of the part gets the same room, wherever the clip is.
    static MStretchAxis ScaleEvenly(const Layout& layout);
    // Tiles the part, beginning at the start of the destination.
    static MStretchAxis Repeat(const Layout& layout, Weights weights);

    int GetStart() const { return start; } // in the target
    std::span<const BilinearTap> GetTaps() const { return taps; }

private:
    void AddTap(int sourceLength, int pixel, int towardsNext, int weightSum);

    int start = 0;
    std::vector<BilinearTap> taps;
};
