#pragma once

#include "values/geometry/MRect.h"

class MDrawer;

// A content that paints itself. All sizes are without the content's borders.
class MContentPainter {
public:
    virtual ~MContentPainter() = default;

    virtual void Paint(MDrawer& drawer, const MRect& area) const = 0;
    virtual MSize Measure(const MDrawer& drawer) const = 0;

    // Only a painter whose height depends on its width needs these.
    virtual bool CanWrap() const { return false; }
    virtual MSize MeasureForWidth(const MDrawer& drawer, int /*width*/) const { return Measure(drawer); }
    virtual int GetWidthForHeight(const MDrawer& drawer, int /*height*/) const { return Measure(drawer).width; }
    virtual int GetMinimalWidth(const MDrawer& drawer) const { return Measure(drawer).width; }
};
