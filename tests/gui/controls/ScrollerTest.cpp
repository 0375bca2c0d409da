#include "gui/controls/MButton.h"
#include "gui/controls/MScrollBar.h"
#include "gui/controls/MViewerWindow.h"
#include "gui/window/layouts/MLayoutSide.h"
#include "tests/support/gui/MEventSpy.h"
#include "tests/support/gui/MWindowTest.h"

namespace {

using Scroller = MWindowTest;

MContentData MakeWords(int count)
{
    MString text;
    for (int i = 0; i < count; ++i)
        text += "some words ";
    return MContentData::FromText(text);
}

TEST_F(Scroller, BringsEveryControlIntoViewAndNeverCoversItsBars)
{
    MWindow window({}, { .size = { 200, 150 } });
    MScroller& scroller = window.AddClient<MScroller>("scroller", MScroller::Bars{ true, true });
    MControl& container = scroller.GetContainer();
    for (int i = 0; i < 20; ++i)
        container.AddLayout<MLayoutTop>().Add<MButton>();
    MControl& last = *container.GetSubcontrols().back();
    MEventSpy clicks(last.onClick);
    Open(window);
    EXPECT_FALSE(scroller.GetBar(MAxis::Horizontal).IsEnabled());
    EXPECT_TRUE(last.GetVisibleRect().IsEmpty());

    Wheel(*container.GetSubcontrols().front(), -100);
    EXPECT_EQ(last.GetVisibleRect(), MRect::OfSize(last.GetSize()));
    EXPECT_EQ(last.GetRectangleInWindow().Bottom(), scroller.ToWindow({ 0, scroller.GetClientRect().Bottom() }).y);
    Click(last);
    EXPECT_EQ(clicks.Count(), 1);
    EXPECT_TRUE(IsUpToDate(window));

    container.DeleteChildren();
    scroller.Actualise();
    EXPECT_FALSE(scroller.GetBar(MAxis::Vertical).IsEnabled());
    EXPECT_EQ(container.GetRectangleInParent(), scroller.GetClientRect());
}

TEST_F(Scroller, AViewerWindowFitsItsTextOrScrollsThroughAllOfIt)
{
    for (const int words : { 1, 40, 1000 }) {
        MViewerWindow window(nullptr, MakeWords(words));
        Open(window);
        MControl& text = Find("static");
        const int width = text.GetSize().width;
        EXPECT_EQ(Find("vscrollbar").IsEnabled(), words == 1000) << words;
        EXPECT_GE(text.GetSize().height, text.ComputePlasticExtent(MAxis::Horizontal, width)) << words;
        EXPECT_GT(width, words == 1000 ? 350 : 50) << words;
        EXPECT_LT(window.GetSize().height, 400) << words;
    }
}

} // namespace
