#pragma once

#include "core/text/MString.h"
#include "gui/draw/TextLayout.h"
#include "gui/style/StyleNames.h"

#include <algorithm>

class MDrawer;

// Clamps a size. Markup can ask for any sizes and any number of them, so all sums and products go through here.
constexpr int LimitExtent(std::int64_t pixels)
{
    return static_cast<int>(std::clamp<std::int64_t>(pixels, -unlimitedExtent, unlimitedExtent));
}

// A width or height in markup: "20" pixels at the style's 100 %, "40%", or the name of one of the style's metrics.
struct MSTMLSize {
    enum class Kind { Pixels, Percent, Metric };

    Kind kind = Kind::Pixels;
    int value = 0;
    MLayoutSpace metric = MLayoutSpace::Default;

    bool IsGiven() const { return value != 0 || kind == Kind::Metric; }
    bool IsPercent() const { return kind == Kind::Percent; }
    // The size in pixels. Percentages refer to `whole`.
    int GetWidth(const MDrawer& drawer, int whole = 0) const;
    int GetHeight(const MDrawer& drawer, int whole = 0) const;
    // The size in pixels, limited to `room`. Percentages refer to `room`, and may exceed it.
    int FitWidth(const MDrawer& drawer, int room) const;
    int FitHeight(const MDrawer& drawer, int room) const;
};

MSTMLSize ParseMSTMLSize(const MString& text);
