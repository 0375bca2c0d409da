#include "editors/shapes/color/MColorEditorField.h"

#include "gui/draw/MDrawer.h"
#include "gui/raster/Blend.h"
#include "gui/window/MWindows.h"

#include <algorithm>

namespace {

// At 100 %, where each pixel of the square is one colour.
constexpr int fieldSide = 256;
constexpr int fieldGap = 16; // on both sides of the bar
constexpr int fieldBarWidth = 24;

int ToComponent(int pixel, int extent)
{
    return std::clamp(pixel * fieldSide / std::max(extent, 1), 0, 255);
}

int ToFieldPixel(int component, int extent)
{
    return component * extent / fieldSide;
}

} // namespace

MColorEditorField::MColorEditorField(MControl* parent, MString name)
    : MControl(parent, std::move(name))
{
    options.tabStop = false;
    layout.ratio = {};
    SetControlType(MControlType::NoBackground);
}

void MColorEditorField::SetHSV(MColor::HSV newHSV)
{
    if (newHSV == hsv)
        return;
    if (ToPlace(newHSV).bar != ToPlace(hsv).bar)
        squareImage.Free();
    hsv = newHSV;
    Invalidate();
}

void MColorEditorField::SetMode(Mode newMode)
{
    mode = newMode;
    squareImage.Free();
    Invalidate();
}

MColorEditorField::Place MColorEditorField::ToPlace(MColor::HSV color) const
{
    const auto [hue, saturation, value] = color;
    if (mode == Mode::Hue)
        return { saturation, value, hue };
    return mode == Mode::Saturation ? Place{ hue, value, saturation } : Place{ hue, saturation, value };
}

MColor::HSV MColorEditorField::ToHSV(Place place) const
{
    const std::uint8_t x = place.x, y = place.y, bar = place.bar;
    if (mode == Mode::Hue)
        return { bar, x, y };
    return mode == Mode::Saturation ? MColor::HSV{ x, bar, y } : MColor::HSV{ x, y, bar };
}

MSize MColorEditorField::GetContentSize()
{
    return { ScaleX(fieldSide + 2 * fieldGap + fieldBarWidth), ScaleY(fieldSide) };
}

MRect MColorEditorField::GetSquare() const
{
    return MRect::At(GetClientRect().Position(), { ScaleX(fieldSide), ScaleY(fieldSide) });
}

MRect MColorEditorField::GetBar() const
{
    const MRect square = GetSquare();
    return { square.left + ScaleX(fieldSide + fieldGap), square.top, ScaleX(fieldBarWidth), square.height };
}

bool MColorEditorField::OnEvent(const MSystemEvent& event)
{
    const MPoint point = FromWindow(event.position);
    // A drag stays with the part where it began, so that the square's right edge can be reached without care.
    if (event.type == MSystemEvent::LeftDown)
        isBarHeld = point.x >= GetBar().left - ScaleX(fieldGap / 2);
    else if (event.type != MSystemEvent::MouseMove || !IsPressed(MMouseButton::Left))
        return MControl::OnEvent(event);
    if (!MWindows::Get().GetSystem().IsClosingClick())
        Pick(point);
    return true;
}

void MColorEditorField::Pick(MPoint point)
{
    const MRect square = GetSquare();
    const int height = 255 - ToComponent(point.y - square.top, square.height);
    Place place = ToPlace(hsv);
    if (isBarHeld)
        place.bar = height;
    else
        place = { ToComponent(point.x - square.left, square.width), height, place.bar };
    SetHSV(ToHSV(place));
    PostNotify();
}

void MColorEditorField::RenderGradient()
{
    const MSize size = GetSquare().Size();
    if (squareImage.GetSize() == size)
        return;
    squareImage.Create(size);
    Place place = ToPlace(hsv);
    for (int y = 0; y < size.height; ++y) {
        place.y = 255 - ToComponent(y, size.height);
        MColor* row = squareImage.GetRow(y);
        for (int x = 0; x < size.width; ++x) {
            place.x = ToComponent(x, size.width);
            row[x] = MColor::FromHSV(ToHSV(place));
        }
    }
}

void MColorEditorField::RenderGradientBar()
{
    const MSize size = GetBar().Size();
    barImage.Create(size);
    Place place = mode == Mode::Hue ? Place{ 255, 255, 0 } : ToPlace(hsv);
    for (int y = 0; y < size.height; ++y) {
        place.bar = 255 - ToComponent(y, size.height);
        std::fill_n(barImage.GetRow(y), size.width, MColor::FromHSV(ToHSV(place)));
    }
}

void MColorEditorField::Paint(MDrawer& drawer)
{
    RenderGradient();
    RenderGradientBar();
    const MRect square = GetSquare(), bar = GetBar();
    drawer.BitBlt(square, squareImage, {}, 255, MColorOp::Copy);
    drawer.BitBlt(bar, barImage, {}, 255, MColorOp::Copy);

    const Place place = ToPlace(hsv);
    const bool isLight = GetLuminance(MColor::FromHSV(hsv)) >= 128;
    const MPoint mark = { ToFieldPixel(place.x, square.width), ToFieldPixel(255 - place.y, square.height) };
    drawer.Circle(square.Position() + mark, ScaleX(4), MColor::FromRGB(isLight ? 0 : 0xFFFFFF));

    const int row = bar.top + ToFieldPixel(255 - place.bar, bar.height);
    const int length = ScaleX(fieldGap / 2);
    for (const int left : { bar.left - length, bar.Right() + 1 })
        drawer.FillRectangle(
            MRect{ left, row, length, ScaleY(2) }.MovedInto(GetClientRect()), drawer.GetColor(MStdColor::Shape));
}
