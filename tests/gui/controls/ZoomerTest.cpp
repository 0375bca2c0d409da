#include "gui/controls/MScrollBar.h"
#include "gui/controls/MZoomer.h"
#include "gui/window/layouts/MLayoutSide.h"
#include "io/xml/MXMLElement.h"
#include "tests/support/gui/MEventSpy.h"
#include "tests/support/gui/MWindowTest.h"

namespace {

struct Zoomer : MWindowTest {
    Zoomer()
    {
        zoomer.linkedStart = &start;
        zoomer.linkedEnd = &end;
        Open(window);
    }

    MWindow window{ {}, { .size = { 400, 100 } } };
    MZoomer& zoomer = window.AddLayout<MLayoutTop>().Add<MZoomer>("zoomer", MAxis::Horizontal);
    MEventSpy<MOnNotifyParams> changes{ zoomer.onNotify };
    double start = 0, end = 1;
};

TEST_F(Zoomer, ItsButtonsZoomAsFarAsItGoes)
{
    EXPECT_FALSE(Find("ZoomOut").IsEnabled());
    Click(Find("ZoomIn"));
    EXPECT_DOUBLE_EQ(start, 0.1);
    EXPECT_DOUBLE_EQ(end, 0.9);
    EXPECT_EQ(changes.Count(), 1);

    for (int i = 0; i < 20; ++i)
        Click(Find("ZoomIn"));
    EXPECT_NEAR(start, 0.45, 1e-12);
    EXPECT_NEAR(end, 0.55, 1e-12);
    EXPECT_FALSE(Find("ZoomIn").IsEnabled());
    zoomer.ZoomInAt(0.54);
    EXPECT_NEAR(start, 0.45, 1e-12) << "at its limit the view stays where it is";

    Click(Find("ZoomDefault"));
    EXPECT_EQ(std::pair(start, end), std::pair(0.0, 1.0));
    EXPECT_FALSE(Find("ZoomDefault").IsEnabled());
    EXPECT_TRUE(IsUpToDate(window));
}

TEST_F(Zoomer, ItsBarMovesTheView)
{
    zoomer.layout.minimalClientSize.width = 300;
    window.GetTopLevel().ForgetMinimalSize();
    zoomer.SetAll({ .minimum = 10, .maximum = 20, .start = 17, .length = 5 });
    EXPECT_EQ(start, 15);
    MScrollBar& bar = Find<MScrollBar>("ScrollBar");
    Wheel(bar, -1);
    EXPECT_NEAR(start, 14.25, 1e-6);
    Drag(bar, { -300, 0 });
    EXPECT_EQ(std::pair(start, end), std::pair(10.0, 15.0));
}

TEST_F(Zoomer, SurvivesEveryStoredView)
{
    for (const char* name : { "mmin", "mmax", "pos", "pagesize" })
        for (const char* value : { "0", "1", "-1e308", "1e308", "1e99", "nan", "inf", "x" }) {
            zoomer.SetAll({});
            MXMLElement state;
            state.SetAttribute(name, value);
            zoomer.LoadState(state);
            zoomer.ZoomIn();
            Settle();
            EXPECT_TRUE(std::isfinite(start) && std::isfinite(end) && start <= end) << name << '=' << value;
        }
}

} // namespace
