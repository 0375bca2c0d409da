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
    return { scale(color.blue), scale(color.green), scale(color.red), color.alpha };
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

    drawer.FillRectangleGradient(rest, Resolve(top, drawer).WithAlpha(255), Resolve(bottom, drawer).WithAlpha(255),
        MGradientDirection::TopToBottom);
    MStatic::Paint(drawer);
}

MPanelGradientRed::MPanelGradientRed(MControl* parent, MString name, MContentData content)
    : MPanelGradient(parent, std::move(name), std::move(content))
{
    top.color = MColor::FromRGB(0x802020);
    bottom.color = MColor::FromRGB(0x400000);
}

MPanelGradientBlack::MPanelGradientBlack(MControl* parent, MString name, MContentData content)
    : MPanelGradient(parent, std::move(name))
{
    top.color = MColor::FromRGB(0x404040);
    bottom.color = MColor::FromRGB(0x000000);
    AssignContent(std::move(content));
}
