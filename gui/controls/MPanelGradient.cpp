#include "gui/controls/MPanelGradient.h"

#include "gui/draw/MDrawer.h"
#include "gui/raster/Blend.h"

namespace {

MColor Resolve(const MPanelGradient::Shade& shade, const MDrawer& drawer)
{
    if (shade.color)
        return *shade.color;
    const MColor color = drawer.GetColor(shade.id);
    const auto scale = [&](int channel) { return ClampToByte(int(channel * shade.factor)); };
    return Faded({ scale(color.blue), scale(color.green), scale(color.red), color.alpha }, shade.opacity);
}

} // namespace

MPanelGradient::MPanelGradient(MControl* parent, MString name, MContentData content)
    : MStatic(parent, std::move(name), std::move(content))
{
    SetControlType(MControlType::NoBackground);
}

MStdCursor MPanelGradient::GetCursor(MPoint point) const
{
    return options.partOfParent ? MStatic::GetCursor(point) : MStdCursor::Link;
}

bool MPanelGradient::OnEvent(const MSystemEvent& event)
{
    if (event.type != MSystemEvent::LeftDown)
        return MStatic::OnEvent(event);
    Click(event);
    return false;
}

void MPanelGradient::Paint(MDrawer& drawer)
{
    MRect rest = MRect::OfSize(GetSize());
    const auto paintLine = [&](const std::optional<Shade>& shade, const MRect& line, const MRect& remainder) {
        if (!shade)
            return;
        drawer.FillRectangle(line, Resolve(*shade, drawer));
        rest = remainder;
    };
    const auto& [x, y, width, height] = rest;
    paintLine(leftLine, { x, y, 1, height }, { x + 1, y, width - 1, height });
    paintLine(topLine, { x, y, width, 1 }, { x, y + 1, width, height - 1 });
    paintLine(rightLine, { rest.Right(), y, 1, height }, { x, y, width - 1, height });
    paintLine(bottomLine, { x, rest.Bottom(), width, 1 }, { x, y, width, height - 1 });

    drawer.FillRectangleGradient(rest, Resolve(top, drawer), Resolve(bottom, drawer), MGradientDirection::TopToBottom);
    MStatic::Paint(drawer);
}

void MPanelGradient::TintWith(MStdColor id, std::uint8_t opacity)
{
    top = { .id = id, .opacity = Weigh(opacity, 128) };
    bottom = { .id = id, .opacity = opacity };
    bottomLine = { .id = id, .opacity = ClampToByte(3 * opacity) };
}

MPanelGradientRed::MPanelGradientRed(MControl* parent, MString name, MContentData content)
    : MPanelGradient(parent, std::move(name), std::move(content))
{
    TintWith(MStdColor::Red, 44);
}

MPanelGradientBlack::MPanelGradientBlack(MControl* parent, MString name, MContentData content)
    : MPanelGradient(parent, std::move(name), std::move(content))
{
    SetFont(MStdFont::Bold);
    TintWith(MStdColor::Light, 36);
}
