/*
 * Reads one state's pictures and fill, and paints the first picture that fits the area with the
 * fill on top. What the set passes in is copied, neither scaled nor tinted yet, so each state does
 * both once and doesn't affect the others.
 */
#include "gui/style/images/MStateImage.h"

#include "gui/raster/Blend.h"

void MStateImage::Read(
    const MXMLElement& element, const MStyleSource& source, MImageLayout layout, MFillDescription defaults)
{
    fill = defaults;
    fill.Read(element);
    layout.Read(element);
    for (const MXMLElement& child : element)
        if (child.GetName().EqualsNoCase("image"))
            images.emplace_back(child, source, layout);

    const MStyleScale& scale = source.GetScale();
    // Needs the pictures loaded above: the definition's width and height count only when there are
    // none.
    fill.size = images.empty() ? MSize{ scale.Zoom(fill.size.width), scale.Zoom(fill.size.height) } : GetPictureSize();
    fill.cornerSize *= scale.GetFrameZoom();
    fill.inset = { fill.inset.width * scale.GetFrameZoom(), fill.inset.height * scale.GetFrameZoom() };
    fill.color = layout.Colorize(fill.color, source.GetTintColors());
    fill.outline = layout.Colorize(fill.outline, source.GetTintColors());
    // A wash of the titles' colour over the picture, which is not there until the user has chosen that colour.
    if (const std::uint8_t wash = ReadByte(element, "titlecolor"))
        fill.color = Faded(source.GetTintColors()[1], wash);
}

// The size that a control needs to show this state: the fill's without pictures, else that of the
// last picture, or the largest minimal width and height of all. Minimal sizes of 10 x 30 and 20 x
// 8 give 20 x 30.
MSize MStateImage::GetNaturalSize() const
{
    if (images.empty())
        return fill.size;
    if (!fill.minimalSizeByCorners)
        return images.back().bitmap.GetSize();
    MSize size;
    for (const MStyleImage& image : images)
        size = size.AtLeast(image.layout.minimalSize);
    return size;
}

void MStateImage::Paint(MDrawer& drawer, const MRect& area, std::uint8_t alpha) const
{
    // The fill's own alpha weakens only the picture; the fill below gets the state's alpha alone.
    if (const MStyleImage* image = FindImage(area.Size()))
        image->DrawSliced(drawer, area, Weigh(fill.alpha, alpha), fill.op);
    fill.Paint(drawer, area, alpha);
}

void MStateImage::PaintCentered(MDrawer& drawer, const MRect& area, std::uint8_t alpha) const
{
    if (const MStyleImage* image = FindImage(area.Size()))
        drawer.AlignedStretchBlt(
            area, image->bitmap, image->bitmap.GetRect(), MPlacement::Center, Weigh(fill.alpha, alpha), fill.op);
    // A copy, as the inset and the gradient still count in Paint; here the fill covers the whole
    // area evenly.
    MFillDescription flat = fill;
    flat.inset = {};
    flat.gradient = 0;
    flat.Paint(drawer, area, alpha);
}

const MStyleImage* MStateImage::FindImage(MSize area) const
{
    // The order in the definition decides when several pictures fit, so a picture that fits
    // everywhere hides those after it.
    for (const MStyleImage& image : images)
        if (image.Fits(area))
            return &image;
    return nullptr;
}
