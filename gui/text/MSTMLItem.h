#pragma once

#include "gui/text/MSTMLPaintContext.h"
#include "values/geometry/MRect.h"

// A piece of a styled-text document that takes a band of its container's width: a paragraph, a table row or an object.
class MSTMLItem {
public:
    using Context = MSTMLPaintContext;

    virtual ~MSTMLItem() = default;

    // The width of the widest line and the total height, when wrapped to `width`.
    virtual MSize Measure(const Context& context, int width) = 0;
    virtual int GetMinimalWidth(const Context& context) = 0;
    // Whether the height depends on the width.
    virtual bool CanWrap() const = 0;

    // Computes the band's height; call it before Paint. Percent heights refer to heightLimit, which doesn't clip
    // anything.
    int Layout(const Context& context, int width, int heightLimit)
    {
        return height = Arrange(context, width, heightLimit);
    }
    int GetHeight() const { return height; }
    // `inverted` means light on dark.
    virtual void Paint(const Context& context, MDrawer& drawer, const MRect& band, bool inverted) = 0;

private:
    virtual int Arrange(const Context& context, int width, int heightLimit) = 0;

    int height = 0;
};
