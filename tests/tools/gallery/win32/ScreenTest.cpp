#include "gui/controls/MCaptionPanel.h"
#include "gui/style/MTexturedStyle.h"
#include "gui/window/NativeWindows.h"
#include "gui/window/memory/MMemoryDesktop.h"
#include "tests/support/gui/PrintGeometry.h"
#include "tools/gallery/MGalleryWindow.h"
#include "tools/host/screen/Desktop.h"

#include <gtest/gtest.h>

namespace desktop = host::desktop;

namespace {

// Each click repaints only some of the window. Nothing here blinks or takes the time.
constexpr const char* clicked[] = { "Button", "Checkbox", "Slider" };

void Place(MControl& gallery)
{
    gallery.GetTopLevel().options.moveToScreenCenter = false;
    gallery.GetTopLevel().SetPosition({ 7, 5 });
}

std::vector<MBitmap> DrawInMemory()
{
    MMemoryDesktop memory;
    memory.GetSystem().workAreas = { { 0, 0, 1600, 1200 } }; // as the tests' screen has it
    MCaptionPanel::Install(memory.GetWindows());
    MGalleryWindow gallery;
    Place(gallery);
    memory.Open(gallery);
    std::vector<MBitmap> pictures = { memory.TakePicture(gallery) };
    for (const char* name : clicked) {
        memory.Click(memory.Find(name));
        pictures.push_back(memory.TakePicture(gallery));
    }
    return pictures;
}

testing::AssertionResult IsOnScreen(const MBitmap& expected, const MRect& area)
{
    if (area.Size() != expected.GetSize())
        return testing::AssertionFailure() << "the window is " << testing::PrintToString(area);
    // The screen follows a moment later.
    int wrong = 0, attempts = 100;
    desktop::Serve([&] {
        const host::Picture screen = desktop::ReadScreen({ area.left, area.top }, { area.width, area.height });
        const auto difference = std::ranges::mismatch(screen.pixels, expected.GetPixels(), {}, {}, &MColor::ToARGB);
        wrong = difference.in1 == screen.pixels.end() ? -1 : int(difference.in1 - screen.pixels.begin());
        return wrong >= 0 && --attempts > 0;
    });
    if (wrong < 0)
        return testing::AssertionSuccess();
    return testing::AssertionFailure() << "the first wrong pixel is " << wrong % area.width << ", "
                                       << wrong / area.width;
}

} // namespace

TEST(GalleryOnTheScreen, IsWhatItIsInMemory)
{
    const std::vector<MBitmap> expected = DrawInMemory();

    auto style = std::make_unique<MTexturedStyle>();
    style->LoadDefinition();
    MWindows windows(NativeWindows::CreateWindowSystem(), std::move(style));
    MCaptionPanel::Install(windows);
    desktop::MoveMouse({ 0, 0 });
    MGalleryWindow gallery;
    Place(gallery);
    gallery.Show();
    gallery.Activate();
    auto picture = expected.begin();
    EXPECT_TRUE(IsOnScreen(*picture, gallery.GetTopLevel().GetRectangle()));

    for (const char* name : clicked) {
        const auto [x, y] = MMemoryDesktop::Spot(*gallery.FindControl(name)).point;
        desktop::Click({ x, y });
        EXPECT_TRUE(IsOnScreen(*++picture, gallery.GetTopLevel().GetRectangle())) << "after a click on " << name;
    }
}
