#include "gui/text/MSTML.h"
#include "core/MException.h"
#include "core/text/MFormat.h"
#include "gui/text/Markup.h"
#include "tests/support/PrintText.h"
#include "tests/support/gui/MTextTestDrawer.h"

#include <gtest/gtest.h>

namespace {

struct Placed {
    const char* why;
    MString markup;
    const char* words;
    int width = 200;
};

void ExpectWords(std::initializer_list<Placed> cases)
{
    for (const Placed& c : cases) {
        MTextTestDrawer drawer;
        MSTML(c.markup).PaintText(drawer, { 0, 0, c.width, 100 }, {});
        EXPECT_EQ(drawer.GetWords(), c.words) << c.why;
    }
}

MString Repeat(const MString& text, int count)
{
    MString all;
    while (count-- > 0)
        all += text;
    return all;
}

TEST(MSTML, SetsParagraphs)
{
    ExpectWords({
        { "runs follow each other", "a<B>b</b>c", "a@0,0 *b@7,0 c@14,0" },
        { "a closing tag takes back the last font", "<b>a<normal>b</b>c</b></b>d", "*a@0,0 b@7,0 *c@14,0 d@21,0" },
        { "fonts share the baseline", "a<l1>b</l1><p>c", "a@0,11 b@7,0 c@0,29" },
        { "a word goes on through runs", "<left>a b<b>cd</b>", "a@0,0 b@0,15 *cd@7,15", 30 },
        { "a large word makes only its own line high", "<left>aa <l1>bb</l1>", "aa@0,0 bb@0,15", 40 },
        { "only references break lines", " a\nb&#10;c", "a@0,0 b@14,0 c@0,15" },
        { "justified unless told otherwise", "a b cdefg", "a@0,0 b@27,0 cdefg@0,15", 40 },
        { "an alignment outlasts its tag", "<right>a</right>b<p>c", "a@193,0 b@193,15 c@193,30" },
        { "a single line", "<p singleline=1>a b&#10;c<p>d", "a@0,0 b@14,0 d@0,15", 10 },
        { "an empty paragraph is a line", "<p><p>a", "a@0,15" },
        { "pictures stand in the line", "a<img bitmap=yes>b<img number=7>c<p>d", "a@0,0 bc@39,0 d@0,32" },
        { "a rule ends the paragraph", "a<hline>b", "a@0,0 b@0,28" },
        { "a name is no markup", MString("<b>") + EscapeMarkup("I <3 &lt;\"x\""), "*I@0,0 *<3@14,0 *&lt;\"x\"@35,0" },
    });
}

TEST(MSTML, ClonesStandAlone)
{
    MSTML text;
    EXPECT_THROW(text.SetText("a <b>b</b><", MSTML::Lines::Single), MException);
    MSTML copy = text.Clone();
    text.SetText("c");
    MTextTestDrawer drawer;
    copy.PaintText(drawer, { 0, 0, 10, 100 }, {});
    EXPECT_EQ(drawer.GetWords(), "a@0,0 *b@14,0");
}

TEST(MSTML, ReplaysTagSets)
{
    MString doubling = "<tagset name=s0><b></b>";
    for (int i = 1; i < 60; ++i)
        doubling += Format("<tagset name=s{0}><s{1}><s{2}>", i, i - 1, i - 1);
    ExpectWords({
        { "opened and closed", "<tagset name=n><p><b></tagset>a<N>b</n>c", "a@0,0 *b@0,15 c@0,30" },
        { "one that holds itself", "<tagset name=n><b><n></tagset><n>a</n>b", "*a@0,0 b@7,0" },
        { "sets that double the work", doubling + "</tagset><s59><normal>a", "a@0,0" },
    });
}

TEST(MSTML, SetsTables)
{
    ExpectWords({
        { "free cells share the width", "<tr>x<td padding=0>a<td padding=0>b<td padding=0>c<right>d",
            "a@0,0 b@66,0 c@132,0 d@193,15" },
        { "percents of what is left", "<tr><td width=16>a<td width=50%>b<td>c", "a@2,2 b@22,2 c@112,2" },
        { "too many percents", "<tr><td width=150%>a<td>b<td width=10>c", "a@2,2 c@281,2" },
        { "a metric and an own size", "<tr><td width=MaxStdIconSizeX>a<td autosize=1>bb<td>c", "a@2,2 bb@22,2 c@44,2" },
        { "insets and spaces", "<tr padding=3 border=1 cellspaces=10><td border=2>a<td>b</tr>c",
            "a@8,8 b@107,6 c@0,31" },
        { "a row as high as the area", "<tr height=100%><td valign=center>a<td valign=bottom>b", "a@2,42 b@102,83" },
        { "a table in a cell", "<tr><td>a<tr><td>b</tr>c<td>d</tr>e", "a@2,2 b@4,19 c@2,36 d@102,2 e@0,53" },
        { "list items", "<li>a<li>b</li></li>c</li></td></tr>d", "a@26,2 b@52,19 cd@0,39" },
    });
}

TEST(MSTML, Measures)
{
    MTextTestDrawer drawer;
    MSTML text("<li>aa bbb cc</li>");
    EXPECT_EQ(text.MeasureText(drawer, INT32_MAX), (MSize{ 24 + 63 + 4, 20 }));
    EXPECT_EQ(text.GetMinimalWidth(drawer), 24 + 21 + 4);
    EXPECT_EQ(text.GetWidthForHeight(drawer, 34), 24 + 42 + 4);
    EXPECT_TRUE(text.CanWrap());

    text.SetText("<tr height=10><td autosize=1 padding=0>a b", MSTML::Lines::Single);
    EXPECT_FALSE(text.CanWrap());
    EXPECT_EQ(text.MeasureText(drawer, 5), (MSize{ 21, 10 }));
    drawer.scale = 2;
    EXPECT_EQ(text.MeasureText(drawer, 5, MStdFont::Large1), (MSize{ 42, 20 })) << "nothing is remembered too long";
}

TEST(MSTML, BearsDeepTables)
{
    MTextTestDrawer drawer;
    MSTML text(Repeat("<tr><td autosize=1 padding=0>", 90) + "a");
    text.PaintText(drawer, { 0, 0, text.GetWidthForHeight(drawer, 15), 15 }, {});
    EXPECT_EQ(drawer.GetWords(), "a@0,0");

    // The sanitizer would report a place or a size that overflows.
    text.SetText(Repeat("<tr padding=-32768 height=32767%><td width=32767% valign=bottom>", 90) + "a<hline>");
    text.PaintText(drawer, { 0, 0, 100, 100 }, {});
    EXPECT_THROW(text.SetText(Repeat("<li>", 100000)), MException);
}

TEST(MSTML, PaintsObjectsAndFills)
{
    struct Case {
        const char* markup;
        MColor color;
        MRect area;
    };
    constexpr MColor red = MTextTestDrawer::red, green = MTextTestDrawer::green, ink = MTextTestDrawer::ink;
    for (const Case& c : {
             Case{ "<hline alpha=255>", red, { 6, 5, 89, 1 } },
             Case{ "<rectangle width=50% height=10 align=right>", red, { 51, 0, 50, 10 } },
             Case{ "<rectangle width=10 height=10 color=FF00 bordercolor=000000FF>", green, { 1, 1, 8, 8 } },
             Case{
                 "<indicator width=100% height=10 value=0.75 middle=0.5 bordercolor=00000000>", red, { 50, 1, 26, 8 } },
             Case{ "<indicator width=100% height=10 value=1e300 bordercolor=00000000>", red, { 0, 1, 101, 8 } },
             Case{ "<indicator width=100% height=10 max=0>", red, {} },
             Case{ "<l1>a<img icon=ok>", green, { 14, 6, 16, 16 } },
             Case{ "a<img id=ab width=2>", green, { 7, 0, 32, 32 } },
             Case{ "<tr><td><td fill=00FF00 border=1>a", green, { 51, 1, 48, 19 } },
             Case{ "<left>&#32;<clight>a<ci>b c</ci>", ink, { 7, 0, 21, 15 } },
         }) {
        MTextTestDrawer drawer;
        MSTML text(c.markup);
        text.AddImage(0x6261, MStdBitmap::Yes);
        text.PaintText(drawer, { 0, 0, 101, 100 }, {});
        EXPECT_EQ(drawer.FindColor(c.color), c.area) << c.markup;
    }
}

TEST(MSTML, ColoursText)
{
    struct Case {
        const char* markup;
        bool inverted;
        std::uint32_t color;
    };
    for (const Case& c : {
             Case{ "<cred>a</cred>b", false, 0xFF202020 },
             Case{ "<alpha value=300><cred>a", false, 0x2CFF0000 },
             Case{ "a", true, 0xFFDFDFDF },
             Case{ "<p invert=1>a", false, 0xFFDFDFDF },
             Case{ "<ci>a", true, 0xFF202020 },
             Case{ "<p fill=808080>a", true, 0xFF202020 },
         }) {
        MTextTestDrawer drawer;
        MSTML(c.markup).PaintText(
            drawer, { 0, 0, 99, 99 }, { .color = MColor::FromRGB(0x202020), .inverted = c.inverted });
        EXPECT_EQ(drawer.GetLastColor().ToARGB(), c.color) << c.markup;
    }
}

TEST(Markup, BecomesHTML)
{
    EXPECT_EQ(MSTMLToHTML("<P><name>A</NAME><l1>B</l1></p><p singleline=1><shortcutnop><b>"),
        "<br /><span class=\"name\">A</span><h2>B</h2><p singleline=1><span class=\"shortcutnop\"><b>");
}

} // namespace
