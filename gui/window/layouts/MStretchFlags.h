#pragma once

#include "gui/window/layouts/MAxis.h"

// In which directions something has a use for more room. A window can be resized in those of its contents.
struct MStretchFlags {
    bool horizontal = false;
    bool vertical = false;

    static constexpr MStretchFlags Both() { return { .horizontal = true, .vertical = true }; }

    constexpr MStretchFlags Only(MAxis axis) const
    {
        return { horizontal && axis == MAxis::Horizontal, vertical && axis == MAxis::Vertical };
    }
    constexpr MStretchFlags& operator|=(MStretchFlags other)
    {
        return *this = { horizontal || other.horizontal, vertical || other.vertical };
    }
    bool operator==(const MStretchFlags&) const = default;
};
