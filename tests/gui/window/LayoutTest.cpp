/*
 * Lays out probes in a bare window and compares their rectangles with figures worked out by hand.
 * Measure asks for the smallest size that the content needs, and Arrange gives the window a size
 * of the test's choice, which may be smaller. Where no size is given, a probe is 40 by 20. The
 * last argument of a probe is its ratio, its share of the room to be divided in each direction,
 * and zero means that it keeps its size.
 */
#include "gui/window/MControlContent.h"
#include "gui/window/layouts/MLayoutCorner.h"
#include "gui/window/layouts/MLayoutGrid.h"
#include "gui/window/layouts/MLayoutOccupyBorder.h"
#include "gui/window/layouts/MLayoutSide.h"
#include "gui/window/layouts/MLayoutSwitch.h"
#include "io/xml/MXMLElement.h"
#include "tests/gui/window/MProbe.h"
#include "tests/support/gui/MWindowTest.h"

namespace {

constexpr MPoint fixed = { 0, 0 };

// The spacing is 4.
class Layout : public MWindowTest {
protected:
    void Arrange(MSize size)
    {
        // Without this the window couldn't be made smaller than its content, which some tests
        // need.
        area.layout.autoDetectMinimalSize = false;
        area.Place(MRect::OfSize(size));
        area.GetTopLevel().options.moveToScreenCenter = false;
        area.GetTopLevel().Redraw();
    }

    MSize Measure()
    {
        // The opposite of Arrange, so that the minimal size is derived from the content again.
        area.layout.autoDetectMinimalSize = true;
        area.ComputeLayoutMinimalSize();
        return area.GetMinimalSize();
    }

    MRect At(const char* name) { return area.FindControl(name)->GetRectangleInWindow(); }

    MProbe area{ nullptr, {}, {} };
};

TEST_F(Layout, EachTakesItsStripAndTheClientGetsTheRest)
{
    MLayout& top = area.AddLayout<MLayoutTop>();
    top.Add<MProbe>("A", MSize{ 80, 20 }, fixed);
    top.Add<MProbe>("B", MSize{ 60, 30 }, MPoint{ 100, 0 });
    MLayout& left = area.AddLayout<MLayoutLeft>();
    left.Add<MProbe>("C", MSize{ 50, 10 }, MPoint{ 0, 1 });
    left.Add<MProbe>("D", MSize{ 50, 10 }, MPoint{ 0, 2 });
    area.AddClient<MProbe>("K");
    area.Add<MProbe>("free").SetPosition({ 1, 2 });
    Arrange({ 300, 200 });

    // The strip is as high as B, 30, and A is centred in it: (30 - 20) / 2 = 5. B gets the rest of
    // the width, 300 - 80 - 4 = 216.
    EXPECT_EQ(At("A"), (MRect{ 0, 5, 80, 20 }));
    EXPECT_EQ(At("B"), (MRect{ 84, 0, 216, 30 }));
    // Below the top strip 200 - 34 = 166 are left, or 162 without the spacing. Ratios of 1 and 2
    // turn them into 54 and 108.
    EXPECT_EQ(At("C"), (MRect{ 0, 34, 50, 54 }));
    EXPECT_EQ(At("D"), (MRect{ 0, 92, 50, 108 }));
    EXPECT_EQ(At("K"), (MRect{ 54, 34, 246, 166 }));
    // A free control is positioned from the corner of the client area: 54 + 1 and 34 + 2.
    EXPECT_EQ(At("free"), (MRect{ 55, 36, 40, 20 }));

    area.FindControl("C")->SetVisible(false);
    EXPECT_EQ(At("D"), (MRect{ 0, 34, 50, 166 }));
    delete area.FindControl("D");
    area.Repaint();
    EXPECT_EQ(At("K"), (MRect{ 0, 34, 300, 166 })) << "a strip without visible controls takes nothing";
}

TEST_F(Layout, StripsAtTheFarEdgesAndBordersOfFixedControls)
{
    MLayout& bottom = area.AddLayout<MLayoutBottom>();
    bottom.Add<MProbe>("A", MSize{ 80, 20 }, fixed).layout.border.x = 10;
    bottom.Add<MProbe>("B", MSize{ 80, 20 }, fixed).layout.space = 6;
    bottom.Add<MProbe>("C");
    area.AddLayout<MLayoutRight>().Add<MProbe>("R");
    Arrange({ 300, 200 });

    EXPECT_EQ(At("A"), (MRect{ 10, 180, 80, 20 }));
    // A border counts on both sides: 10 + 80 + 10, and 4 of spacing, make 104. The additional
    // space of B comes after it, so C starts at 184 + 6 + 4 = 194.
    EXPECT_EQ(At("B"), (MRect{ 104, 180, 80, 20 }));
    EXPECT_EQ(At("C"), (MRect{ 194, 180, 106, 20 }));
    EXPECT_EQ(At("R"), (MRect{ 260, 0, 40, 176 }));
}

TEST_F(Layout, SharesAddUpToTheWhole)
{
    MLayout& row = area.AddLayout<MLayoutHorizontal>();
    // Cancels the normal spacing, so that the three touch each other.
    row.layoutSpace = -4;
    for (const char* name : { "A", "B", "C" })
        row.Add<MProbe>(name);
    Arrange({ 100, 10 });

    // A third of 100 is no whole number. The first two get 33 and the last one 34, so no gap
    // remains at the edge.
    EXPECT_EQ(At("B"), (MRect{ 33, 0, 33, 10 }));
    EXPECT_EQ(At("C"), (MRect{ 66, 0, 34, 10 }));
}

TEST_F(Layout, PlacesInsideACell)
{
    MProbe& client = area.AddClient<MProbe>("K", MSize{ 30, 10 }, fixed);
    // At the left top the border alone decides on the place. In the centre it cancels out: (100 -
    // 30) / 2 = 35 and (50 - 10) / 2 = 20.
    client.layout.border = { 2, 3 };
    for (const auto& [placement, expected] : { std::pair(MAlignment::LeftTop, MPoint{ 2, 3 }),
             { MAlignment::Center, { 35, 20 } }, { MAlignment::RightBottom, { 67, 36 } } }) {
        client.layout.placement = placement;
        Arrange({ 100, 50 });
        EXPECT_EQ(At("K"), MRect::At(expected, { 30, 10 }));
    }
}

TEST_F(Layout, MinimalSizeCountsSpacingOnlyBetweenThings)
{
    MLayout& left = area.AddLayout<MLayoutLeft>();
    left.Add<MProbe>("A", MSize{ 50, 10 }, MPoint{ 0, 1 });
    left.Add<MProbe>("B", MSize{ 20, 10 }, MPoint{ 0, 3 });
    // With ratios of 1 and 3 the strip needs 4 * 10 = 40 for A to get its 10, plus one spacing of
    // 4.
    EXPECT_EQ(Measure(), (MSize{ 50, 44 })) << "A needs 10, which is a quarter";

    area.AddClient<MProbe>("K", MSize{ 30, 5 }).layout.border.x = 2;
    // The width is 50 + 4 + 30 and a border of 2 on either side. The height stays, as the strip
    // needs more than K.
    EXPECT_EQ(Measure(), (MSize{ 88, 44 }));
    // A lower limit for each direction, so the 0 leaves the width as it was.
    area.layout.minimalClientSize = { 0, 70 };
    EXPECT_EQ(Measure(), (MSize{ 88, 70 }));
}

TEST_F(Layout, CollapsedControlsNeedAndGetTheirCaption)
{
    MLayout& column = area.AddLayout<MLayoutVertical>();
    MProbe& panel = column.Add<MProbe>("panel", MSize{ 40, 60 });
    panel.SetControlType(MControlType::Panel);
    panel.SetCaption("Panel");
    MProbe& partner = column.Add<MProbe>("partner");
    partner.SetControlType(MControlType::Panel);
    // The two form a ring, so collapsing the panel collapses its partner as well.
    panel.nextInCollapseRing = &partner;
    partner.nextInCollapseRing = &panel;
    column.Add<MProbe>("rest");
    Arrange({ 100, 200 });

    panel.SetCollapsed(true);
    EXPECT_EQ(At("panel"), (MRect{ 0, 0, 100, 22 }));
    // The panel keeps 22 for its caption and the partner, which has none, just 4. With two
    // spacings this makes 34.
    EXPECT_EQ(At("rest"), (MRect{ 0, 34, 100, 166 }));
    EXPECT_EQ(Measure().height, 22 + 4 + 4 + 4 + 20);
}

TEST_F(Layout, PlasticControlsAreAsHighAsTheirWidthRequires)
{
    MProbe& text = area.AddLayout<MLayoutTop>().Add<MProbe>("text");
    text.layout.plastic = true;
    // The probe needs this many square pixels: 20 rows at a width of 300, but 60 at 100, which
    // moves K down to 64.
    text.area = 6000;
    area.AddClient<MProbe>("K");

    Arrange({ 300, 200 });
    EXPECT_EQ(At("text"), (MRect{ 0, 0, 300, 20 }));
    Arrange({ 100, 200 });
    EXPECT_EQ(At("K"), (MRect{ 0, 64, 100, 136 }));
}

TEST_F(Layout, LongTextIsWrappedToAboutTheShapeOfTheScreen)
{
    MString words;
    for (int i = 0; i < 150; ++i)
        words += "some words ";
    MControl& text = area.AddClient<MControlContent>("text", MContentData::FromText(words));
    text.layout.plasticAdaptSize = true;

    const MSize size = Measure();
    // The bounds are loose on purpose, as the exact size depends on the font.
    EXPECT_GT(size.width, size.height);
    EXPECT_LT(size.width, 3 * size.height);
}

TEST_F(Layout, GridFillsCellsInReadingOrder)
{
    MLayoutGrid& grid = area.AddLayout<MLayoutGrid>(3);
    grid.Add<MProbe>("label", MSize{ 100, 20 }, fixed);
    grid.Add<MProbe>("narrow", MSize{ 30, 10 }, MPoint{ 1, 1 });
    grid.Add<MProbe>("wide", MSize{ 30, 10 }, MPoint{ 2, 1 });
    grid.SetHorizontalSpan(grid.Add<MProbe>("span", MSize{ 10, 30 }), 2);
    grid.Add<MProbe>("last", MSize{ 10, 10 }, MPoint{ 2, 0 });
    grid.Add<MProbe>("alone", MSize{ 40, 20 }, MPoint{ 0, 100 });
    area.AddClient<MProbe>("K", MSize{});
    // The third column has twice the ratio of the second and so needs 60 for the 30 of the latter.
    // The 4 at the end separates the grid from K, which has no height.
    EXPECT_EQ(Measure(), (MSize{ 100 + 4 + 30 + 4 + 60, 20 + 4 + 30 + 4 + 20 + 4 }));

    Arrange({ 300, 200 });
    // Besides the fixed 100 and two spacings 192 are left, which ratios of 1 and 2 divide into 64
    // and 128.
    EXPECT_EQ(At("narrow"), (MRect{ 104, 0, 64, 20 }));
    EXPECT_EQ(At("wide"), (MRect{ 172, 0, 128, 20 }));
    // The span covers two columns and the spacing between them: 100 + 4 + 64.
    EXPECT_EQ(At("span"), (MRect{ 0, 24, 168, 30 }));
    EXPECT_EQ(At("last"), (MRect{ 172, 34, 128, 10 }));
    EXPECT_EQ(At("K").top, 82);

    delete area.FindControl("span");
    delete area.FindControl("last");
    grid.verticalFill = true;
    area.Repaint();
    // Of 200 - 4 = 196 the first row gets 196 / 101, cut to 1, so the other starts at 1 + 4 = 5
    // and takes the remaining 195.
    EXPECT_EQ(At("alone"), (MRect{ 0, 5, 40, 195 })) << "the empty row is gone, and the others share 1 to 100";
}

TEST_F(Layout, GridWidensSpannedColumnsAndWrapsPlasticRows)
{
    MLayoutGrid& grid = area.AddLayout<MLayoutGrid>(2);
    grid.Add<MProbe>("A", MSize{ 20, 10 }, fixed);
    grid.Add<MProbe>("B", MSize{ 20, 10 }, fixed);
    grid.SetHorizontalSpan(grid.Add<MProbe>("span", MSize{ 61, 10 }, fixed), 2);
    MProbe& text = grid.Add<MProbe>("text");
    text.layout.plastic = true;
    text.area = 310;
    Arrange({ 300, 200 });

    EXPECT_EQ(At("B").left, 31 + 4);
    // Two rows of 10 and two spacings lie above, and 310 / 31 gives a height of 10. The column
    // therefore has to be widened for the span before the height of the text is known.
    EXPECT_EQ(At("text"), (MRect{ 0, 28, 31, 10 }));
}

TEST_F(Layout, FillingGridAtItsMinimalHeightSqueezesNoRow)
{
    area.AddLayout<MLayoutBottom>().Add<MProbe>("bar");
    MLayoutGrid& grid = area.AddLayout<MLayoutGrid>();
    grid.verticalFill = true;
    grid.Add<MProbe>("low", MSize{ 40, 10 });
    grid.Add<MProbe>("high", MSize{ 40, 30 });
    Arrange(Measure());

    // Both rows get equal shares, so each needs the 30 of the higher one. Adding up 10 + 4 + 30
    // instead would leave 20 for each.
    EXPECT_EQ(At("high"), (MRect{ 0, 34, 40, 30 }));
}

TEST_F(Layout, GridGroupsStretchOnlyTogether)
{
    MLayoutGrid& grid = area.AddLayout<MLayoutGrid>(4);
    grid.columnSpanCount = 2;
    grid.Add<MProbe>("A", MSize{ 50, 10 }, fixed);
    grid.Add<MProbe>("B");
    grid.Add<MProbe>("C");
    grid.Add<MProbe>("D");
    Arrange({ 312, 20 });

    // Each pair of columns gets (312 - 4) / 2 = 154, so the second starts at 158. C keeps to the
    // 50 of A, its counterpart in the first pair, and D gets 154 - 50 - 4 = 100.
    EXPECT_EQ(At("C"), (MRect{ 158, 0, 50, 20 }));
    EXPECT_EQ(At("D").width, 100);
}

TEST_F(Layout, CornerFramesTheMiddle)
{
    MLayoutCorner& frame = area.AddLayout<MLayoutCorner>();
    frame.right.Add<MProbe>("right", MSize{ 16, 16 });
    frame.bottom.Add<MProbe>("bottom", MSize{ 16, 16 });
    frame.SetCorner(MLayoutCorner::BottomRight, area.Add<MProbe>("corner", MSize{ 8, 8 }, fixed));
    area.AddClient<MProbe>("K");
    EXPECT_EQ(Measure(), (MSize{ 64, 44 }));
    Arrange({ 200, 100 });

    // The frame is 20 thick, so the right side ends at 100 - 20 - 4 = 76. The corner of 8 is
    // centred in its square: 180 + 6.
    EXPECT_EQ(At("right"), (MRect{ 180, 0, 20, 76 }));
    EXPECT_EQ(At("bottom"), (MRect{ 0, 80, 176, 20 }));
    EXPECT_EQ(At("corner"), (MRect{ 186, 86, 8, 8 }));
    EXPECT_EQ(At("K"), (MRect{ 0, 0, 176, 76 }));

    delete area.FindControl("corner");
    area.Repaint();
    // Without a corner control there is nothing to keep a distance from, so the spacing of 4 goes
    // to the side.
    EXPECT_EQ(At("right").height, 80);
}

TEST_F(Layout, SwitchShowsOnePageInsideMargins)
{
    area.AddLayout<MLayoutOccupyBorder>(MLayoutOccupyBorder::Margins{ 10, 5, 10, 5 });
    MLayout& pages = area.AddLayout<MLayoutSwitch>();
    MControl& small = pages.Add<MProbe>("small");
    MControl& large = pages.Add<MProbe>("large", MSize{ 70, 60 });
    large.SetVisible(false);
    // The hidden page counts too: 70 + 2 * 10 by 60 + 2 * 5. The window then needn't grow when the
    // page is switched.
    EXPECT_EQ(Measure(), (MSize{ 90, 70 }));

    Arrange({ 100, 100 });
    small.SetVisible(false);
    large.SetVisible(true);
    EXPECT_EQ(At("large"), (MRect{ 10, 5, 80, 90 }));
    EXPECT_FALSE(small.IsShown());
}

TEST_F(Layout, ScrolledControlsAreCutOffAndCannotBeHitThere)
{
    area.AddLayout<MLayoutTop>().Add<MProbe>("bar");
    MProbe& sheet = area.Add<MProbe>("sheet", MSize{ 50, 500 });
    sheet.layout.offset = { 0, -100 };
    Arrange({ 100, 100 });

    // In the sheet's own coordinates: the first 100 are scrolled away, and 100 - 24 = 76 fit below
    // the bar.
    EXPECT_EQ(sheet.GetVisibleRect(), (MRect{ 0, 100, 50, 76 }));
    // The sheet reaches up to here, but the client area begins at 24, below the bar and the
    // spacing.
    EXPECT_EQ(area.FindChildAt({ 10, 22 }), nullptr);
    EXPECT_EQ(area.FindChildAt({ 10, 24 }), &sheet);
}

TEST_F(Layout, ReadsDescriptions)
{
    MXMLElement description;
    for (const auto& [name, value] : { std::pair("target", "Right"), { "space", "3px" }, { "layoutratioy", "0" },
             { "sizey", "12" }, { "layoutplacement", "left,top" }, { "id", "first" } })
        description.SetAttribute(name, value);
    MLayoutCorner& frame = area.AddLayout<MLayoutCorner>();
    MProbe& first = area.Add<MProbe>();
    first.LoadFromXml(description);
    // The control reads its own attributes first, and then the frame reads from the same
    // description where to put it.
    frame.LoadControlAttributes(first, description);
    frame.right.Add<MProbe>("second");
    Arrange({ 100, 100 });
    EXPECT_EQ(At("first").height, 12);
    EXPECT_EQ(At("second").top, 12 + 3 + 4);

    description.SetAttribute("target", "middle");
    // An unknown target is reported and doesn't fall back to some side.
    EXPECT_THROW(frame.LoadControlAttributes(first, description), MException);
}

} // namespace
