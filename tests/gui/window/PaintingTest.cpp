#include "gui/window/MControlInvalidator.h"
#include "gui/window/layouts/MLayoutClient.h"
#include "tests/gui/window/MProbe.h"
#include "tests/support/gui/MWindowTest.h"

#include <thread>

namespace {

constexpr MColor red = MColor::FromRGB(0xFF0000);
constexpr MColor green = MColor::FromRGB(0x00FF00);

// A red panel holds an unpainted group, in which stand a clear control and a green one; a free one lies beside it.
class Painting : public MWindowTest {
protected:
    Painting()
    {
        panel.color = red;
        solid.color = loose.color = green;
        group.SetControlType(MControlType::Empty);
        Open(window);
        panel.painted = clear.painted = solid.painted = {};
    }

    MWindow window;
    MLayout& row = window.AddLayout<MLayoutHorizontal>();
    MProbe& panel = row.Add<MProbe>("panel");
    MProbe& group = panel.AddClient<MProbe>("group", MSize{});
    MLayout& column = group.AddLayout<MLayoutVertical>();
    MProbe& clear = column.Add<MProbe>("clear");
    MProbe& solid = column.Add<MProbe>("solid");
    MProbe& side = row.Add<MProbe>("side");
    MProbe& loose = side.Add<MProbe>("loose", MSize{ 20, 20 });
};

TEST_F(Painting, AChangeRepaintsOnlyItsOwnAreaOnTheParentsPicture)
{
    clear.InvalidateRect({ 2, 2, 4, 4 });
    clear.InvalidateRect({ 10, 10, 100, 2 });
    const MColor shown = TakePicture(clear).At(3, 3);
    EXPECT_TRUE(shown.red > 250 && shown.green < 5);
    EXPECT_EQ(clear.painted, (std::vector<MRect>{ { 2, 2, 42, 10 } }));
    EXPECT_TRUE(panel.painted.empty() && solid.painted.empty());

    group.InvalidateRect({ 0, 24, 5, 5 });
    Settle();
    EXPECT_EQ(panel.painted, (std::vector<MRect>{ { 0, 24, 5, 5 } }));
    EXPECT_EQ(solid.painted, (std::vector<MRect>{ { 0, 0, 5, 3 } }));
    EXPECT_EQ(clear.painted.size(), 1u);
}

TEST_F(Painting, NoChangeLeavesStalePixels)
{
    const std::pair<const char*, std::function<void()>> changes[] = {
        { "hide a placed one", [&] { clear.SetVisible(false); } },
        { "show it", [&] { clear.SetVisible(true); } },
        { "shrink a free one",
            [&] {
                loose.SetSize({ 10, 10 });
            } },
        { "enlarge it",
            [&] {
                loose.SetSize({ 30, 30 });
            } },
        { "hide it", [&] { loose.SetVisible(false); } },
        { "show it elsewhere",
            [&] {
                loose.SetPosition({ 8, 8 }), loose.SetVisible(true);
            } },
        { "delete it", [&] { delete &loose; } },
        { "a caption", [&] { window.SetCaption("SAVE"); } },
        { "the same in other letters", [&] { window.SetCaption("Save"); } },
        { "the focus", [&] { side.SetControlType(MControlType::Button), Settle(), side.SetFocus(); } },
        { "hide and show the window", [&] { window.GetTopLevel().HideWindowTree(), Open(window); } },
        { "a larger content",
            [&] {
                solid.content = { 90, 90 }, window.ComputeLayoutMinimalSize();
            } },
        { "delete children", [&] { group.DeleteChildren(); } },
    };
    for (const auto& [why, change] : changes) {
        change();
        EXPECT_TRUE(IsUpToDate(window)) << why;
    }
    EXPECT_EQ(window.GetCaption(), MString("Save"));
    EXPECT_TRUE(std::ranges::equal(window.GetTopLevel().PaintToBitmap().GetPixels(), TakePicture(window).GetPixels()));
}

TEST_F(Painting, AControlThatFailsCostsNoOtherItsPicture)
{
    struct Failing : MControl {
        using MControl::MControl;
        void Paint(MDrawer&) override { throw MException("No."); }
    };
    clear.AddClient<Failing>();
    window.Repaint();
    Settle();
    EXPECT_EQ(solid.painted.size(), 1u);
}

TEST_F(Painting, RequestsFromOtherThreadsAreMerged)
{
    MControlInvalidator invalidator(solid), ofOneThatGoes(loose);
    std::jthread([&] {
        for (int i = 0; i < 1000; ++i)
            invalidator.InvalidateAll();
        ofOneThatGoes.InvalidateAll();
    }).join();
    delete &loose;
    Wait(10 * MControlInvalidator::interval);
    EXPECT_EQ(solid.painted.size(), 1u);
}

} // namespace
