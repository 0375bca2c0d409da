/*
 * Keeps the list of controls that a layout holds, and has the sizing rules for a single control in
 * a cell. The list and each control's holdingLayout must agree, so Hold, Remove and the destructor
 * change them together. MeasureControl adds the layout border to a control's size, and
 * PlaceControl takes it off again for controls that fill their cell.
 */
#include "gui/window/layouts/MLayout.h"

#include "gui/style/MStyle.h"
#include "gui/window/MControl.h"
#include "gui/window/MDescriptionReader.h"

namespace {

struct Span {
    int start;
    int extent;
};

Span PlaceAlong(MAxis axis, const MControl& control, const MRect& cell)
{
    const MLayoutSettings& settings = control.layout;
    const int start = Along(axis, cell.Position());
    const int room = Along(axis, cell.Size());
    const int border = Along(axis, settings.border);
    // A control that stretches or is plastic fills the cell inside its border: a room of 100 with
    // a border of 5 gives 90. The others keep their size and are only aligned.
    if (Along(axis, settings.ratio) != 0 || settings.plastic)
        return { start + border, std::max(0, room - 2 * border) };

    const auto isPlaced = [&](MAlignment horizontal, MAlignment vertical) {
        return (int(settings.placement) & int(axis == MAxis::Horizontal ? horizontal : vertical)) != 0;
    };
    const int extent = Along(axis, control.GetSize());
    if (isPlaced(MAlignment::Left, MAlignment::Top))
        return { start + border, extent };
    if (isPlaced(MAlignment::Right, MAlignment::Bottom))
        return { start + room - 1 - border - extent, extent };
    // Centred, without regard to the border. A control larger than the room sticks out on both
    // sides.
    return { start + (room - extent) / 2, extent };
}

} // namespace

MLayout::~MLayout()
{
    // The controls outlive the layout here; a pointer left in them would make a later Hold call
    // Remove on a destroyed layout.
    for (MControl* control : controls)
        control->holdingLayout = nullptr;
}

void MLayout::Hold(MControl& control)
{
    // A control is in one layout at a time. Adding it again to the same one moves it to the end.
    if (control.holdingLayout != nullptr)
        control.holdingLayout->Remove(control);
    controls.push_back(&control);
    control.holdingLayout = this;
    if (defaultBorder.x >= 0)
        control.layout.border.x = defaultBorder.x;
    if (defaultBorder.y >= 0)
        control.layout.border.y = defaultBorder.y;
}

void MLayout::Remove(MControl& control)
{
    if (std::erase(controls, &control) == 0)
        throw MException("Index out of range.");
    control.holdingLayout = nullptr;
}

int MLayout::GetSpacing() const
{
    return fixedSpacing.value_or(owner.GetStyle().GetMetric(MLayoutSpace::Default) + layoutSpace);
}

void MLayout::LoadFromXml(const MXMLElement& element)
{
    const MDescriptionReader reader(element);
    reader.ReadPixels("layoutspace", layoutSpace);
    reader.ReadPixels("deflayoutborderx", defaultBorder.x);
    reader.ReadPixels("deflayoutbordery", defaultBorder.y);
}

void MLayout::PlaceControl(MControl& control, const MRect& cell)
{
    const Span x = PlaceAlong(MAxis::Horizontal, control, cell);
    const Span y = PlaceAlong(MAxis::Vertical, control, cell);
    // A collapsed control remembers the height that it will have again.
    control.Place({ x.start, y.start, x.extent, control.IsCollapsed() ? control.GetExpandedSize().height : y.extent });
}

MSize MLayout::MeasureControl(const MControl& control, Measure measure)
{
    const MLayoutSettings& settings = control.layout;
    const MSize current = control.GetSize();
    MSize size = control.GetMinimalSize();
    if (!settings.plastic && measure == Measure::Current)
        size = current;
    else if (!settings.plastic) // without a ratio, no layout will change it
        size = size.AtLeast({ settings.ratio.x == 0 ? current.width : 0, settings.ratio.y == 0 ? current.height : 0 });
    if (control.IsCollapsed())
        size.height = current.height;
    return size + MSize{ 2 * settings.border.x, 2 * settings.border.y };
}
