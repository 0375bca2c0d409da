/*
 * Checks how a label of text, icon, bitmap or styled text is measured, laid out and painted.
 * MTextTestDrawer stands in for a real drawer: it records words with their positions and gives
 * icons a colour that can be searched for. The expected numbers rest on its fixed metrics, 7
 * pixels per character and 15 per line, and on a border of 4 at the sides and 2 above and below.
 */
#include "gui/text/MContentData.h"
#include "core/MException.h"
#include "gui/raster/MAlphaMask.h"
#include "gui/text/MContentPainter.h"
#include "io/xml/MXMLElement.h"
#include "tests/support/PrintText.h"
#include "tests/support/gui/MTextTestDrawer.h"

#include <gtest/gtest.h>

namespace {

using enum MContentArrangement;

MContentData WithIcon(MContentArrangement arrangement)
{
    // Two words of different length, so that the text can wrap and the longer one sets the minimal
    // width.
    return MContentData::FromTextAndImage("aa bbb", MStdIcon::OK, arrangement);
}

MContentData Aligned(MContentData content, MAlignment alignment)
{
    content.alignment = alignment;
    return content;
}

TEST(MContentData, Measures)
{
    struct Case {
        const char* why;
        MContentData content;
        MSize natural;
        int minimalWidth;
        MSize narrow; // in its minimal width
    };
    const MTextTestDrawer drawer;
    // "aa bbb" takes 6 * 7 + 8 = 50 by 15 + 4 = 19. Wrapped, the longer word needs 21 + 8 = 29 and
    // two lines need 34. An icon beside it adds 16 and a gap of 5, giving 71, and a stacked one
    // adds 16 and a gap of 3, giving 38 in height.
    for (const Case& c : {
             Case{ "nothing", {}, { 0, 4 }, 8, { 8, 4 } },
             Case{ "an empty text", MContentData::FromText(""), { 0, 19 }, 8, { 8, 4 } },
             Case{ "a text", MContentData::FromText("aa bbb"), { 50, 19 }, 29, { 29, 34 } },
             Case{ "a single line", MContentData::FromItemText("aa bbb"), { 50, 19 }, 50, { 50, 19 } },
             Case{ "an image", MContentData::FromImage(MStdBitmap::Yes), { 40, 36 }, 40, { 40, 36 } },
             Case{ "side by side", WithIcon(ImageLeft), { 71, 20 }, 50, { 50, 34 } },
             Case{ "stacked", WithIcon(ImageBelow), { 50, 38 }, 29, { 29, 53 } },
             Case{ "styled", MContentData::FromStml("aa <b>bbb"), { 50, 19 }, 29, { 29, 34 } },
             Case{ "styled, with all its lines and pictures",
                 MContentData::FromStml("a&#10;<img number=0>", MStdBitmap::No), { 40, 51 }, 40, { 40, 51 } },
         }) {
        EXPECT_EQ(c.content.Measure(drawer), c.natural) << c.why;
        EXPECT_EQ(c.content.MeasureMinimalWidth(drawer), c.minimalWidth) << c.why;
        EXPECT_EQ(c.content.MeasurePlastic(drawer, c.minimalWidth), c.narrow) << c.why;
        // LayoutParts goes the other way, from a height to the width needed for it, so it has to
        // undo MeasurePlastic to within a pixel.
        EXPECT_NEAR(c.content.LayoutParts(drawer, c.narrow.height), c.minimalWidth, 1) << c.why;
        if (!c.content.IsEmpty()) {
            EXPECT_EQ(c.content.MeasureMinimalHeight(drawer), c.natural.height) << c.why;
            EXPECT_EQ(c.content.LayoutParts(drawer, c.natural.height), c.natural.width) << c.why;
        }
    }
}

TEST(MContentData, PlacesTextAndImage)
{
    struct Case {
        MContentData content;
        const char* words;
        MPoint icon;
    };
    // The area inside the borders goes from 14 to 106 and from 12 to 68. With the icon on the left
    // at 14, the text starts at 14 + 16 + 5 = 35. Centred, the 63 pixels of icon, gap and text
    // start at 14 + (92 - 63) / 2 = 28.
    for (const Case& c : {
             Case{ WithIcon(ImageLeft), "aa@35,32 bbb@56,32", { 14, 32 } },
             Case{ WithIcon(ImageRight), "aa@14,32 bbb@35,32", { 90, 32 } },
             Case{ WithIcon(ImageAbove), "aa@14,42 bbb@35,42", { 52, 12 } },
             Case{ WithIcon(ImageBelow), "aa@14,23 bbb@35,23", { 52, 52 } },
             Case{ Aligned(WithIcon(ImageLeft), MAlignment::Center), "aa@49,32 bbb@70,32", { 28, 32 } },
             Case{ Aligned(WithIcon(ImageLeft), MAlignment::RightBottom), "aa@64,52 bbb@85,52", { 43, 52 } },
             Case{ Aligned(MContentData::FromStml("a<img icon=ok>"), MAlignment::Left), "a@14,32", { 21, 32 } },
         }) {
        MTextTestDrawer drawer;
        c.content.Paint(drawer, { 10, 10, 100, 60 });
        EXPECT_EQ(drawer.GetWords(), c.words);
        EXPECT_EQ(drawer.FindColor(drawer.green), MRect::At(c.icon, { 16, 16 })) << c.words;
    }
}

TEST(MContentData, LetsOthersPaintInsideItsArea)
{
    struct Flood : MContentPainter {
        void Paint(MDrawer& drawer, const MRect& area) const override
        {
            // Paints far beyond both sides on purpose, so that the clipping becomes visible.
            drawer.FillRectangle(area.Shrunk(-99, 0), MTextTestDrawer::red);
        }
        MSize Measure(const MDrawer&) const override { return { 10, 10 }; }
    };
    MTextTestDrawer drawer;
    MContentData content = Aligned(MContentData::FromText("hidden"), MAlignment::Center);
    content.SetPainter(std::make_shared<Flood>());
    content.Paint(drawer, { 10, 10, 50, 50 });
    // The flood is cut off at the 50 pixels of the content. Its height is the 10 that Measure asks
    // for, centred at 10 + (50 - 10) / 2 = 30.
    EXPECT_EQ(drawer.FindColor(drawer.red), (MRect{ 10, 30, 50, 10 }));

    content.SetPaintFunction([](MDrawer&, const MRect&) { throw MException("failed"); });
    EXPECT_THROW(content.Paint(drawer, { 10, 10, 50, 50 }), MException);
    // The clipping must be undone even when the painter throws, or later painting with the same
    // drawer would be cut off.
    EXPECT_EQ(drawer.GetClipRect(), drawer.GetTarget().GetRect());
    EXPECT_EQ(drawer.GetWords(), "");
}

TEST(MContentData, PaintsMasksAndTextsOfTheMoment)
{
    auto mask = std::make_shared<MAlphaMask>(MSize{ 4, 4 });
    // Fills the whole mask in one go, which relies on its four rows of 4 bytes following each
    // other without padding.
    std::fill_n(mask->GetRow(0), 16, 255);
    MContentData content = MContentData::FromTextAndMask("old", mask);
    content.SetDynamicText([] { return "now"; });
    content.color = MTextTestDrawer::green;
    content.textAlpha = 100;
    MTextTestDrawer drawer;
    content.Paint(drawer, { 0, 0, 100, 20 });
    // The mask is centred in the height, (20 - 4) / 2 = 8, and the text follows at 4 + 4 + 5 = 13.
    // The content's colour and alpha apply to the text, while the mask shows in red.
    EXPECT_EQ(drawer.FindColor(drawer.red), (MRect{ 4, 8, 4, 4 }));
    EXPECT_EQ(drawer.GetWords(), "now@13,2");
    EXPECT_EQ(drawer.GetLastColor(), drawer.green.WithAlpha(100));
}

TEST(MContentData, CopiesKeepWhatTheyShow)
{
    const MTextTestDrawer drawer;
    MContentData swatch = MContentData::FromImage(MBitmap({ 48, 24 }));
    MContentData styled = MContentData::FromStml("<img number=0>", MBitmap({ 48, 24 }));
    // The copies are made before the originals change, so both must still measure 48 + 8 by 24 +
    // 4.
    const std::vector copies{ swatch, styled };
    swatch.Clear();
    styled.SetStml("other");
    for (const MContentData& copy : copies)
        EXPECT_EQ(copy.Measure(drawer), (MSize{ 56, 28 }));
}

TEST(MContentData, ReadsDescriptions)
{
    const auto load = [](MContentData content, std::initializer_list<MAttribute> attributes) {
        MXMLElement element("label");
        for (const MAttribute& attribute : attributes)
            element.SetAttribute(attribute.name, attribute.value);
        content.LoadFromXml(element);
        return content;
    };
    const MTextTestDrawer drawer;
    const MContentData plain = load({},
        { { "Text", "a" }, { "icon", "unknown" }, { "bitmap", "yes" }, { "font", "large1" }, { "borderx", "50" },
            { "spacebetweentextandbitmap", "10" }, { "alignment", "right,top" } });
    // The sum is border, icon, the given space, the wider "a" of the large font, and border. A
    // borderx of 50 leaves the border at 4, and "Text" is accepted in spite of its capital.
    EXPECT_EQ(plain.Measure(drawer), (MSize{ 4 + 16 + 10 + 14 + 4, 33 }));
    EXPECT_EQ(plain.alignment, MAlignment::RightTop);

    const MContentData styled = load(MContentData::FromItemText("old"), { { "stml", "a b" }, { "text", "ignored" } });
    EXPECT_EQ(styled.GetText(), "");
    // "a b" takes 3 * 7 + 8 = 29 in one line. If it could wrap, 15 would be enough.
    EXPECT_EQ(styled.MeasureMinimalWidth(drawer), 29) << "it stays a single line";
    EXPECT_THROW(load({}, { { "alignment", "middle" } }), MException);
}

} // namespace
