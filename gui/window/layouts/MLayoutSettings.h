#pragma once

#include "gui/draw/MAlignment.h"
#include "values/geometry/MPoint.h"
#include "values/geometry/MSize.h"

// A control's settings for the layouts. Changes take effect with the next layout pass.
struct MLayoutSettings {
    // In its parent's layout
    MPoint ratio = { 100, 100 }; // its share of the free room; 0 keeps its own width or height
    MPoint border = {}; // kept free on both sides
    MAlignment placement = MAlignment::Left; // in a cell that it doesn't fill
    int space = 0; // after it in a stack, beyond the layout's spacing
    int columnSpan = 1; // in a grid
    int rowSpan = 1;
    bool saveRatio = false;

    // Its place
    MPoint offset = {}; // added to its position, for scrolling
    bool noLayoutOffset = false; // ignore `offset` while a layout places the control
    bool overlay = false; // placed on its parent as a whole, even over the caption, and takes no room

    // Its minimal size
    MSize minimalClientSize = {}; // at 100 %. The way to give a control a size of its own.
    bool isForText = false; // the width of minimalClientSize grows with the text
    bool autoDetectMinimalSize = true; // the size pass stores the minimal size that it computes
    bool keepMinimalSize = false; // the size pass uses the stored minimal size instead
    bool layoutsCount = true;
    bool childrenExtentCount = true; // children that no layout places count towards the minimal size
    bool ratiosFromMinimalSize = false;

    // Its size
    bool styleSized = true; // starts at its type's default, and the size pass may change it
    bool sizeIsMinimal = false; // otherwise the size pass only lets it grow
    bool adaptSize = true; // takes part in MControl::AdaptSizeTree
    bool plastic = false; // height and width follow from each other, as those of wrapped text do
    bool plasticAdaptSize = false; // width and height are chosen to give about the screen's aspect ratio
    float aspectRatio = 1; // a factor on that aspect ratio
};
