#include "core/files/MFile.h"
#include "gui/window/MAccessory.h"
#include "gui/window/layouts/MLayoutClient.h"
#include "io/MStdFileStream.h"
#include "io/xml/MXMLElement.h"
#include "io/xml/MXMLWriter.h"
#include "platform/os/MFileSystem.h"
#include "tests/gui/window/MProbe.h"
#include "tests/support/MTestFolder.h"
#include "tests/support/gui/MWindowTest.h"

namespace {

struct Slider : MProbe {
    using MProbe::MProbe;

    bool SaveState(MXMLElement& element) const override
    {
        MProbe::SaveState(element);
        element.SetInt64Attribute("value", value);
        return true;
    }
    void LoadState(const MXMLElement& element) override
    {
        MProbe::LoadState(element);
        value = element.GetAttribute("value").ToInteger();
    }

    std::int64_t value = 0;
};

struct Bypass : MObject, MAccessory {
    bool SaveState(MXMLElement& element) const override
    {
        element.SetInt64Attribute("Bypass", on);
        return true;
    }
    void LoadState(const MXMLElement& element) override { on = element.GetAttribute("Bypass") == "1"; }
    bool HasHelp() const override { return false; }

    bool on = false;
};

struct Settings : MWindow {
    explicit Settings(bool saveValues = true)
        : MWindow("Settings", { .size = { 300, 200 } })
    {
        top.options.saveValues = saveValues;
        first.stretches = MStretchFlags::Both();
        first.options.collapsable = true;
        tabs.options.stateIsView = true;
    }

    MTopLevel& top = GetTopLevel();
    MLayout& row = AddLayout<MLayoutHorizontal>();
    Slider& first = row.Add<Slider>();
    Slider& second = row.Add<Slider>();
    Slider& tabs = row.Add<Slider>("tabs");
    Bypass& bypass = AddOwnedObject(std::make_unique<Bypass>());
};

class StateFile : public MWindowTest {
protected:
    StateFile() { GetWindows().stateFolder = MString(folder / u"new"); }

    void UseAndClose(Settings& window, MModalValue result = MModalValue::OK)
    {
        window.ShowModeless(nullptr);
        window.top.SetRectangle({ 10, 20, 400, 300 });
        window.first.SetCollapsed(true);
        window.first.value = 1;
        window.second.value = 2;
        window.tabs.value = 3;
        window.bypass.on = true;
        window.Close(result);
    }

    MTestFolder folder;
    const MString path{ folder / u"new/Settings.winstate" };
};

TEST_F(StateFile, BringsAWindowBackAsItWas)
{
    Settings before, after;
    UseAndClose(before);
    Open(after);
    EXPECT_EQ(after.top.GetRectangle(), (MRect{ 10, 20, 400, 300 }));
    EXPECT_TRUE(after.first.IsCollapsed() && after.bypass.on);
    EXPECT_EQ(after.first.value, 1);
    EXPECT_EQ(after.second.value, 2);

    after.top.Maximize();
    after.top.Close();
    Settings third;
    Open(third);
    EXPECT_TRUE(third.top.IsMaximized());
}

TEST_F(StateFile, IsLeftAloneWhenAWindowClosesAsItWas)
{
    const auto getVersion = [&] {
        MFileVersion version;
        EXPECT_FALSE(MFileSystem::GetVersion(path.ToU16(), version));
        return version;
    };
    Settings before, same;
    UseAndClose(before);
    const MFileVersion written = getVersion();
    Open(same);
    same.top.Close();
    EXPECT_EQ(getVersion(), written);
    same.ShowModeless(nullptr);
    same.second.value = 5;
    same.top.Close();
    EXPECT_NE(getVersion(), written);
}

TEST_F(StateFile, NeverChangesLiveData)
{
    Settings before, live(false);
    UseAndClose(before);
    Open(live);
    EXPECT_EQ(live.first.value + live.second.value, 0);
    EXPECT_FALSE(live.bypass.on);
    EXPECT_TRUE(live.first.IsCollapsed());
    EXPECT_EQ(live.tabs.value, 3);
}

TEST_F(StateFile, IsNotWrittenByCancelledOrUnseenWindows)
{
    Settings cancelled, unseen;
    cancelled.top.options.saveOnlyOnOk = true;
    UseAndClose(cancelled, MModalValue::Cancel);
    unseen.top.HideWindowTree();
    EXPECT_FALSE(MFile::Exists(path));
}

TEST_F(StateFile, PlacesFromOtherScreensAreMendedOrDropped)
{
    struct Case {
        const char* why;
        const char *x, *width;
        int left, expectedWidth;
    };
    MFile::CreatePath(GetWindows().stateFolder);
    for (const Case& c : {
             Case{ "partly outside", "1620", "400", 1520, 400 },
             Case{ "too wide", "100", "2500", 0, 1920 },
             Case{ "too narrow", "100", "-5", 100, 132 },
             Case{ "from a smaller style, at the edge", "1850", "70", 1788, 132 },
             Case{ "far off", "-3000", "400", 809, 300 },
             Case{ "overflowing", "2147483647", "2147483647", 809, 300 },
         }) {
        MXMLElement state("ControlState");
        state.SetAttribute("windowposx", c.x);
        state.SetAttribute("windowsizex", c.width);
        MXMLWriter::SaveFile(state, path);
        Settings window;
        Open(window);
        EXPECT_EQ(window.top.GetRectangle().left, c.left) << c.why;
        EXPECT_EQ(window.top.GetRectangle().width, c.expectedWidth) << c.why;
    }

    MStdFileStream damaged(path, MFileMode::Create);
    damaged.Write("<ControlState windowposx=", 25);
    damaged.Close();
    Settings window;
    Open(window);
    EXPECT_EQ(window.top.GetRectangle().left, 809) << "damaged";
}

TEST_F(StateFile, AWindowThatHasRoomOnlyInASmallerStyleDoesNotGrow)
{
    const std::unique_ptr<MStyle> style = LoadBuiltInStyle();
    GetSystem().workAreas = { { 0, 0, 800, 600 } };
    const auto open = [&](Settings& window) {
        window.top.SetStyle(style.get());
        window.first.layout.minimalClientSize = { 300, 600 };
        Open(window);
        return window.GetSize();
    };
    Settings before, after;
    const MSize size = open(before);
    before.top.Close();
    EXPECT_EQ(open(after), size);
}

TEST_F(StateFile, AWindowComesBackToAMonitorLeftOfThePrimaryOne)
{
    GetSystem().workAreas.push_back({ -1920, -200, 1920, 1040 });
    Settings before, after;
    Open(before);
    before.top.SetPosition({ -1900, -150 });
    before.top.Close();
    Open(after);
    EXPECT_EQ(after.top.GetRectangle().Position(), (MPoint{ -1900, -150 }));
}

TEST_F(StateFile, NoNameOfAControlMakesItUnreadable)
{
    Settings before, after;
    before.row.Add<Slider>("Band 1 <L/R>").value = 7;
    const Slider& restored = after.row.Add<Slider>("Band 1 <L/R>");
    UseAndClose(before);
    Open(after);
    EXPECT_EQ(restored.value, 7);
}

TEST_F(StateFile, AWindowThatIsDestroyedWhileShownStoresItsPlaceAndLosesNothing)
{
    // Its own class is gone by then, and so is whatever of it the controls were bound to.
    struct Browser : Settings {
        bool SaveState(MXMLElement& element) const override
        {
            element.SetAttribute("folder", shownFolder);
            return Settings::SaveState(element);
        }
        void LoadState(const MXMLElement& element) override
        {
            Settings::LoadState(element);
            shownFolder = element.GetAttribute("folder");
        }
        MString shownFolder = "Drums";
    };
    Browser before, after;
    UseAndClose(before);
    {
        Browser destroyed;
        Open(destroyed);
        destroyed.top.SetPosition({ 70, 80 });
    }
    Open(after);
    EXPECT_EQ(after.top.GetRectangle().Position(), (MPoint{ 70, 80 }));
    EXPECT_EQ(after.shownFolder, "Drums");
    EXPECT_EQ(after.second.value, 2);
}

TEST_F(StateFile, NeverNailsDownAWindowThatCannotBeMaximized)
{
    Settings before, after;
    Open(before);
    before.top.Maximize();
    before.top.Close();
    after.first.stretches = {};
    Open(after);
    EXPECT_FALSE(after.top.IsMaximized());
}

} // namespace
