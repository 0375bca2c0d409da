#pragma once

#include "gui/raster/MColorOp.h"
#include "gui/style/StyleNames.h"
#include "values/geometry/MColor.h"
#include "values/geometry/MRect.h"

// Where a style wants the buttons and the text of a caption, and how the text looks. The style paints only the bar.
struct MCaptionLayout {
    MColor textColor = MColor::FromRGB(0xFFFFFF); // before MStyle::ApplyStateAlpha
    MColorOp textOp = MColorOp::Alphablend;
    MStdFont font = MStdFont::Normal;
    bool centerText = true;
    int textOffset = 0; // downwards

    int height = 0; // what the caption takes from the control
    int topBorder = 0; // taken in addition, in a control without a window border
    int imageHeight = 0; // of the painted bar
    int contentLeftBorder = 0;
    int contentTopBorder = 0;
    int contentRightBorder = 0;
    int contentBottomBorder = 0;

    // The part of the bar that holds text and buttons, in a control of that width.
    MRect GetContentRectangle(int width) const
    {
        return { contentLeftBorder, contentTopBorder, width - contentLeftBorder - contentRightBorder,
            imageHeight - contentTopBorder - contentBottomBorder };
    }
};
