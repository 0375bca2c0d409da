/*
 * Pins down where text ends up: how it is broken into lines, aligned and justified in an area, how
 * it is measured, and how a shadow is laid beneath it. The first and last tests draw on an
 * MTextTestDrawer and compare the words with their positions. The middle one checks that the
 * measuring functions agree with each other and with MLineBreaker.
 */
#include "gui/draw/TextLayout.h"
#include "gui/draw/MLineBreaker.h"
#include "gui/draw/MOffsetDrawer.h"
#include "gui/draw/MPlainTextCursor.h"
#include "tests/support/gui/MTextTestDrawer.h"

#include <gtest/gtest.h>

namespace {

using enum MTextFlags;

TEST(TextLayout, BreaksAndPlacesLines)
{
    struct Case {
        const char* why;
        const char* text;
        MSize area;
        MTextFlags flags;
        const char* words;
    };
    // In the first justified case "ab cd ef" takes 56 of 75 pixels. Of the 19 left, each of the 8
    // characters gets 2, even the last, and the remaining 3 go to the blanks, 1 to the first and 2
    // to the second. That puts c at 28 and e at 57.
    for (const Case& c : {
             Case{ "a line may fill the width", "ab cd ef", { 35, 99 }, LeftTop, "ab@0,0 cd@21,0 ef@0,15" },
             Case{ "a long word is cut", "a bcdefg", { 30, 99 }, LeftTop, "a@0,0 bcde@0,15 fg@0,30" },
             Case{ "empty lines count", "a\n\nb", { 99, 99 }, LeftTop, "a@0,0 b@0,30" },
             Case{ "control characters take no room", "a\1b\rc", { 99, 99 }, LeftTop, "abc@0,0" },
             Case{ "without room for a character it ends", "ab", { 6, 99 }, LeftTop, "" },
             Case{ "lines below the area are left out", "a\nb\nc", { 99, 16 }, LeftTop, "a@0,0 b@0,15" },
             Case{ "but never the first", "a", { 99, -5 }, Middle, "a@0,0" },
             Case{ "the blank at a break has no width", "ab cde", { 30, 99 }, Right, "ab@16,0 cde@9,15" },
             Case{ "centred rounds right and up", "a\nb", { 10, 35 }, Center | Middle, "a@2,2 b@2,17" },
             Case{ "at the bottom", "a b", { 10, 40 }, Bottom, "a@0,10 b@0,25" },
             Case{ "too high starts at the top", "a b", { 10, 20 }, Bottom, "a@0,0 b@0,15" },
             Case{ "a single line overflows", "ab cd\nef", { 21, 99 }, Center | SingleLine, "ab@-7,0 cd@14,0" },
             Case{ "justified: a gap after all, the rest to the blanks", "ab cd ef ghijklmnopqrst uv", { 75, 15 },
                 Justify, "a@0,0 b@9,0 c@28,0 d@37,0 e@57,0 f@66,0" },
             Case{ "last lines aren't spread", "a b\nc d", { 75, 99 }, Justify, "a@0,0 b@14,0 c@0,15 d@14,15" },
         }) {
        MTextTestDrawer drawer;
        drawer.AlignedTextOut(drawer.GetFont(), MRect::OfSize(c.area), c.text, c.flags, drawer.ink);
        EXPECT_EQ(drawer.GetWords(), c.words) << c.why;
    }
}

TEST(TextLayout, Measures)
{
    const MFont font = LoadTestFont("DejaVuSans");
    const MString fox = "The quick brown fox jumps over the lazy dog";
    EXPECT_EQ(MeasureTextExtent(font, fox), (MSize{ 272, 15 }));
    EXPECT_EQ(MeasureTextExtent(font, fox, 120), (MSize{ 113, 45 }));
    // A line feed at the very end opens no further line: two of them make 2 lines, not 3.
    EXPECT_EQ(MeasureTextExtent(font, fox + "\n\n"), (MSize{ 272, 30 }));
    std::vector<int> widths;
    for (MLineBreaker<MPlainTextCursor> lines({ font, fox }, 120, LeftTop); lines.NextLine();)
        widths.push_back(lines.GetLine().width);
    // Together 264; the other 8 of the 272 pixels are the two blanks at the breaks.
    EXPECT_EQ(widths, (std::vector{ 101, 113, 50 }));
    EXPECT_EQ(MeasureTextExtent(font, ""), MSize{});
    EXPECT_EQ(MeasureWidestWord(font, "a jumps\nb"), font.GetTextWidth("jumps"));
    EXPECT_EQ(MeasureWidestWord(font, fox, SingleLine), 272);

    EXPECT_EQ(FindTextWidthForHeight(font, fox, 5), 272);
    // The narrowest width that does with two lines, as one pixel less makes three.
    const int twoLines = FindTextWidthForHeight(font, fox, 30);
    EXPECT_EQ(MeasureTextExtent(font, fox, twoLines).height, 30);
    EXPECT_EQ(MeasureTextExtent(font, fox, twoLines - 1).height, 45);
}

TEST(TextLayout, LaysAShadowUnderAllButSmallText)
{
    MTextTestDrawer sheet;
    sheet.SetTextShadowAlpha(255);
    MOffsetDrawer drawer(sheet, { 10, 0 });
    // The text has the colour of the paper, so ink on the sheet can only come from a shadow.
    drawer.AlignedTextOut(LoadTestFont("DejaVuSans", 8), { 0, 50, 99, 99 }, u"█", LeftTop, sheet.paper);
    EXPECT_TRUE(sheet.FindColor(sheet.ink).IsEmpty());
    drawer.AlignedTextOut(sheet.GetFont(MStdFont::Large1), { 0, 0, 99, 99 }, "H", LeftTop, sheet.paper);
    // The shadow goes first, one pixel right and down; the 10 comes from the MOffsetDrawer.
    EXPECT_EQ(sheet.GetWords(), "H@11,1 H@10,0");
    EXPECT_FALSE(sheet.FindColor(sheet.ink).IsEmpty());
}

} // namespace
