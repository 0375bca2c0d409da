#pragma once

#include "gui/graphs/MGraphTransform.h"
#include "values/geometry/MColor.h"

#include <span>
#include <vector>

class MBitmap;

struct MWaveformLook {
    enum class Scale { Linear, Absolute, Squared, Decibels90, Decibels120 };

    bool isVertical = false; // time runs upwards instead of to the right
    MGraphRange values = { -1, 1 }; // the range shown, after scaling; its maximum is at the top or on the left
    Scale scale = Scale::Linear;
    // The colours of the channels. A sound with a single channel is drawn in black.
    MColor evenChannels = {};
    MColor oddChannels = {};
};

// Draws the samples of each channel over the whole bitmap, which may be transparent. An empty bitmap raises.
void RenderWaveformImage(
    const std::vector<std::span<const float>>& channels, MBitmap& bitmap, const MWaveformLook& look);
