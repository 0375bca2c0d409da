#pragma once

#include "gui/text/MSTMLPaintContext.h"
#include "values/geometry/MRect.h"

// A piece of a styled-text document that takes a band of its container's width: a paragraph, a table row or an object.
class MSTMLItem {
public:
    using Context = MSTMLPaintContext;

    virtual ~MSTMLItem() = default;

    // The widest line and the height, in that width.
    virtual MSize Measure(const Context& context, int width) = 0;
    virtual int GetMinimalWidth(const Context& context) = 0;
    // Whether the height depends on the width.
    virtual bool CanWrap() const = 0;

    // Comes before painting, and decides the height of the band. Percents are taken of the limit, which cuts nothing.
    int Layout(const Context& context, int width, int heightLimit)
    {
        return height = Arrange(context, width, heightLimit);
    }
    int GetHeight() const { return height; }
    // Inverted is light on dark.
    virtual void Paint(const Context& context, MDrawer& drawer, const MRect& band, bool inverted) = 0;

private:
    virtual int Arrange(const Context& context, int width, int heightLimit) = 0;

    int height = 0;
};
