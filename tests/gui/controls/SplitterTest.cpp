#include "gui/controls/MSplitter.h"
#include "io/xml/MXMLElement.h"
#include "tests/support/gui/MWindowTest.h"

namespace {

TEST(SplitterAxis, SharesALength)
{
    const struct {
        const char* why;
        std::vector<MSplitterAxis::Entry> entries;
        int first, second;
    } cases[] = {
        { "in proportion", { { 100, 1 }, { 100, 1 } }, 148, 148 },
        { "one that is too small takes from the other", { { 100, 101 }, { 300, 51 } }, 101, 195 },
        { "but not more than that can spare", { { 100, 101 }, { 300, 200 } }, 74, 222 },
        { "a fraction that is missing counts", { { 1, 101 }, { 1000, 51 } }, 101, 195 },
    };
    for (const auto& c : cases) {
        MSplitterAxis axis{ c.entries, 5 };
        for (const char* when : { "", ", and it stays so" }) {
            axis.Distribute(301);
            EXPECT_EQ(axis.GetExtent(0), c.first) << c.why << when;
            EXPECT_EQ(axis.GetExtent(1), c.second) << c.why << when;
        }
    }
}

// Four cells of 148 by 148, each of at least 40 by 30.
struct Splitter : MWindowTest {
    Splitter()
    {
        splitter.SetGridSize(2, 2);
        for (int cell = 0; cell < 4; ++cell) {
            MControl& panel = splitter.Add<MPanel>();
            panel.layout.minimalClientSize = { 40, 30 };
            splitter.SetCell(cell % 2, cell / 2, &panel);
        }
        splitter.Place({ 0, 0, 301, 301 });
        Open(window);
    }

    MSize GetFirstSize() { return splitter.GetCell(0, 0)->GetSize(); }

    MWindow window;
    MSplitter& splitter = window.Add<MSplitter>("splitter");
};

TEST_F(Splitter, SeparatorsFollowTheMouseUpToTheMinimalSizes)
{
    ASSERT_EQ(GetFirstSize(), (MSize{ 148, 148 }));
    Drag({ splitter, { 152, 20 } }, { 30, 30 });
    EXPECT_EQ(GetFirstSize(), (MSize{ 178, 148 }));
    EXPECT_EQ(GetSystem().GetShownCursor(), MStdCursor::ArrowLeftRight);

    Drag({ splitter, { 180, 150 } }, { 400, -140 });
    EXPECT_EQ(GetFirstSize(), (MSize{ 296 - 41, 31 })) << "a crossing moves both";
    EXPECT_EQ(splitter.GetCell(1, 1)->GetRectangleInParent(), (MRect{ 260, 36, 41, 265 }));

    Drag({ splitter, { 100, 100 } }, { 30, 30 });
    EXPECT_EQ(GetFirstSize(), (MSize{ 296 - 41, 31 })) << "a cell moves none";
    EXPECT_TRUE(IsUpToDate(window));
}

TEST_F(Splitter, ItsStateIsItsProportions)
{
    Drag({ splitter, { 150, 20 } }, { -74, 0 });
    MXMLElement state;
    window.SaveState(state);
    Drag({ splitter, { 76, 20 } }, { 100, 0 });
    splitter.SetSize({ 205, 301 });
    window.LoadState(state);
    window.Repaint();
    EXPECT_EQ(GetFirstSize().width, 50);

    for (const char* value : { "nan", "inf", "-5", "1e300" }) {
        state.GetRequiredSubItem("splitter").SetAttribute("columns0", value);
        window.LoadState(state);
        window.Repaint();
        EXPECT_GE(GetFirstSize().width, 40) << value;
        EXPECT_GE(splitter.GetCell(1, 0)->GetSize().width, 40) << value;
    }
}

} // namespace
