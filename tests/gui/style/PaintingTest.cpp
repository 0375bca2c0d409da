/*
 * Paints single controls from short style definitions into bitmaps and looks at the pixels, along
 * with the geometry that the style reports for the same controls. Most tests give each part a flat
 * colour of its own, with Gradient="0", so that FindColor can return the rectangle a part covers.
 * Painting starts on transparent black, so a half transparent colour comes out at about half its
 * brightness. MRect::FromEdges names the last pixel inside, while a braced MRect gives position
 * and size.
 */
#include "gui/style/images/MStyleImage.h"
#include "tests/gui/style/MEditedStyle.h"

#include <gtest/gtest.h>

namespace {

using enum MControlType;

// Drops the alpha, so that a colour can be compared whatever the opacity of the pixel.
std::uint32_t GetRGB(MColor color)
{
    return color.ToARGB() & 0xFFFFFF;
}

// The smallest rectangle around the pixels that pass.
MRect FindPixels(const MBitmap& bitmap, auto passes)
{
    // Starts out empty and stays so if no pixel passes. Pixels that lie apart still give one
    // rectangle, which makes a stray second part show up as a larger result.
    MRect found;
    for (int y = 0; y < bitmap.GetHeight(); ++y)
        for (int x = 0; x < bitmap.GetWidth(); ++x)
            if (passes(bitmap.At(x, y)))
                found = found.United({ x, y, 1, 1 });
    return found;
}

MRect FindColor(const MBitmap& bitmap, std::uint32_t rgb)
{
    return FindPixels(bitmap, [&](MColor color) { return GetRGB(color) == rgb; });
}

MRect FindPaint(const MBitmap& bitmap)
{
    // The threshold leaves out faint pixels, such as those of soft edges.
    return FindPixels(bitmap, [](MColor color) { return color.alpha > 30; });
}

} // namespace

TEST(StylePainting, MissingStatesTakeASimplerImageAndKeepTheirAlpha)
{
    const MEditedStyle style(R"(<style><button><image ClickedHLalpha="128" Disabledalpha="64">
        <normal color="0000FF" Gradient="0"/><focused color="00FF00" Gradient="0"/><clicked color="FF0000" Gradient="0"/>
        </image></button></style>)");
    struct Case {
        MDrawState state;
        std::uint32_t rgb;
    };
    // Highlighted and clicked has no image of its own, so the clicked one is taken, but with
    // ClickedHLalpha: red at 128 of 255 over black gives 0x7F. Disabled and focused falls back to
    // the normal blue at 64, which gives 0x3F.
    for (const Case& c :
        { Case{ { .highlighted = true }, 0x0000FF }, { { .focused = true, .highlighted = true }, 0x00FF00 },
            { { .focused = true, .clicked = true }, 0xFF0000 }, { { .highlighted = true, .clicked = true }, 0x7F0000 },
            { { .highlighted = true, .clicked = true, .momentary = true }, 0x7F0000 },
            { { .enabled = false, .focused = true }, 0x00003F }, { { .enabled = false, .clicked = true }, 0x3F0000 } })
        EXPECT_EQ(GetRGB(style.Paint({ .type = Button, .size = { 4, 4 }, .state = c.state }).At(1, 1)), c.rgb);
}

TEST(StylePainting, FillsAreTintedInsetAndShadedUnlessTheStateItselfSaysNo)
{
    const MEditedStyle style(R"(<style maincolor0="FF0000FF"><button><image Gradient="0" rectangleborderx="2">
        <normal color="C86400"/><hl color="808080" changecolortomain0="255" Gradient="0"/>
        </image></button></style>)");
    const MBitmap shaded = style.Paint({ .type = Button, .size = { 10, 9 } });
    // The border of 2 on both sides leaves 6 of the 10 columns. The height stays whole, as there
    // is no vertical border.
    EXPECT_EQ(FindPixels(shaded, [](MColor color) { return color.red != 0; }), (MRect{ 2, 0, 6, 9 }));
    EXPECT_NEAR(shaded.At(4, 0).red, 200, 3);
    // The Gradient="0" of the whole image doesn't stop the shading of the normal state. Further
    // down, 200 falls to 184 and 100 to 92, both by 8 percent.
    EXPECT_NEAR(shaded.At(4, 5).red, 184, 3);
    EXPECT_NEAR(shaded.At(4, 5).green, 92, 3);
    const MBitmap tinted = style.Paint({ .type = Button, .size = { 10, 9 }, .state = { .highlighted = true } });
    // The grey 0x80 is tinted fully with maincolor0, written as RRGGBBAA, so that half bright red
    // remains. Gradient="0" on the state itself keeps it flat.
    EXPECT_EQ(GetRGB(tinted.At(4, 4)), 0x7F0000u);
}

TEST(StylePainting, EachNinthOfAPictureGoesToItsPlace)
{
    const MResourceTable none;
    MXMLElement element("image");
    element.SetAttribute("id", "missing");
    MStyleImage image(element, MStyleSource(none), { .corner = { 5, 5 }, .horizontalFill = MBitmapFill::Pattern });
    EXPECT_EQ(image.layout.corner, MSize{}) << "corners never reach beyond the picture";
    // Fits still goes by the corner of 5 that was asked for, though the layout has been cut to
    // zero: 2 * 5 pixels are too few, and one more is enough.
    EXPECT_FALSE(image.Fits({ 10, 11 }));
    EXPECT_TRUE(image.Fits({ 11, 11 }));

    image.layout.corner = { 1, 1 };
    image.bitmap.Create({ 4, 3 });
    const std::string_view source = "abcd"
                                    "eiif"
                                    "gxyh";
    // Hides a letter in the blue channel of each pixel, so that the painted result can be read as
    // text.
    for (std::size_t i = 0; i < source.size(); ++i)
        image.bitmap.GetPixels()[i] = MColor::FromRGB(source[i]);
    MBitmap target({ 7, 4 }, MBitmap::Kind::Surface);
    MDrawerToMBitmap drawer(target);
    // With corners of 1, the middle grows from 2 to 5 columns and from 1 to 2 rows. The pattern
    // fill repeats "bc" from the left as "bcbcb", while the corner letters appear once.
    image.DrawSliced(drawer, target.GetRect(), 255, MColorOp::Alphablend);
    std::string painted;
    for (const MColor pixel : target.GetPixels())
        painted += char(pixel.blue + 1); // pictures lose a level
    EXPECT_EQ(painted,
        "abcbcbd"
        "eiiiiif"
        "eiiiiif"
        "gxyxyxh");
}

TEST(StylePainting, TrackersShowTheirRangeWhereTheMouseSetsIt)
{
    const MEditedStyle style(R"(<style><tracker bordersize="4" enablevaluebutton="1">
        <image><normal color="0000FF" Gradient="0"/></image><selector><normal color="FF000080" Gradient="0"/></selector>
        <valuebutton><normal color="00FF00" width="30" Gradient="0"/></valuebutton></tracker></style>)");
    MControlLook tracker{ .type = Tracker, .size = { 100, 5 }, .range = { .end = 0.5 } };
    // The borders of 4 leave a track of 92 pixels from 4 to 95. Half of it is 46, so the bar ends
    // at 49, and position 50 gives (50 - 4) / 92 = 0.5.
    EXPECT_EQ(FindColor(style.Paint(tracker), 0x7F0000), MRect::FromEdges(4, 0, 49, 4)) << "and no track under it";
    EXPECT_DOUBLE_EQ(style.TrackerPositionToValue(tracker, 50), 0.5);

    tracker.valueButton = true;
    // A start that is no number counts as 0 and a huge end as 1, so the bar fills the track.
    tracker.range = { std::nan(""), 1e300 };
    EXPECT_EQ(FindColor(style.Paint(tracker), 0x7F0000), MRect::FromEdges(4, 0, 64, 4));
    // The value strip begins at 69, and a border of 4 in front of it ends the track at 64. That
    // leaves 61 pixels, and position 65 gives (65 - 4) / 61 = 1.
    EXPECT_EQ(FindColor(style.Paint(tracker), 0x00FF00), MRect::FromEdges(69, 0, 99, 4));
    EXPECT_EQ(style.GetClientRectangles(tracker).inner, (MRect{ 70, 0, 30, 5 }));
    EXPECT_DOUBLE_EQ(style.TrackerPositionToValue(tracker, 65), 1);

    tracker.size.width = 38;
    EXPECT_TRUE(style.GetTrackerValueRectangle(tracker).IsEmpty()) << "too narrow for the strip";
    tracker.size.width = 8;
    // The two borders use up the width of 8, so the length to divide by would be zero. The answer
    // is then a plain 0.
    EXPECT_EQ(style.TrackerPositionToValue(tracker, 7), 0) << "no track at all";
}

TEST(StylePainting, ABarEndsInAFineLineThatDoublesWithTheFrames)
{
    const MEditedStyle style(R"(<style ResizeX="2" ResizeY="2"><tracker>
        <image><normal/></image><selector><normal color="0000FF" Gradient="0"/></selector>
        <edge><normal color="FF0000" Gradient="0"/></edge></tracker></style>)");
    const auto findLines = [&](MControlLook::Range range) {
        return FindColor(style.Paint({ .type = Tracker, .size = { 101, 5 }, .range = range }), 0xFF0000);
    };
    // The line is two pixels wide at double size and lies inside the bar, at its end for 0 to 0.5
    // and at its start for 0.25 to 1. An end that reaches the limit of the track gets no line, as
    // a second one would widen the rectangle found.
    EXPECT_EQ(findLines({ 0, 0.5 }), MRect::FromEdges(49, 0, 50, 4));
    EXPECT_EQ(findLines({ 0.25, 1 }), MRect::FromEdges(25, 0, 26, 4));
}

TEST(StylePainting, PointersGoClockwiseAroundADialThatStaysRound)
{
    const MEditedStyle withNeedle;
    const MEditedStyle withPicture(
        R"(<style><knob selectorratio="0.4"><image><normal><image id="dial"/></normal></image>
        <selector><normal color="000000" Gradient="0" alpha="255"><image id="treecollapsed"/></normal></selector>
        </knob></style>)");
    for (const MEditedStyle* style : { &withNeedle, &withPicture })
        for (const auto& [value, place] :
            { std::pair(0.0, MPoint{ 13, 35 }), { 0.5, { 18, 23 } }, { 1.0, { 23, 35 } } }) {
            const MBitmap knob = style->Paint({ .type = Knob, .size = { 120, 61 }, .range = { .end = value } });
            // Picks the dark, fully opaque pixels, which belong to the pointer and not to the
            // dial.
            const MRect pointer = FindPixels(knob, [](MColor color) { return color.alpha > 250 && color.red < 100; });
            EXPECT_NEAR(pointer.Center().x, place.x, 1);
            EXPECT_NEAR(pointer.Center().y, place.y, 1);
            // The dial is a square of 37 in a control of 120 by 61, centred vertically at (61 -
            // 37) / 2 = 12. Around its centre the pointer goes from the lower left over the top to
            // the lower right.
            EXPECT_TRUE((MRect{ 0, 12, 37, 37 }.Contains(FindPaint(knob))));
        }
}

TEST(StylePainting, CaptionsTakeThePlaceOfTheUpperBorder)
{
    const MEditedStyle style(R"(<style windowbordersizex="7" windowbordersizey="5"><panel>
        <image borderx="2" bordery="3"><normal color="0000FF" Gradient="0"/></image>
        <smallcaption captionheight="10" topborder="4"><normal color="FF0000" height="6" Gradient="0"/></smallcaption>
        <normalcaption captionheight="12" backgroundundercaption="1"><normal/></normalcaption>
        <largecaption captionheight="14"><normal/></largecaption></panel></style>)");
    MControlLook panel{ .type = Panel, .size = { 50, 40 } };
    EXPECT_EQ(style.GetClientRectangles(panel).inner, MRect::FromEdges(2, 3, 47, 36));
    EXPECT_EQ(style.GetCollapsedSize(panel), (MSize{ 0, 6 }));

    panel.caption = MCaptionType::Small;
    // The caption of 10 and its topborder of 4 replace the upper border of 3, so the client area
    // starts at 14. Its 46 by 23 pixels lead back to the full size in the next check.
    EXPECT_EQ(style.GetClientRectangles(panel).inner, MRect::FromEdges(2, 14, 47, 36));
    EXPECT_EQ(style.ClientToControlSize(panel, { 46, 23 }), panel.size);
    // Collapsed, the caption's 10 and the lower border of 3 remain.
    EXPECT_EQ(style.GetCollapsedSize(panel), (MSize{ 0, 13 }));
    EXPECT_EQ(FindColor(style.Paint(panel), 0xFF0000), (MRect{ 0, 0, 50, 10 }));

    panel.windowBorder = true;
    // The window border takes the place of the image's own at the sides and below: 50 - 7 - 1 = 42
    // and 40 - 5 - 1 = 34.
    EXPECT_EQ(style.GetClientRectangles(panel).inner, MRect::FromEdges(7, 10, 42, 34));
    EXPECT_TRUE(style.IsPointInCaption(panel, { 0, 13 }));
    EXPECT_FALSE(style.IsPointInCaption(panel, { 0, 14 }));

    panel.caption = MCaptionType::Normal;
    // The background begins in row 12, right beneath the caption, and doesn't run on behind it.
    EXPECT_EQ(FindColor(style.Paint(panel), 0x0000FF), MRect::FromEdges(0, 12, 49, 39));
}

TEST(StylePainting, ScrollBarCursorsTellThePartsApart)
{
    const MEditedStyle style(
        R"(<style><hscrollbar arrowsize="12"><image><normal/></image><locator><normal/></locator></hscrollbar></style>)");
    MControlLook bar{ .type = HorizontalScrollBar, .size = { 100, 10 }, .thumb = { 40, 60 } };
    using enum MStdCursor;
    // The arrows take 12 pixels at both ends and the thumb goes from 40 to 60. Positions 20 and 70
    // hit the bare track between them.
    for (const auto& [x, cursor] : { std::pair(5, Link), { 20, Arrow }, { 50, Move }, { 70, Arrow }, { 95, Link } })
        EXPECT_EQ(style.GetScrollBarCursor(bar, { x, 0 }), cursor) << x;
    bar.thumb.dragged = true;
    // While the thumb is dragged its cursor stays, even over an arrow.
    EXPECT_EQ(style.GetScrollBarCursor(bar, { 5, 0 }), Move);
}

TEST(StylePainting, ColorsFollowStateAndInversion)
{
    const MEditedStyle style(R"(<style><colors text="FFFFFF" shape="0" highlight="0" light="0" dark="0" red="FF0000"
        green="0" blue="0" disabledalpha="0.5" clickedalpha="3"/></style>)");
    struct Case {
        const char* why;
        MStdColor id;
        MControlLook control;
        std::uint32_t argb;
    };
    // Disabled, 0.5 * 255 gives 0x7F. The clicked factor of 3 stops at 0xFF. When inverted, the
    // text is black and red loses a third on its way towards it, from 0xFF to 0xAA.
    for (const Case& c : {
             Case{ "disabled fades", MStdColor::Text, { .state = { .enabled = false } }, 0x7FFFFFFF },
             Case{ "alphas don't wrap", MStdColor::Text, { .state = { .clicked = true } }, 0xFFFFFFFF },
             Case{ "neutral colours invert", MStdColor::Text, { .invertedColors = true }, 0xFF000000 },
             Case{ "red leans towards the text", MStdColor::Red, { .invertedColors = true }, 0xFFAA0000 },
             Case{ "markup can name colours that no style has", MStdColor::Shortcut, {}, 0xFFFFFFFF },
         })
        EXPECT_EQ(style.GetColor(c.id, c.control).ToARGB(), c.argb) << c.why;
    EXPECT_TRUE(style.GetIcon(MStdIcon::ControlName).IsEmpty());
}
