#include "gui/window/layouts/MLayoutCorner.h"

#include "gui/window/MControl.h"
#include "io/xml/MXMLElement.h"

MLayoutCorner::MLayoutCorner(MControl& owner)
    : MLayout(owner)
    , left(owner)
    , right(owner)
    , top(owner)
    , bottom(owner)
{
}

void MLayoutCorner::SetCorner(Corner corner, MControl& control)
{
    if (corners[corner] != nullptr)
        Remove(*corners[corner]);
    Hold(control);
    control.layout.placement = MAlignment::Center;
    corners[corner] = &control;
}

void MLayoutCorner::Remove(MControl& control)
{
    MLayout::Remove(control);
    std::ranges::replace(corners, &control, nullptr);
}

MLayoutCorner::Extents MLayoutCorner::ComputeExtents()
{
    const auto measure = [](MLayout& strip) {
        MSizeNeeds needs;
        strip.ComputeSize(needs, Measure::Minimal);
        return needs;
    };
    const auto larger = [&](Corner a, Corner b) {
        const auto minimum = [](const MControl* control) { return control ? control->GetMinimalSize() : MSize{}; };
        return minimum(corners[a]).AtLeast(minimum(corners[b]));
    };
    const MSizeNeeds l = measure(left), t = measure(top), r = measure(right), b = measure(bottom);
    return { .left = std::max(l.consumed.width, larger(TopLeft, BottomLeft).width),
        .top = std::max(t.consumed.height, larger(TopLeft, TopRight).height),
        .right = std::max(r.consumed.width, larger(TopRight, BottomRight).width),
        .bottom = std::max(b.consumed.height, larger(BottomLeft, BottomRight).height),
        .middle = { std::max(t.rest.width, b.rest.width), std::max(l.rest.height, r.rest.height) } };
}

MRect MLayoutCorner::Arrange(const MRect& area)
{
    const int spacing = GetSpacing();
    const Extents extents = ComputeExtents();
    const MRect middle = MRect::FromEdges(
        area.left + extents.left, area.top + extents.top, area.Right() - extents.right, area.Bottom() - extents.bottom);

    for (const Corner corner : { TopLeft, TopRight, BottomLeft, BottomRight }) {
        const bool isLeft = corner == TopLeft || corner == BottomLeft;
        const bool isTop = corner == TopLeft || corner == TopRight;
        if (corners[corner] != nullptr)
            PlaceControl(*corners[corner],
                { isLeft ? area.left : middle.Right() + 1, isTop ? area.top : middle.Bottom() + 1,
                    isLeft ? extents.left : extents.right, isTop ? extents.top : extents.bottom });
    }

    // Each strip runs beside the middle, and keeps its distance from the corners that are taken.
    const auto getStrip = [&](MAxis axis, Corner first, Corner last, int start, int thickness) {
        const int before = corners[first] != nullptr ? spacing : 0;
        const int after = corners[last] != nullptr ? spacing : 0;
        const MRect shortened = SliceAlong(
            axis, middle, Along(axis, middle.Position()) + before, Along(axis, middle.Size()) - before - after);
        return SliceAlong(Across(axis), shortened, start, thickness);
    };
    left.Arrange(getStrip(MAxis::Vertical, TopLeft, BottomLeft, area.left, extents.left));
    top.Arrange(getStrip(MAxis::Horizontal, TopLeft, TopRight, area.top, extents.top));
    right.Arrange(getStrip(MAxis::Vertical, TopRight, BottomRight, middle.Right() + 1, extents.right));
    bottom.Arrange(getStrip(MAxis::Horizontal, BottomLeft, BottomRight, middle.Bottom() + 1, extents.bottom));

    const auto gap = [&](int extent) { return extent > 0 ? spacing : 0; };
    return MRect::FromEdges(middle.left + gap(extents.left), middle.top + gap(extents.top),
        middle.Right() - gap(extents.right), middle.Bottom() - gap(extents.bottom));
}

void MLayoutCorner::ComputeSize(MSizeNeeds& needs, Measure)
{
    const Extents extents = ComputeExtents();
    // A gap follows every strip that is there.
    const int inColumn = std::max(
        { Count(TopLeft, BottomLeft), Count(TopRight, BottomRight), (extents.left > 0) + (extents.right > 0) });
    const int inRow = std::max(
        { Count(TopLeft, TopRight), Count(BottomLeft, BottomRight), (extents.top > 0) + (extents.bottom > 0) });
    needs.Consume(MAxis::Horizontal, extents.left + extents.right + inColumn * GetSpacing());
    needs.Consume(MAxis::Vertical, extents.top + extents.bottom + inRow * GetSpacing());
    needs.rest = needs.rest.AtLeast(extents.middle);
    needs.ClearTrails();
}

MStretchFlags MLayoutCorner::GetStretchFlags() const
{
    MStretchFlags flags;
    for (const MLayout* strip : std::initializer_list<const MLayout*>{ &left, &top, &right, &bottom })
        flags |= strip->GetStretchFlags();
    return flags;
}

void MLayoutCorner::LoadControlAttributes(MControl& control, const MXMLElement& element)
{
    static constexpr const char* targets[]
        = { "corner0", "corner1", "corner2", "corner3", "left", "top", "right", "bottom" };
    const int target = MEnumNames{ .names = targets, .fallback = -1 }.Parse(element.GetRequiredAttribute("target"));
    if (target < 0)
        throw MException("Invalid target for corner layout.");
    if (target <= BottomRight) {
        SetCorner(static_cast<Corner>(target), control);
        return;
    }
    MLayout* const strips[] = { &left, &top, &right, &bottom };
    MLayout& strip = *strips[target - corners.size()];
    strip.AddControl(control);
    strip.LoadControlAttributes(control, element);
}
