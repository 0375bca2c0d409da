#pragma once

#include "gui/graphs/MGraph.h"

// A graph with its own value ranges, which it spreads over the whole length of its host's axes.
class MGraphWithRanges : public MGraph {
public:
    explicit MGraphWithRanges(MGraphRanges ranges = {})
        : ranges(ranges)
    {
    }

    MGraphRanges GetRanges() const override { return ranges; }
    // For the host's present view. Without a host its area is empty.
    MGraphTransform GetTransform() const;

    MGraphRanges ranges;
};
