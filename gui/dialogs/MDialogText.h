#pragma once

#include "gui/controls/MStaticMultiLine.h"

// The text of a message, which asks for the room that it needs as a block: wider than high, and never more than half as
// wide as the screen, even if a long path has to be broken for that.
class MDialogText : public MStaticMultiLine {
public:
    MDialogText(MControl* parent, MString name, MContentData text);

    MSize GetContentSize() override;
};
