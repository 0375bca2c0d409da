/*
 * Measures and draws one text together with at most one picture beside, above or below it. The
 * measuring methods take the picture's strip off the room they are given, measure the text in what
 * is left, and add the picture back through AddImage. Paint divides its area by the same strip, so
 * what was measured is what gets painted. The text is fetched once in the constructor, but
 * everything else is read through the reference to the content, which must therefore outlive the
 * object.
 */
#include "gui/text/MPlainContent.h"

#include "gui/draw/MDrawer.h"
#include "gui/draw/MFont.h"
#include "gui/draw/TextLayout.h"
#include "gui/raster/Blend.h"
#include "gui/raster/MAlphaMask.h"
#include "gui/raster/MBitmap.h"
#include "gui/text/TextColors.h"

using enum MContentArrangement;

MPlainContent::MPlainContent(const MContentData& content)
    : content(content)
    , text(content.GetText())
{
}

bool MPlainContent::IsStacked() const
{
    return content.arrangement == ImageAbove || content.arrangement == ImageBelow;
}

bool MPlainContent::CanWrap() const
{
    return content.text && !HasFlag(content.textAlignment, MTextFlags::SingleLine);
}

const MFont& MPlainContent::GetFont(const MDrawer& drawer) const
{
    return drawer.GetFont(content.font.value_or(MDrawer::controlFont));
}

MSize MPlainContent::GetImageSize(const MDrawer& drawer) const
{
    // A mask takes precedence over the image. DrawImage chooses in the same order, and the two
    // must stay in step, or the room would be measured for one picture and filled with the other.
    if (content.mask)
        return content.mask->GetSize();
    const MBitmap* bitmap = content.image.Find(drawer);
    return bitmap ? bitmap->GetSize() : MSize{};
}

// The gap is the larger of the content's own and the style's. A picture of 16 by 16 with an own
// gap of 4 and a style gap of 6 gives { 22, 0 } beside the text and { 0, 22 } when stacked.
MSize MPlainContent::GetImageStrip(const MDrawer& drawer) const
{
    if (!HasImage())
        return {};
    const MSize size = GetImageSize(drawer);
    if (IsStacked())
        return { 0, size.height + std::max(content.imageGap, drawer.GetMetric(MLayoutSpace::ContentSpaceY)) };
    return { size.width + std::max(content.imageGap, drawer.GetMetric(MLayoutSpace::ContentSpaceX)), 0 };
}

// Sizes add up along the arrangement, and the larger one counts across it. A text of 50 by 13
// beside a picture of 16 by 16 with a gap of 6 gives { 72, 13 }, which AtLeast raises to { 72, 16
// }.
MSize MPlainContent::AddImage(const MDrawer& drawer, MSize textSize) const
{
    return (textSize + GetImageStrip(drawer)).AtLeast(GetImageSize(drawer));
}

MSize MPlainContent::Measure(const MDrawer& drawer) const
{
    if (!content.text)
        return GetImageSize(drawer);
    const MFont& font = GetFont(drawer);
    // AtLeast keeps the height at one line or more, whatever the text measures.
    return AddImage(drawer, MeasureTextExtent(font, text).AtLeast({ 0, font.GetLineHeight() }));
}

MSize MPlainContent::MeasureForWidth(const MDrawer& drawer, int width) const
{
    if (text.IsEmpty())
        return GetImageSize(drawer);
    // The strip has no width when the picture is stacked, so the text then gets the full width.
    const int room = width - GetImageStrip(drawer).width;
    return AddImage(drawer, MeasureTextExtent(GetFont(drawer), text, room, content.textAlignment));
}

int MPlainContent::GetWidthForHeight(const MDrawer& drawer, int height) const
{
    if (text.IsEmpty())
        return GetImageSize(drawer).width;
    const int room = height - GetImageStrip(drawer).height;
    // The text's height is passed as 0 because only the width is used. AddImage still makes the
    // result at least as wide as a stacked picture.
    return AddImage(drawer, { FindTextWidthForHeight(GetFont(drawer), text, room, content.textAlignment), 0 }).width;
}

int MPlainContent::GetMinimalWidth(const MDrawer& drawer) const
{
    if (text.IsEmpty())
        return GetImageSize(drawer).width;
    return AddImage(drawer, { MeasureWidestWord(GetFont(drawer), text, content.textAlignment), 0 }).width;
}

void MPlainContent::Paint(MDrawer& drawer, const MRect& area) const
{
    // Without text the picture gets the whole area, so its alignment works over all of it.
    if (!content.text)
        return DrawImage(drawer, area);

    const bool imageFirst = content.arrangement == ImageLeft || content.arrangement == ImageAbove;
    const MSize strip = GetImageStrip(drawer);
    // With the picture first, the text starts behind the strip. Otherwise it starts at the area's
    // corner, and the strip stays free at the right or the bottom.
    const MPoint textOffset = imageFirst ? MPoint{ strip.width, strip.height } : MPoint{};
    DrawCaption(drawer, MRect::At(area.Position() + textOffset, area.Size() - strip));

    const MSize size = GetImageSize(drawer);
    // The place has the picture's size along the arrangement and the area's size across it, where
    // imageAlignment then takes effect.
    MRect place
        = MRect::At(area.Position(), IsStacked() ? MSize{ area.width, size.height } : MSize{ size.width, area.height });
    // One of the two differences is zero, so the same move serves both right and below: a place 16
    // wide in an area 100 wide moves by { 84, 0 }.
    if (!imageFirst)
        place = place.Moved({ area.width - place.width, area.height - place.height });
    DrawImage(drawer, place);
}

void MPlainContent::DrawCaption(MDrawer& drawer, const MRect& area) const
{
    const MColor color = content.color ? *content.color : GetLetterColor(drawer, content.colorId);
    drawer.AlignedTextOut(GetFont(drawer), area, text, content.textAlignment, Faded(color, content.textAlpha));
}

void MPlainContent::DrawImage(MDrawer& drawer, const MRect& area) const
{
    if (!HasImage())
        return;
    const std::uint8_t alpha = Weigh(drawer.GetEnabledAlpha(), content.imageAlpha);
    if (content.mask) {
        // The alpha goes into the mask's colour here, so the call below passes none; doing both
        // would fade the picture twice.
        const MBitmap painted = content.mask->ToBitmap(Faded(drawer.GetColor(content.maskColor), alpha));
        drawer.AlignedStretchBlt(area, painted, painted.GetRect(), content.imageAlignment);
    } else if (const MBitmap* bitmap = content.image.Find(drawer)) {
        drawer.AlignedStretchBlt(area, *bitmap, bitmap->GetRect(), content.imageAlignment, alpha);
    }
}
