#pragma once

#include "gui/window/layouts/MLayout.h"

// What the layouts have in common that put their visible controls in a row or column. Controls with a ratio along the
// axis share what the others leave.
class MLayoutStack : public MLayout {
public:
    void LoadControlAttributes(MControl& control, const MXMLElement& element) override;

protected:
    struct Sums {
        int ratio = 0;
        int fixed = 0; // controls that keep their extent, and the gap after every control
        int plasticWithRatio = 0;
    };

    MLayoutStack(MControl& owner, MAxis axis)
        : MLayout(owner)
        , axis(axis)
    {
    }

    std::vector<MControl*> GetVisibleControls() const;
    int GetThickness(Measure measure) const; // of the thickest control
    // Gives plastic controls the extent that they have at this thickness.
    Sums Accumulate(int thickness, Measure measure);
    // At which every control with a ratio gets at least its own extent.
    int GetMinimalExtent(int fixed, int ratioSum, Measure measure) const;
    void Stack(const MRect& strip);
    MStretchFlags GetStretchFlagsAlong(MAxis direction) const;

    const MAxis axis;

private:
    bool IsFolded(const MControl& control) const; // collapsed along the axis
    int GetOwnExtent(const MControl& control) const; // with its border
    int GetShare(const MControl& control) const;
};
