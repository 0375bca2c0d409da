#pragma once

#include "gui/controls/MStatic.h"

#include <optional>

// A label on a vertical gradient, such as a title. A press posts onNotify; without options.partOfParent it shows the
// link cursor for that. Invalidate it after changing its colours.
class MPanelGradient : public MStatic {
public:
    // A colour of the style, brighter, darker or fainter; or a fixed one.
    struct Shade {
        MStdColor id = MStdColor::Shape;
        float factor = 1;
        std::uint8_t opacity = 255;
        std::optional<MColor> color = {};
    };

    explicit MPanelGradient(MControl* parent, MString name = {}, MContentData content = {});

    MStdCursor GetCursor(MPoint point) const override;

    Shade top{ MStdColor::Light };
    Shade bottom{ MStdColor::Dark };
    std::optional<Shade> leftLine, topLine, rightLine, bottomLine; // of one pixel

protected:
    // Sets the gradient to a faint tint of one colour over the background, with a line along the bottom.
    void TintWith(MStdColor id, std::uint8_t opacity);

    virtual void Click(const MSystemEvent&) { PostNotify(); }

    bool OnEvent(const MSystemEvent& event) override;
    void Paint(MDrawer& drawer) override;
};

// A warning, tinted red.
class MPanelGradientRed : public MPanelGradient {
public:
    explicit MPanelGradientRed(MControl* parent, MString name = {}, MContentData content = {});
};

// A title, tinted dark.
class MPanelGradientBlack : public MPanelGradient {
public:
    explicit MPanelGradientBlack(MControl* parent, MString name = {}, MContentData content = {});
};
