#pragma once

#include "gui/window/layouts/MAxis.h"

// The needs of one control's layouts so far, as they take their strips one after the other.
struct MSizeNeeds {
    MSize consumed; // taken by strips at the edges, with their spacing
    MSize rest; // still needed between them
    // The spacing after the last strips, which is dropped unless something follows them.
    MSize trailStart; // left and top
    MSize trailEnd; // right and bottom

    // Takes a strip of that thickness along the axis. Returns by how much it exceeds the room that was needed before.
    int Consume(MAxis axis, int thickness)
    {
        const int beyond = std::max(0, thickness - Along(axis, rest));
        Along(axis, consumed) += thickness;
        Along(axis, rest) = std::max(0, Along(axis, rest) - thickness);
        return beyond;
    }
    void Require(MAxis axis, int extent) { Along(axis, rest) = std::max(Along(axis, rest), extent); }
    void ClearTrails() { trailStart = trailEnd = {}; }
};
