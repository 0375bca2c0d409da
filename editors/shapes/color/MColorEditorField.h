#pragma once

#include "gui/raster/MBitmap.h"
#include "gui/window/MControl.h"

// Picks hue, saturation and value with the mouse: one of them on a bar, the other two in the square beside it. It posts
// onNotify when the user has picked.
class MColorEditorField : public MControl {
public:
    enum class Mode { Hue, Saturation, Value }; // what the bar edits

    explicit MColorEditorField(MControl* parent, MString name = {});

    MColor::HSV GetHSV() const { return hsv; }
    void SetHSV(MColor::HSV newHSV);
    Mode GetMode() const { return mode; }
    void SetMode(Mode newMode);

    MSize GetContentSize() override;
    MStretchFlags GetStretchFlags() const override { return {}; }

protected:
    bool OnEvent(const MSystemEvent& event) override;
    void Paint(MDrawer& drawer) override;

private:
    // The three components, sorted by where they are shown. Each grows to the right or upwards.
    struct Place {
        int x;
        int y;
        int bar;
    };

    Place ToPlace(MColor::HSV color) const;
    MColor::HSV ToHSV(Place place) const;
    MRect GetSquare() const;
    MRect GetBar() const;
    void Pick(MPoint point);
    void RenderGradient();
    void RenderGradientBar();

    MColor::HSV hsv = { 0, 128, 128 };
    Mode mode = Mode::Hue;
    bool isBarHeld = false;
    MBitmap squareImage; // empty when it has to be rendered anew
    MBitmap barImage;
};
