#pragma once

#include "gui/text/MSTMLItem.h"
#include "gui/text/MSTMLSize.h"
#include "gui/text/ObjectLayoutNames.h"

class MSTMLAttributes;

// Something in a box: in a line of text at its natural size, or in a band of its own. The width and height that the
// markup gives it can only enlarge it.
class MSTMLObject : public MSTMLItem {
public:
    virtual void Read(const MSTMLAttributes& attributes);
    virtual MSize GetNaturalSize(const Context&) const { return { 1, 1 }; }

    MSize Measure(const Context& context, int) override;
    int GetMinimalWidth(const Context& context) override { return GetNaturalSize(context).width; }
    bool CanWrap() const override { return false; }
    void Paint(const Context& context, MDrawer& drawer, const MRect& box, bool inverted) override;

protected:
    MSTMLSize width;

private:
    int Arrange(const Context& context, int, int) override { return Measure(context, 0).height; }
    virtual void PaintObject(const Context& context, MDrawer& drawer, const MRect& area, bool inverted) const = 0;

    MSTMLSize height;
    MHorizontalObjectLayout alignment = MHorizontalObjectLayout::Left;
    MVerticalObjectLayout verticalAlignment = MVerticalObjectLayout::Center;
};
