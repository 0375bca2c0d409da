#pragma once

#include "gui/controls/MButton.h"
#include "values/MLive.h"

// A button that shows a colour: a live one, or its own.
class MColorButton : public MButton {
public:
    MColorButton(MControl* parent, MString name, MLive<MColor> color);
    explicit MColorButton(MControl* parent, MString name = {}, MColor color = MColor::FromRGB(0));

    MColor GetShownColor() const { return *color; }
    void SetColor(MColor newColor); // doesn't notify

    MSize GetContentSize() override { return { ScaleX(32), ScaleY(16) }; }
    bool SaveState(MXMLElement& element) const override;
    void LoadState(const MXMLElement& element) override;
    void LoadFromXml(const MXMLElement& element) override;

protected:
    void Paint(MDrawer& drawer) override;

    const MLive<MColor> color;
};
