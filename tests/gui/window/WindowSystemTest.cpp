#include "gui/draw/MDrawerToMBitmap.h"
#include "gui/raster/MAlphaMask.h"
#include "tests/gui/window/MProbe.h"
#include "tests/support/gui/MWindowTest.h"

#include <thread>

namespace {

// Its windows lack the bottom left corner.
struct MNotchedStyle : MFlatStyle {
    void GetWindowRegion(const MControlLook& window, MAlphaMask& shape) const override
    {
        if (!isNotched)
            return;
        shape.Create(window.size);
        for (int y = 0; y < shape.GetHeight(); ++y)
            for (int x = 0; x < shape.GetWidth(); ++x)
                shape.SetCoverage(x, y, x < 20 && y >= shape.GetHeight() - 20 ? 99 : 100);
    }

    bool isNotched = false;
};

class WindowSystem : public MWindowTest {
protected:
    WindowSystem()
        : MWindowTest(std::make_unique<MNotchedStyle>())
    {
        Open(window);
    }

    MWindow window;
    MProbe& body = window.AddClient<MProbe>("body", MSize{ 100, 50 });
};

} // namespace

TEST_F(WindowSystem, GivesWindowsTheShapeThatTheStyleDraws)
{
    const MPoint corner = { 5, body.GetSize().height - 5 };
    for (const bool isNotched : { true, false }) {
        static_cast<MNotchedStyle&>(GetFlatStyle()).isNotched = isNotched;
        window.Repaint();
        const MBitmap picture = TakePicture(body);
        EXPECT_EQ(picture.At(corner.x, corner.y) != picture.At(50, corner.y), isNotched);
        body.TakeLog();
        Click({ body, corner });
        EXPECT_EQ(body.TakeLog().find("down") == std::string::npos, isNotched);
    }
}

TEST_F(WindowSystem, KeepsInputThatIsSwitchedOffFromControls)
{
    Click(body);
    for (const bool mouse : { false, true }) {
        GetSystem().SetInputFlags({ .mouse = mouse, .keyboard = !mouse });
        body.TakeLog();
        Click(body);
        Press(MKey('A'));
        const std::string log = body.TakeLog();
        EXPECT_EQ(log.find("down") != std::string::npos, mouse) << log;
        EXPECT_EQ(log.find("key") != std::string::npos, !mouse) << log;
    }
}

TEST_F(WindowSystem, ShowsAWindowForAnotherThread)
{
    MWindow wanted;
    auto gone = std::make_unique<MWindow>();
    std::thread([this, first = MControlRef(gone.get()), second = MControlRef(&wanted)] {
        GetWindows().ShowFromAnyThread(first);
        GetWindows().ShowFromAnyThread(second);
    }).join();
    gone.reset();
    EXPECT_FALSE(wanted.GetTopLevel().IsVisible());
    Settle();
    EXPECT_TRUE(wanted.GetTopLevel().IsVisible());
}

TEST_F(WindowSystem, RunsAMainLoopUntilItIsToldToQuitEvenInADialog)
{
    MWindow dialog;
    MModalValue result = MModalValue::None;
    InModalLoop([&] { result = dialog.ShowModal(&window); });
    InModalLoop([&] { GetSystem().Quit(); });
    GetSystem().RunMessageLoop();
    EXPECT_EQ(result, MModalValue::Cancel);
    EXPECT_FALSE(GetSystem().IsQuitPending());
}

TEST_F(WindowSystem, ShowsWhatIsDrawnOutsideOfPaintingUntilTheControlRepaints)
{
    constexpr MColor red = MColor::FromRGB(0xFF0000);
    window.GetTopLevel().GetWindowDrawer().FillRectangle(body.GetRectangleInWindow(), red, MColorOp::Copy);
    EXPECT_EQ(TakePicture(body).At(9, 9), red);
    body.Invalidate();
    EXPECT_NE(TakePicture(body).At(9, 9), red);
}

TEST_F(WindowSystem, KeepsAChildWindowInItsOwnerAsLongAsThatLives)
{
    MWindow child("", { .position = { 10, 30 } });
    child.GetTopLevel().options.childWindowStyle = true;
    {
        MWindow owner("", { .size = { 300, 200 } });
        Open(owner);
        child.ShowModeless(&owner);
        owner.GetTopLevel().SetPosition({ 500, 400 });
        EXPECT_EQ(child.GetTopLevel().GetRectangle().Position(), (MPoint{ 510, 430 }));
    }
    EXPECT_FALSE(child.GetTopLevel().IsEmbedded());
}
