#pragma once

#include "gui/draw/MDrawer.h"
#include "gui/style/MStyle.h"
#include "gui/style/definition/MStyleSource.h"

// The lines between the items of a tree, and the marks of those that have children. The style gives the states' alphas.
struct MTreeLines {
    void Read(const MXMLElement& element, const MStyleSource& source);
    void DrawExpander(const MStyle& style, MDrawer& drawer, const MRect& area, MPoint center, bool expanded) const;
    void DrawLine(const MStyle& style, MDrawer& drawer, MPoint from, MPoint to) const;

    MColor lineColor = MColor::FromARGB(0xA0000000);
    // Without these pictures the mark is a disc with a plus or a minus.
    MBitmap collapsedIcon;
    MBitmap expandedIcon;
    MColor fillColor = MColor::FromARGB(0xC0C0C0C0);
    int crossOffset = 3; // from the edges of the mark to the ends of its lines
};
