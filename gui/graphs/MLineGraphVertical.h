#pragma once

#include "gui/graphs/MGraphWithRanges.h"

#include <functional>

// Marks a value with a vertical line, which can be dragged sideways within the range.
class MLineGraphVertical : public MGraphWithRanges {
public:
    // `values` are those at the two ends of the whole axis.
    explicit MLineGraphVertical(MGraphRange values = {})
        : MGraphWithRanges({ .x = values })
    {
    }

    void Paint(MGraphEditor& host, MDrawer& drawer) override;
    bool ProcessEvent(MGraphEditor& host, const MSystemEvent& event) override;
    std::optional<MStdCursor> GetCursor(const MGraphEditor& host, MPoint point) const override;

    std::function<double()> getValue; // without it there is no line
    std::function<void(double)> setValue; // at every step of a drag
    std::function<void(bool isDragging)> onDrag; // optional: before the first step and after the last
    bool thick = false;

private:
    int GetColumn() const;
    bool IsNear(MPoint point) const;
    void SetDragging(bool dragging);

    bool isDragging = false;
    double valueBeforeDrag = 0; // what Escape restores
};

// A vertical line whose value is the decimal logarithm of a frequency from 20 Hz to 20 kHz.
class MLineGraphVerticalLogFrequency : public MLineGraphVertical {
public:
    MLineGraphVerticalLogFrequency()
        : MLineGraphVertical(audibleLogFrequencies)
    {
    }
};
