#include "editors/plugin/MMorphPad.h"

#include "adapter/MSnapshots.h"
#include "gui/draw/MDrawer.h"
#include "gui/raster/Blend.h"
#include "gui/window/MWindows.h"
#include "values/MLiveRound.h"

#include <algorithm>
#include <cmath>

MMorphPad::MMorphPad(MControl* parent, MString name, MPointD start, OnMove onMove)
    : MControl(parent, std::move(name))
    , start(start)
    , onMove(std::move(onMove))
{
    SetControlType(MControlType::NoBackground);
    layout.minimalClientSize = { 300, 300 };
    options.tabStop = false;
    options.useParentHelp = true;
    prepareTakeBack = [this] {
        return [this, before = moved] {
            if (moved != before)
                MoveMarker(before);
        };
    };
}

MPoint MMorphPad::GetMarker() const
{
    const MRect area = GetMarkerArea();
    const MPointD marker = moved.value_or(start);
    return { area.left + int(area.width * marker.x), area.top + int(area.height * marker.y) };
}

bool MMorphPad::IsOnMarker(MPoint point) const
{
    const MPoint delta = point - GetMarker();
    return std::max(std::abs(delta.x), std::abs(delta.y)) <= GetRadius();
}

void MMorphPad::DragTo(MPoint point)
{
    const MRect area = GetMarkerArea();
    MoveMarker(MPointD{ std::clamp(double(point.x - area.left) / area.width, 0.0, 1.0),
        std::clamp(double(point.y - area.top) / area.height, 0.0, 1.0) });
}

void MMorphPad::MoveMarker(std::optional<MPointD> position)
{
    moved = position;
    Invalidate();
    onMove(moved);
    MLiveRound::NoteChange();
}

bool MMorphPad::OnEvent(const MSystemEvent& event)
{
    const MPoint point = FromWindow(event.position);
    if (event.type == MSystemEvent::LeftDown) {
        if (!IsOnMarker(point) && !MWindows::Get().GetSystem().IsClosingClick())
            DragTo(point);
        grabOffset = point - GetMarker();
        RefreshCursor();
        return true;
    }
    if (event.type == MSystemEvent::MouseMove && grabOffset) {
        DragTo(point - *grabOffset);
        return true;
    }
    if (event.type == MSystemEvent::DataLoaded) { // in place of the blend
        moved.reset();
        Invalidate();
    }
    if (event.type == MSystemEvent::LeftUp || event.type == MSystemEvent::MouseLeave) {
        grabOffset.reset();
        RefreshCursor();
    }
    return event.type == MSystemEvent::LeftUp || MControl::OnEvent(event);
}

MStdCursor MMorphPad::GetCursor(MPoint point) const
{
    if (grabOffset)
        return MStdCursor::Hollow;
    return IsOnMarker(point) ? MStdCursor::Move : MControl::GetCursor(point);
}

void MMorphPad::Paint(MDrawer& drawer)
{
    const MRect pad = GetClientRect();
    const double left = pad.left, top = pad.top, right = left + pad.width - 1, bottom = top + pad.height - 1;
    const MPointD middle = { std::floor((left + right) / 2), std::floor((top + bottom) / 2) };
    const MColor blue = drawer.GetColor(MStdColor::Blue);
    const auto drawDisc = [&](MPointD center, int radius, MColor color) {
        drawer.SmoothLine({ &center, 1 }, 2 * radius + 1, color);
    };

    using Line = std::array<MPointD, 2>;
    for (const Line& line :
        { Line{ { { left, top }, { right, bottom } } }, Line{ { { left, bottom }, { right, top } } },
            Line{ { { middle.x, top }, { middle.x, bottom } } }, Line{ { { left, middle.y }, { right, middle.y } } } })
        drawer.SmoothLine(line, ScaleX(1), Faded(blue, 80));
    drawDisc(middle, ScaleX(3), blue);

    const int side = 2 * GetRadius() + 1;
    for (int corner = 0; corner < 4; ++corner) {
        const MRect box
            = { pad.left + corner % 2 * (pad.width - side), pad.top + corner / 2 * (pad.height - side), side, side };
        drawer.FillRectangle(box, Faded(blue, 110)); // in full, it would swallow the letter and the marker
        drawer.AlignedTextOut(drawer.GetFont(MStdFont::Normal), box, MSnapshots::GetName(corner),
            MTextFlags::Center | MTextFlags::Middle, MColor::FromRGB(0));
    }

    const MColor shape = drawer.GetColor(MStdColor::Shape);
    const MPoint center = GetMarker();
    drawDisc({ double(center.x), double(center.y) }, GetRadius(), Faded(shape, 60));
    drawer.Circle(center, GetRadius(), shape);
    drawDisc({ double(center.x), double(center.y) }, ScaleX(2), shape);
}
