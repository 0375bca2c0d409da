/*
 * Paints the body of a control and, if it has one, the caption bar over it. All three caption
 * sizes must be in the definition, and FindCaption returns null for any other caption type, which
 * then paints as a body alone.
 */
#include "gui/style/images/MPanelImages.h"

void MPanelImages::Read(const MXMLElement& element, const MStyleSource& source)
{
    body = MImageStates(element, "image", source);
    smallCaption.Read(element.GetRequiredSubItem("smallcaption"), source);
    normalCaption.Read(element.GetRequiredSubItem("normalcaption"), source);
    largeCaption.Read(element.GetRequiredSubItem("largecaption"), source);
}

const MCaptionStyle* MPanelImages::FindCaption(MCaptionType type) const
{
    switch (type) {
    case MCaptionType::Small:
        return &smallCaption;
    case MCaptionType::Normal:
        return &normalCaption;
    case MCaptionType::Large:
        return &largeCaption;
    default:
        return nullptr;
    }
}

void MPanelImages::Paint(const MControlLook& control, MDrawer& drawer) const
{
    const MCaptionStyle* caption = FindCaption(control.caption);
    // With a bar 24 high on a control of 300, the body takes the 276 rows below it; without the
    // flag it also lies behind the bar, and so must be painted first.
    const int top = caption && caption->backgroundUnderCaption ? caption->layout.imageHeight : 0;
    body.Paint(drawer, { 0, top, control.size.width, control.size.height - top }, control.state);
    if (caption)
        caption->Paint(drawer, control.size.width, control.state);
}
