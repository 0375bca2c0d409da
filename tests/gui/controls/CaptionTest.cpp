#include "core/files/MFile.h"
#include "core/files/MFilePath.h"
#include "core/text/MFormat.h"
#include "gui/controls/MButton.h"
#include "gui/controls/MCaptionButton.h"
#include "gui/controls/MCaptionPanel.h"
#include "gui/controls/MScroller.h"
#include "gui/window/layouts/MLayoutSide.h"
#include "io/MStdFileStream.h"
#include "io/xml/MXMLElement.h"
#include "tests/support/MTestFolder.h"
#include "tests/support/gui/MEventSpy.h"
#include "tests/support/gui/MWindowTest.h"

#include <map>

namespace {

struct Caption : MWindowTest {
    Caption()
    {
        GetFlatStyle().base.types[MControlType::CaptionButton].defaultSize = { 20, 20 };
        MCaptionPanel::Install(GetWindows());
        window.SetHelpText("About the window");
        panel.SetHelpText("About the panel");
        panel.options.collapsable = true;
        panel.layout.minimalClientSize = { 300, 50 };
        window.AddClient<MScroller>("stretches", MScroller::Bars{});
    }

    // From left to right.
    static MString ListButtons(const MControl& owner)
    {
        std::map<int, MString> names;
        for (const MControl* button : owner.captionPanel->GetSubcontrols())
            if (button->IsVisible())
                names[button->GetPosition().x] = button->GetName();
        MString list;
        for (const auto& [x, name] : names)
            list += name + " ";
        return list;
    }
    static MControl& GetButton(const MControl& owner, const char* name)
    {
        return *owner.captionPanel->FindControl(name);
    }
    static MCaptionButton& Add(MControl& owner, const char* name)
    {
        return AddCaptionButton(owner, name, MContentData::FromText(name));
    }

    MWindow window{ {}, { .size = { 400, 200 }, .inTaskBar = true } };
    MPanel& panel = window.AddLayout<MLayoutTop>().Add<MPanel>("panel", MString("Panel"));
};

TEST_F(Caption, ShowsTheButtonsThatItsOwnerWantsInTheirOrder)
{
    window.SetCaptionButtons({ .maximize = false, .help = false });
    Add(window, "Presets");
    Open(window);
    EXPECT_EQ(ListButtons(window), "Button0 Minimize Close ");
    EXPECT_EQ(ListButtons(panel), "Help Collapse ");
    panel.SetHelpText({});
    panel.Repaint();
    EXPECT_EQ(ListButtons(panel), "Collapse ") << "there is no help to show";

    window.SetCaptionButtons({});
    MCaptionButton& later = Add(window, "Random");
    EXPECT_EQ(ListButtons(window), "Button0 Button1 Help Minimize Maximize Close ");
    later.SetVisible(false);
    EXPECT_EQ(ListButtons(window), "Button0 Help Minimize Maximize Close ");
    EXPECT_TRUE(IsUpToDate(window));

    window.DeleteOwnedObjects();
    EXPECT_EQ(ListButtons(window), "Help Minimize Maximize Close ");
    panel.SetCaptionType(MCaptionType::None);
    EXPECT_FALSE(panel.captionPanel->IsVisible());
    EXPECT_TRUE(IsUpToDate(window));
}

TEST_F(Caption, MovesMaximizesCollapsesAndCloses)
{
    Open(window);
    MTopLevel& topLevel = window.GetTopLevel();
    const MRect before = topLevel.GetRectangle();
    Drag({ window, { 50, 12 } }, { 30, 20 });
    EXPECT_EQ(topLevel.GetRectangle(), before.Moved({ 30, 20 }));

    DoubleClick({ window, { 50, 12 } });
    EXPECT_TRUE(topLevel.IsMaximized());
    EXPECT_TRUE(GetButton(window, "Maximize").GetDrawState().clicked);
    Click(GetButton(window, "Maximize"));
    EXPECT_EQ(topLevel.GetRectangle(), before.Moved({ 30, 20 }));
    EXPECT_FALSE(GetButton(window, "Maximize").GetDrawState().clicked);

    DoubleClick({ panel, { 50, 10 } });
    EXPECT_TRUE(panel.IsCollapsed());
    Click(GetButton(panel, "Collapse"));
    EXPECT_FALSE(panel.IsCollapsed());
    EXPECT_TRUE(IsUpToDate(window));

    Click(GetButton(window, "Close"));
    EXPECT_FALSE(topLevel.IsOpen());
}

TEST_F(Caption, ASwitchWorksWhileAllBelowItIsDisabled)
{
    MCaptionButton& enable = Add(panel, "Enable");
    enable.SetSwitchedVariable(&panel.options.childrenEnabled);
    MEventSpy clicks(enable.onClick, [&] { panel.Repaint(); });
    Open(window);

    Click(*enable.GetShownButton());
    EXPECT_FALSE(panel.options.childrenEnabled);
    DoubleClick(*enable.GetShownButton());
    EXPECT_EQ(clicks.Count(), 3);
    EXPECT_FALSE(panel.IsCollapsed()) << "two quick clicks on a button are none on the bar";
    Click(*enable.GetShownButton());
    EXPECT_TRUE(panel.options.childrenEnabled);
}

TEST_F(Caption, ASwitchIsStoredEvenInAPanelThatStoresNothingElse)
{
    window.GetTopLevel().options.saveValues = true;
    panel.options.collapsable = false;
    MCaptionButton& bypass = Add(panel, "Bypass");
    bypass.SetSwitchedVariable(false);
    Open(window);
    Click(*bypass.GetShownButton());
    MXMLElement state;
    window.SaveState(state);

    Click(*bypass.GetShownButton());
    window.LoadState(state);
    EXPECT_TRUE(bypass.IsSwitched());
    EXPECT_TRUE(bypass.GetShownButton()->IsSwitched());
}

TEST_F(Caption, ScreenshotsNeverOverwriteEachOther)
{
    const MTestFolder folder;
    int errors = 0;
    MCaptionPanel::Install(
        GetWindows(), { .screenshotFolder = MString(folder.GetPath()), .productName = "Corvane Valtrix" });
    GetWindows().services.showError = [&](MControl&, const MString&) { ++errors; };
    const auto getPath
        = [&](int number) { return JoinPath(MString(folder.GetPath()), Format(u"Valtrix{0:02}.png", number)); };
    for (int number = 0; number < 99; ++number)
        MStdFileStream(getPath(number), MFileMode::Create).Close();
    Open(window);

    RightClick(GetButton(window, "Help"));
    EXPECT_FALSE(MFile::Exists(getPath(99)));
    const MInputState authorKeys = { .control = true, .alt = true, .shift = true };
    RightClick(GetButton(window, "Help"), authorKeys);
    EXPECT_TRUE(MFile::Exists(getPath(99)));
    RightClick(GetButton(window, "Help"), authorKeys);
    EXPECT_EQ(errors, 1);
}

} // namespace
