#pragma once

#include "gui/values/MDraggableValue.h"
#include "gui/window/layouts/MLayoutSide.h"

// Nothing but a small triangle that slides along one edge and points outwards, as beside the axis of a graph.
class MArrowSlider : public MDraggableValue {
public:
    explicit MArrowSlider(MControl* parent, MString name = {}, MValueHandle value = {}, MSide edge = MSide::Top);

    MSize GetContentSize() override { return {}; }
    MStretchFlags GetStretchFlags() const override { return MStretchFlags::Both().Only(GetDragAxis()); }
    void WriteHelp(MXMLElement& help) const override;

protected:
    MAxis GetDragAxis() const override;
    void Paint(MDrawer& drawer) override;

private:
    const MSide edge;
};
