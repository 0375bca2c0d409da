#pragma once

#include "gui/controls/MStatic.h"

#include <optional>

// A patch of colour, with or without a content on it. Invalidate it after changing its fields.
class MColorBox : public MStatic {
public:
    explicit MColorBox(MControl* parent, MString name = {}, MContentData content = {});

    MSize GetContentSize() override;
    MControlLook GetLook() const override;

    MStdColor colorId = MStdColor::Shape;
    std::optional<MColor> color; // takes precedence over colorId
    std::uint8_t opacity = 255;
    int cornerRadius = 0;
    int margin = 0; // on every side

protected:
    void Paint(MDrawer& drawer) override;
};
