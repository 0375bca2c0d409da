#include "editors/shapes/color/MColorButton.h"

#include "editors/shapes/color/ColorState.h"
#include "gui/draw/MDrawer.h"
#include "gui/raster/Blend.h"
#include "gui/window/Rules.h"
#include "io/xml/MXMLElement.h"

MColorButton::MColorButton(MControl* parent, MString name, MLive<MColor> liveColor)
    : MButton(parent, std::move(name))
    , color(std::move(liveColor))
{
    FollowChange(
        *this, [this] { return *color; }, [this] { Invalidate(); });
}

MColorButton::MColorButton(MControl* parent, MString name, MColor ownColor)
    : MColorButton(parent, std::move(name), MLive<MColor>::Local(ownColor))
{
}

void MColorButton::SetColor(MColor newColor)
{
    if (newColor != *color)
        color.Set(newColor);
}

void MColorButton::Paint(MDrawer& drawer)
{
    const MRect swatch = GetContentRectangle().Shrunk(ScaleX(2), ScaleY(2));
    const MColor frame = drawer.GetColor(MStdColor::Shape);
    drawer.Rectangle(swatch, Faded(frame, 140));
    drawer.FillRectangle(swatch.Shrunk(1, 1), color->WithAlpha(frame.alpha));
}

bool MColorButton::SaveState(MXMLElement& element) const
{
    MButton::SaveState(element);
    WriteColorState(element, *color);
    return true;
}

void MColorButton::LoadState(const MXMLElement& element)
{
    MButton::LoadState(element);
    SetColor(ReadColorState(element, *color));
}

void MColorButton::LoadFromXml(const MXMLElement& element)
{
    MButton::LoadFromXml(element);
    SetColor(ReadColorState(element, *color));
}
