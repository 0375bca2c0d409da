#pragma once

#include "gui/window/layouts/MLayoutStack.h"

enum class MSide { Left, Top, Right, Bottom };

// A strip along one edge, as thick as its thickest control.
class MLayoutSide : public MLayoutStack {
public:
    MLayoutSide(MControl& owner, MSide side);

    MRect Arrange(const MRect& area) override;
    void ComputeSize(MSizeNeeds& needs, Measure measure) override;
    MStretchFlags GetStretchFlags() const override { return GetStretchFlagsAlong(axis); }

private:
    bool IsAtStart() const { return side == MSide::Left || side == MSide::Top; }
    void FitLonePlasticControl(MSize room);

    MSide side;
};

template <MSide edge>
class MLayoutAt : public MLayoutSide {
public:
    explicit MLayoutAt(MControl& owner)
        : MLayoutSide(owner, edge)
    {
    }
};

using MLayoutLeft = MLayoutAt<MSide::Left>;
using MLayoutTop = MLayoutAt<MSide::Top>;
using MLayoutRight = MLayoutAt<MSide::Right>;
using MLayoutBottom = MLayoutAt<MSide::Bottom>;
