#pragma once

#include "gui/window/MControlContent.h"

// A label: it shows a content and does nothing else. With layout.ratio.x = 0 it keeps its width.
class MStatic : public MControlContent {
public:
    explicit MStatic(MControl* parent, MString name = {}, MContentData content = {});
    MStatic(MControl* parent, MString name, const MString& text); // on one line

    void SetText(const MString& text); // keeps the font and the alignment
};

// Puts a new label, followed by the control, into the last layout of the control's parent, or into a new grid of two
// columns. The label is named after the control, and is enabled and shown with it.
MStatic& CreateLabel(MContentData content, MControl& control);
MStatic& CreateLabel(const MString& text, MControl& control);
