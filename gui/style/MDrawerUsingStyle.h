#pragma once

#include "gui/draw/MDrawerToMBitmap.h"
#include "gui/style/MStyle.h"

// The drawer that a control paints and measures with. It answers from the style, for that control in its state.
class MDrawerUsingStyle : public MDrawerToMBitmap {
public:
    MDrawerUsingStyle(
        MBitmap& target, const MStyle& style, const MControlLook& control = {}, MStdFont font = MStdFont::Normal);
    // Makes a drawer without a target, only for measuring.
    explicit MDrawerUsingStyle(const MStyle& style, const MControlLook& control = {}, MStdFont font = MStdFont::Normal);

    const MBitmap& GetIcon(MStdIcon icon) const override { return style.GetIcon(icon); }
    const MBitmap& GetBitmap(MStdBitmap bitmap) const override { return style.GetBitmap(bitmap); }
    const MFont& GetFont(MStdFont font = controlFont) const override;
    MColor GetColor(MStdColor color) const override { return style.GetColor(color, control); }
    int GetMetric(MLayoutSpace metric) const override { return style.GetMetric(metric); }
    int GetEnabledAlpha() const override;
    int ResizeX(int size) const override { return style.ResizeX(size); }
    int ResizeY(int size) const override { return style.ResizeY(size); }
    MDrawState GetState() const override { return control.state; }
    void SetState(MDrawState state) override { control.state = state; }

private:
    const MStyle& style;
    MControlLook control;
    MStdFont ownFont;
};
