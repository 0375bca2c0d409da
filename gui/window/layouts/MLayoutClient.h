#pragma once

#include "gui/window/layouts/MLayoutStack.h"

// A row or column over the whole area. It leaves nothing.
class MLayoutClient : public MLayoutStack {
public:
    MLayoutClient(MControl& owner, MAxis axis)
        : MLayoutStack(owner, axis)
    {
    }

    MRect Arrange(const MRect& area) override;
    void ComputeSize(MSizeNeeds& needs, Measure measure) override;
    MStretchFlags GetStretchFlags() const override;
};

template <MAxis direction>
class MLayoutAlong : public MLayoutClient {
public:
    explicit MLayoutAlong(MControl& owner)
        : MLayoutClient(owner, direction)
    {
    }
};

using MLayoutHorizontal = MLayoutAlong<MAxis::Horizontal>;
using MLayoutVertical = MLayoutAlong<MAxis::Vertical>;
