#include "gui/controls/MButton.h"
#include "gui/controls/MPanel.h"
#include "gui/lists/MTabSet.h"
#include "gui/window/layouts/MLayoutSwitch.h"
#include "io/xml/MXMLElement.h"
#include "tests/support/gui/MEventSpy.h"
#include "tests/support/gui/MWindowTest.h"

namespace {

// Tabs with contents of 40, 60 and 50, ends of 4 and an overlap of 2; each has a page with a button.
struct TabSet : MEventTarget, MWindowTest {
    TabSet()
    {
        auto& metrics = GetFlatStyle().base.metrics;
        metrics[MLayoutSpace::TabSetLeftSize] = metrics[MLayoutSpace::TabSetRightSize] = 4;
        metrics[MLayoutSpace::TabSetOverlapSize] = 2;
        MPanel& book = window.Add<MPanel>();
        book.SetPosition({ 0, 40 });
        MLayout& place = book.AddLayout<MLayoutSwitch>();
        for (const int width : { 40, 60, 50 }) {
            pages.push_back(&place.Add<MButton>("page", MString("Page")));
            added.push_back(&tabs.AddTab(MContentData::FromItemText("Tab"), pages.back(), width));
        }
        tabs.Place({ 0, 0, 304, 24 });
        Open(window);
    }

    // First and last pixel, from the start of the area between the buttons.
    std::pair<int, int> GetSpan(int index)
    {
        const MRect tab = tabs.GetTabRect(index).Moved(-tabs.GetClientRect().Position());
        return { tab.left, tab.Right() };
    }
    Spot OnTab(int index) { return { tabs, tabs.GetTabRect(index).Center() }; }
    void OnShortcut(const MOnKeyboardShortcutParams&) { ++shortcuts; }

    MWindow window;
    MTabSet& tabs = window.Add<MTabSet>("tabs");
    std::vector<MControl*> pages;
    std::vector<MTabSet::Tab*> added;
    MEventSpy<MOnNotifyParams> changes{ tabs.onNotify };
    int shortcuts = 0;
};

TEST_F(TabSet, TabsHaveTheirOwnWidthsOrShareTheArea)
{
    EXPECT_EQ(GetSpan(0), std::pair(0, 47));
    EXPECT_EQ(GetSpan(1), std::pair(46, 113));
    tabs.SetMode(MTabSet::Mode::FitAll);
    EXPECT_EQ(GetSpan(0), std::pair(0, 101));
    EXPECT_EQ(GetSpan(1), std::pair(99, 200));
    EXPECT_EQ(GetSpan(2), std::pair(198, 299));
}

TEST_F(TabSet, MouseAndKeysShowOnePage)
{
    Click(OnTab(1));
    Press(MKey::Right);
    Press(MKey::Right);
    EXPECT_EQ(changes.Count(), 2);
    for (int i = 0; i < 3; ++i)
        EXPECT_EQ(pages[i]->IsVisible(), i == 2);
    EXPECT_TRUE(IsUpToDate(window));

    pages[2]->shortcuts.ConnectHandler({ this, &TabSet::OnShortcut, { .key = MKey('S') } });
    Press(MKey('S'));
    EXPECT_EQ(shortcuts, 1) << "those of the page work on its tab";

    pages[2]->SetFocus();
    tabs.SetSelected(0);
    EXPECT_FALSE(pages[2]->HasFocus());
}

TEST_F(TabSet, ButtonsAndMenuReachTabsThatDoNotFit)
{
    tabs.SetSize({ 130, 24 });
    const int last = tabs.GetClientRect().width - 1;
    EXPECT_FALSE(Find("Down").IsEnabled());
    Click(Find("Up"));
    EXPECT_EQ(GetSpan(2).second, last);
    EXPECT_FALSE(Find("Up").IsEnabled());
    Click(Find("Down"));
    EXPECT_EQ(GetSpan(0).first, 0);
    EXPECT_EQ(tabs.GetSelected(), 0);

    RightClick(OnTab(0));
    Press(MKey::End);
    Press(MKey::Enter);
    EXPECT_EQ(tabs.GetSelected(), 2);
    EXPECT_EQ(changes.Count(), 1);
    EXPECT_EQ(GetSpan(2).second, last);

    tabs.SetSize({ 304, 24 });
    EXPECT_EQ(GetSpan(0).first, 0) << "no gap is left at the end";
}

TEST_F(TabSet, AMarkIsInvertedWithoutSelectingItsTab)
{
    bool enabled = false;
    added[1]->check = &enabled;
    MEventSpy checks(tabs.onCheck);
    Click({ tabs, { tabs.GetTabRect(1).Right() - 10, 10 } });
    EXPECT_TRUE(enabled);
    ASSERT_EQ(checks.Count(), 1);
    EXPECT_EQ(checks.received[0].item, 1);
    EXPECT_EQ(tabs.GetSelected(), 0);
}

TEST_F(TabSet, NoTabStaysLitAfterThePointerHasLeft)
{
    GetFlatStyle().base.stateAlphas.highlighted = 0.5f;
    const MBitmap atRest = TakePicture(tabs);
    MoveTo(OnTab(1));
    EXPECT_FALSE(std::ranges::equal(TakePicture(tabs).GetPixels(), atRest.GetPixels()));
    MoveTo(MPoint{ 0, 0 });
    EXPECT_TRUE(std::ranges::equal(TakePicture(tabs).GetPixels(), atRest.GetPixels()));
}

TEST_F(TabSet, AStateFileChangesTheSelectionUnlessThatIsASetting)
{
    MXMLElement state;
    state.AddSubItem("tabs").SetAttribute("selected", "7");
    window.LoadState(state);
    EXPECT_EQ(tabs.GetSelected(), 2);

    int setting = 1;
    tabs.SetSelectedVariable(&setting);
    window.LoadState(state);
    EXPECT_EQ(setting, 1);
    EXPECT_TRUE(pages[1]->IsVisible());
}

} // namespace
