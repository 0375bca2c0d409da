#pragma once

#include "gui/window/layouts/MLayoutClient.h"

#include <array>

// A frame of four strips with a cell in each corner, as scroll bars have it. It leaves the middle.
class MLayoutCorner : public MLayout {
public:
    enum Corner { TopLeft, TopRight, BottomLeft, BottomRight };

    explicit MLayoutCorner(MControl& owner);

    // Centres a control in a corner, replacing the one that was there.
    void SetCorner(Corner corner, MControl& control);
    // Does nothing: controls go to a corner or to one of the strips.
    void AddControl(MControl&) override { }
    void Remove(MControl& control) override;

    MRect Arrange(const MRect& area) override;
    void ComputeSize(MSizeNeeds& needs, Measure measure) override;
    MStretchFlags GetStretchFlags() const override;
    void LoadControlAttributes(MControl& control, const MXMLElement& element) override;

    MLayoutVertical left;
    MLayoutVertical right;
    MLayoutHorizontal top;
    MLayoutHorizontal bottom;

private:
    struct Extents {
        int left, top, right, bottom;
        MSize middle;
    };

    Extents ComputeExtents();
    int Count(Corner a, Corner b) const { return (corners[a] != nullptr) + (corners[b] != nullptr); }

    std::array<MControl*, 4> corners = {};
};
