/*
 * Looks up colours, cursors and sizes in the tables of the definition, and works out where borders
 * and captions leave room for content. The geometry rests on two helpers: GetBorder gives the
 * border on each side, and GetTopBorder replaces the upper one where there is a caption.
 * ClientToControlSize and GetClientRectangles use both and so must agree, whereas AddBorders and
 * RemoveBorders leave captions out.
 */
#include "gui/style/MBaseStyle.h"

const MCursor& MBaseStyle::GetCursor(MStdCursor id) const
{
    return base.cursors.GetOr(id, base.cursors[MStdCursor::Arrow]);
}

MColor MBaseStyle::GetColor(MStdColor id, const MControlLook& control) const
{
    const MColor color = ApplyStateAlpha(GetColor(id), control.state);
    // Relies on the order of MStdColor: whatever stands from Red to Blue counts as a colour with a
    // hue to keep.
    const bool neutral = id < MStdColor::Red || id > MStdColor::Blue;
    if (neutral && !control.invertedColors)
        return color;

    const auto brightness
        = [&](MColor of) { return control.invertedColors ? 255 - of.ToHSV().value : of.ToHSV().value; };
    // Red, green and blue stay what they are, and lean towards the brightness of the text around them.
    MColor::HSV hsv = color.ToHSV();
    // A neutral colour gets here when inverted, so 40 becomes 215. The others keep two thirds of
    // their own value and take one third from the text: 240 beside a text of 30 gives 160 + 10 =
    // 170, or 160 + 75 = 235 when inverted.
    hsv.value
        = std::uint8_t(neutral ? brightness(color) : 2 * hsv.value / 3 + brightness(GetColor(MStdColor::Text)) / 3);
    return MColor::FromHSV(hsv, color.alpha);
}

// The factors of all states that apply are multiplied, so a disabled factor of 0.5 turns alpha 200
// into 100. The clamp comes before the conversion, since a product beyond 255 wouldn't fit into
// the byte.
MColor MBaseStyle::ApplyStateAlpha(MColor color, MDrawState state) const
{
    const MBaseDefinition::StateAlphas& alphas = base.stateAlphas;
    const float factor = (state.enabled ? 1 : alphas.disabled) * (state.focused ? alphas.focused : 1)
        * (state.highlighted ? alphas.highlighted : 1) * (state.clicked ? alphas.clicked : 1);
    return color.WithAlpha(std::uint8_t(std::clamp(color.alpha * factor, 0.0f, 255.0f)));
}

MSize MBaseStyle::AddBorders(const MControlLook& control, MSize size) const
{
    const MSize border = GetBorder(control);
    return size + border + border;
}

MSize MBaseStyle::RemoveBorders(const MControlLook& control, MSize size) const
{
    const MSize border = GetBorder(control);
    return size - border - border;
}

MSize MBaseStyle::ClientToControlSize(const MControlLook& control, MSize client) const
{
    const MSize border = GetBorder(control);
    // One border covers the left and the bottom, the other the right and the top. With borders of
    // 2 and a top of 23, a client of 100 by 50 needs 104 by 75.
    return client + border + MSize{ border.width, GetTopBorder(control) };
}

MStyle::ClientRectangles MBaseStyle::GetClientRectangles(const MControlLook& control) const
{
    // An empty client yields the size of the borders alone, which is then taken off the control.
    const MRect client = MRect::At(
        { GetBorder(control).width, GetTopBorder(control) }, control.size - ClientToControlSize(control, {}));
    return { client, client };
}

MSize MBaseStyle::GetMinimalClientSize(const MControlLook& control) const
{
    return RemoveBorders(control, GetType(control.type).minimalSize);
}

MSize MBaseStyle::GetDefaultControlSize(MControlType type) const
{
    return GetType(type).defaultSize.AtLeast(GetType(type).minimalSize);
}

MSize MBaseStyle::GetCollapsedSize(const MControlLook& control) const
{
    const int border = GetBorderSize(control.type).height;
    const MCaptionLayout* caption = GetCaptionLayout(control);
    // A caption stands in for the upper border; without a layout for it, both borders remain. The
    // width is left at 0.
    return { 0, (caption ? caption->height : border) + border };
}

bool MBaseStyle::IsPointInControl(const MControlLook& control, MPoint point) const
{
    return MRect::OfSize(control.size).Contains(point);
}

bool MBaseStyle::IsPointInCaption(const MControlLook& control, MPoint point) const
{
    MControlLook framed = control;
    // Without the window border, GetTopBorder includes the caption's topBorder, so those rows
    // count as caption too.
    framed.windowBorder = false;
    return point.y < GetTopBorder(framed);
}

MStdCursor MBaseStyle::GetScrollBarCursor(const MControlLook& control, MPoint point) const
{
    // Comes first, so that the cursor stays the same when a drag leaves the thumb.
    if (control.thumb.dragged)
        return MStdCursor::Move;
    const bool horizontal = control.type == MControlType::HorizontalScrollBar;
    const int place = horizontal ? point.x : point.y;
    const int length = horizontal ? control.size.width : control.size.height;
    const int arrow = GetScrollBarSizes(control.type).arrow;
    // With a length of 200 and arrows of 16, places up to 15 and from 185 on belong to the arrows.
    if (place < arrow || place > length - arrow)
        return MStdCursor::Link;
    return place < control.thumb.start || place > control.thumb.end ? MStdCursor::Arrow : MStdCursor::Move;
}

const MBaseDefinition::Type& MBaseStyle::GetType(MControlType type) const
{
    return base.types.GetOr(type, base.types[MControlType::Empty]);
}

MSize MBaseStyle::GetBorder(const MControlLook& control) const
{
    if (control.windowBorder)
        return { GetMetric(MLayoutSpace::WindowBorderSizeX), GetMetric(MLayoutSpace::WindowBorderSizeY) };
    return GetBorderSize(control.type);
}

// A caption takes the place of the upper border.
int MBaseStyle::GetTopBorder(const MControlLook& control) const
{
    if (control.caption == MCaptionType::None)
        return GetBorder(control).height;
    const MCaptionLayout* caption = GetCaptionLayout(control);
    if (!caption || control.type == MControlType::Switcher) // whose caption lies over its content
        return 0;
    // With a caption height of 20 and a topBorder of 3, this gives 23, or 20 inside a window
    // border.
    return caption->height + (control.windowBorder ? 0 : caption->topBorder);
}
