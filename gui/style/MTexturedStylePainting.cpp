/*
 * Answers questions of geometry and paints controls by choosing the image set for a control's type
 * and handing the work to it. Whole controls come through PaintControl with their size and state
 * in the look; rows, tabs, splitters and other parts come through the Draw methods, which get an
 * area and mostly take the state from the drawer. Nothing is changed here: the methods read the
 * images and the base, which LoadDefinition must have filled before and replaces as a whole.
 */
#include "gui/style/MTexturedStyle.h"

#include "gui/raster/Blend.h"
#include "gui/style/images/MControlImages.h"

namespace {

MDrawState GetItemState(const MDrawer& drawer, MStyle::Item item)
{
    MDrawState state = drawer.GetState();
    // A row is enabled only if its control is too: an enabled row in a disabled list is painted
    // disabled.
    state.enabled &= item.enabled;
    return state;
}

MDrawState GetSplitterState(const MDrawer& drawer, bool pressed)
{
    MDrawState state = drawer.GetState();
    // Replaces the drawer's clicked state instead of adding to it, so that a click elsewhere in
    // the control doesn't show the splitter as pressed.
    state.clicked = pressed;
    return state;
}

} // namespace

MSize MTexturedStyle::GetBorderSize(MControlType type) const
{
    // A type without a body has no border of its own, which counts as zero.
    const MImageStates* body = images->FindBody(type);
    return body ? body->border : MSize{};
}

MStyle::ClientRectangles MTexturedStyle::GetClientRectangles(const MControlLook& control) const
{
    MRect client = MBaseStyle::GetClientRectangles(control).inner;
    // A rotator gives its whole area to the client, and a tracker that shows a value strip gives
    // just that strip. Other controls, and trackers without a strip, keep the inner rectangle of
    // the base class.
    if (control.type == MControlType::Rotator)
        client = MRect::OfSize(control.size);
    else if (control.type == MControlType::Tracker && !GetTrackerValueRectangle(control).IsEmpty())
        client = GetTrackerValueRectangle(control);
    // The offset of the body comes last and so moves whichever rectangle was chosen above, without
    // changing its size.
    if (const MImageStates* body = images->FindBody(control.type))
        client = client.Moved(body->contentOffset);
    return { client, client };
}

const MCaptionLayout* MTexturedStyle::GetCaptionLayout(const MControlLook& control) const
{
    // Null comes from either step: the type has no panel, or its panel has no caption of that
    // kind. Otherwise the layout belongs to the images, so ask again after LoadDefinition instead
    // of keeping the pointer.
    const MPanelImages* panel = images->FindPanel(control.type);
    const MCaptionStyle* caption = panel ? panel->FindCaption(control.caption) : nullptr;
    return caption ? &caption->layout : nullptr;
}

MRect MTexturedStyle::AdjustContentRectangle(const MControlLook& control, const MRect& content) const
{
    // A default button is painted from images of its own, but its content moves by the offset of
    // the plain button.
    if (control.state.clicked && control.type == MControlType::Button)
        return content.Moved(images->button.contentMove);
    if (control.state.clicked && control.type == MControlType::CaptionButton)
        return content.Moved(images->captionButton.contentMove);
    return content;
}

double MTexturedStyle::TrackerPositionToValue(const MControlLook& control, int x) const
{
    return images->tracker.PositionToValue(control, x);
}

MRect MTexturedStyle::GetTrackerValueRectangle(const MControlLook& control) const
{
    return images->tracker.GetValueRectangle(control);
}

MStyle::ScrollBarSizes MTexturedStyle::GetScrollBarSizes(MControlType type) const
{
    const MScrollBarImages& bar = images->GetScrollBar(type);
    return { .arrow = bar.arrowSize, .minimalThumb = bar.GetMinimalThumb() };
}

void MTexturedStyle::PaintControl(const MControlLook& control, MDrawer& drawer) const
{
    using enum MControlType;
    switch (control.type) {
    case Window:
        images->window.Paint(control, drawer);
        // The grip comes after the window's images, which would otherwise cover it.
        return PaintSizeGrip(control, drawer);
    case Button:
        return (control.defaultButton ? images->defaultButton : images->button)
            .body.Paint(drawer, MRect::OfSize(control.size), control.state);
    case CheckBox:
        return (control.check.radio ? images->radioButton : images->checkBox)
            .Paint(control, drawer, GetMetric(MLayoutSpace::CheckBoxIconSize));
    case Tracker:
        return images->tracker.Paint(control, drawer);
    case ProgressBar:
        return images->progressBar.Paint(control, drawer);
    case Rotator:
        return images->rotator.PaintRotator(control, drawer);
    case Knob:
        return images->knob.PaintKnob(control, drawer);
    case HorizontalScrollBar:
    case VerticalScrollBar:
        return images->GetScrollBar(control.type).Paint(control, drawer);
    default:
        // A panel takes precedence over a plain body, because it also knows the caption. A type
        // that has neither is left unpainted.
        if (const MPanelImages* panel = images->FindPanel(control.type))
            panel->Paint(control, drawer);
        else if (const MImageStates* body = images->FindBody(control.type))
            body->Paint(drawer, MRect::OfSize(control.size), control.state);
    }
}

void MTexturedStyle::PaintSizeGrip(const MControlLook& control, MDrawer& drawer) const
{
    if (!control.resizable)
        return;
    // The distances grow with the style's scale. At 100 percent, a window of 200 by 100 has its
    // corner at 197, 97, and the triangle runs from there 4 pixels to the left and 4 up.
    const int margin = base.scale.Zoom(3);
    const int side = base.scale.Zoom(4);
    const MPoint corner{ control.size.width - margin, control.size.height - margin };
    const MPoint triangle[] = { corner - MPoint{ side, 0 }, corner, corner - MPoint{ 0, side } };
    drawer.FillPolygon(triangle, Faded(GetColor(MStdColor::Light, control), 180));
}

void MTexturedStyle::DrawItemCheckBox(MDrawer& drawer, const MRect& area, MCheckBoxState state) const
{
    const MItemCheckIcons& checks = images->itemChecks;
    // A state without an icon of its own is shown with the one for On, so that icon has to exist
    // in each definition.
    const MBitmap& icon = checks.icons.GetOr(state, checks.icons[MCheckBoxState::On]);
    // The icon's alpha passes through ApplyStateAlpha inside a colour of which only the alpha is
    // used again, so check marks fade with the state just as colours do.
    drawer.StretchBlt(area, icon, icon.GetRect(), ApplyStateAlpha({ .alpha = checks.alpha }, drawer.GetState()).alpha);
}

void MTexturedStyle::DrawItemBackground(MDrawer& drawer, const MRect& area, MControlType owner, Item item) const
{
    const MItemSelectionImages& rows = owner == MControlType::Menu ? images->menuItems : images->listItems;
    // A row that is both selected and highlighted gets both images, the highlight on top of the
    // selection. With neither flag, nothing is painted and the control's background stays visible.
    if (item.selected)
        rows.selected.Paint(drawer, area, GetItemState(drawer, item));
    if (item.highlighted)
        rows.highlighted.Paint(drawer, area, GetItemState(drawer, item));
}

void MTexturedStyle::DrawTreeExpander(MDrawer& drawer, const MRect& area, MPoint center, bool expanded) const
{
    images->tree.DrawExpander(*this, drawer, area, center, expanded);
}

void MTexturedStyle::DrawTreeLine(MDrawer& drawer, MPoint from, MPoint to) const
{
    images->tree.DrawLine(*this, drawer, from, to);
}

void MTexturedStyle::DrawFlatButton(MDrawer& drawer, const MRect& area, MDrawState state) const
{
    // The state is the caller's, not the drawer's, since one control may hold several such buttons
    // in different states.
    images->flatButton.body.Paint(drawer, area, state);
}

void MTexturedStyle::DrawTab(MDrawer& drawer, const MRect& area, bool selected) const
{
    images->tabSet.GetItem(selected).Paint(drawer, area, drawer.GetState());
}

void MTexturedStyle::DrawMenuBarItem(MDrawer& drawer, const MRect& area, Item item) const
{
    // Only the selection chooses the image; whether the item is enabled reaches it through the
    // state.
    images->menuBar.GetItem(item.selected).Paint(drawer, area, GetItemState(drawer, item));
}

void MTexturedStyle::DrawVerticalSplitter(MDrawer& drawer, const MRect& area, bool pressed) const
{
    images->verticalSplitter.Paint(drawer, area, GetSplitterState(drawer, pressed));
}

void MTexturedStyle::DrawHorizontalSplitter(MDrawer& drawer, const MRect& area, bool pressed) const
{
    images->horizontalSplitter.Paint(drawer, area, GetSplitterState(drawer, pressed));
}
