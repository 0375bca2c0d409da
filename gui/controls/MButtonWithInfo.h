#pragma once

#include "gui/controls/MButton.h"

// A button with a bold caption over an explanation, beside an icon. Both texts are markup.
class MButtonWithInfo : public MButton {
public:
    MButtonWithInfo(
        MControl* parent, MString name, const MString& caption, const MString& info, std::optional<MStdIcon> icon = {});

protected:
    void OnContentChanged(MContentData& changed) override { changed.alignment = MAlignment::Left; }
};
