#pragma once

#include "gui/controls/MScroller.h"
#include "gui/text/MContentData.h"

class MStatic;

// A text of any length, wrapped to its width, with a scroll bar.
class MViewer : public MScroller {
public:
    // Given: the layout decides the size; FitText: a block that is pleasant to read, smaller for a short text.
    enum class Size { Given, FitText };

    MViewer(MControl* parent, MString name, MContentData content, Size size = Size::Given);

    // Replaces the text and scrolls to its start.
    void SetContentData(MContentData content);

    MSize GetContentSize() override;

private:
    MStatic* text;
    Size sizing;
};
