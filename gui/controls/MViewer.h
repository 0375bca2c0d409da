#pragma once

#include "gui/controls/MScroller.h"
#include "gui/text/MContentData.h"

class MStatic;

// A text of any length, wrapped to its width, with a scroll bar.
class MViewer : public MScroller {
public:
    enum class Size { Given, FitText }; // by its layout; or a block that is pleasant to read, if the text is that long

    MViewer(MControl* parent, MString name, MContentData content, Size size = Size::Given);

    // And scrolls to its start.
    void SetContentData(MContentData content);

    MSize GetContentSize() override;

private:
    MStatic* text;
    Size sizing;
};
