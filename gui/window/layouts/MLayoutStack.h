#pragma once

#include "gui/window/layouts/MLayout.h"

// The base of the layouts that put their visible controls in a row or column. Controls with a ratio along the axis
// share what the others leave.
class MLayoutStack : public MLayout {
public:
    void LoadControlAttributes(MControl& control, const MXMLElement& element) override;

protected:
    struct Sums {
        int ratio = 0;
        int fixed = 0; // the extents of controls without a ratio, plus the gap after every control
        int plasticWithRatio = 0;
    };

    MLayoutStack(MControl& owner, MAxis axis)
        : MLayout(owner)
        , axis(axis)
    {
    }

    std::vector<MControl*> GetVisibleControls() const;
    int GetThickness(Measure measure) const; // of the thickest control
    // Sums up the controls, first giving plastic ones their extent at this thickness.
    Sums Accumulate(int thickness, Measure measure);
    // The least length at which every control with a ratio gets at least its own extent.
    int GetMinimalExtent(int fixed, int ratioSum, Measure measure) const;
    void Stack(const MRect& strip);
    MStretchFlags GetStretchFlagsAlong(MAxis direction) const;

    const MAxis axis;

private:
    bool IsFolded(const MControl& control) const; // collapsed along the axis
    int GetOwnExtent(const MControl& control) const; // with its border
    int GetShare(const MControl& control) const;
};
