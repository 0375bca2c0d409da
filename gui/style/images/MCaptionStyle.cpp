/*
 * Reads the look of one caption bar and paints its images across the top of a control. Measures
 * are brought to the style's scale while reading, and a missing captionheight is an error. Paint
 * draws neither text nor content: it uses just the images, imageHeight and fillsBar, and the other
 * layout values are only stored here.
 */
#include "gui/style/images/MCaptionStyle.h"

#include "gui/draw/MClipScope.h"
#include "gui/style/definition/Attributes.h"

void MCaptionStyle::Read(const MXMLElement& element, const MStyleSource& source)
{
    images = MImageStates(element, source);
    layout.textColor = ReadColor(element, "captiontextcolor", layout.textColor);
    layout.textOp = ReadEnum(element, "captiontextop", layout.textOp);
    layout.font = ReadEnum(element, "captionfont", layout.font);
    layout.centerText = ReadFlag(element, "centertext", true);
    layout.textOffset = source.ReadMeasure(element, "captiontextoffset");

    const int height = ParseInteger(element.GetRequiredAttribute("captionheight"));
    layout.height = source.GetScale().ResizeY(height);
    // The fallback is the height before scaling, so it is scaled once like a given value.
    layout.imageHeight = source.GetScale().ResizeY(ReadInteger(element, "captionimageheight", height));
    layout.topBorder = source.ReadMeasure(element, "topborder");
    layout.contentLeftBorder = source.ReadMeasure(element, "contentleftborder");
    layout.contentTopBorder = source.ReadMeasure(element, "contenttopborder");
    layout.contentRightBorder = source.ReadMeasure(element, "contentrightborder");
    layout.contentBottomBorder = source.ReadMeasure(element, "contentbottomborder");

    backgroundUnderCaption = ReadFlag(element, "backgroundundercaption");
    fillsBar = source.GetScale().all;
}

void MCaptionStyle::Paint(MDrawer& drawer, int width, MDrawState state) const
{
    // Images that keep their own height can be higher than the bar, and the clip cuts them off.
    const MClipScope bar(drawer, { 0, 0, width, layout.imageHeight });
    images.Paint(
        drawer, { 0, 0, width, fillsBar ? layout.imageHeight : images.GetImage(state).fill.size.height }, state);
}
