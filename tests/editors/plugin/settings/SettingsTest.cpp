#include "editors/plugin/settings/MSettingsMenu.h"

#include "core/files/MFile.h"
#include "editors/plugin/MWindowsUser.h"
#include "editors/plugin/settings/Support.h"
#include "editors/shapes/color/MColorButton.h"
#include "gui/controls/MCaptionButton.h"
#include "gui/controls/MCheckBox.h"
#include "gui/edits/MEdit.h"
#include "gui/lists/MMenu.h"
#include "gui/style/MTexturedStyle.h"
#include "gui/values/MTracker.h"
#include "io/MStdFileStream.h"
#include "io/xml/MXMLParser.h"
#include "io/xml/MXMLWriter.h"
#include "plugin/Configuration.h"
#include "plugin/MUserPreferences.h"
#include "tests/io/MScriptedServer.h"
#include "tests/support/gui/MLiveWindowTest.h"
#include "tools/session/ShellGestures.h"

namespace {

class SettingsMenu : public MEditorTest {
protected:
    void Choose(SettingsRow row) { ChooseSetting(*this, row); }

    // The next box has this title and text; the button closes it.
    void ExpectBox(const MString& title, const MString& text, const char* button = "ok")
    {
        InModalLoop([=, this] {
            EXPECT_EQ(Find("MessageDialog").GetCaption(), title);
            EXPECT_GE(Find<MControlContent>("Info").GetContent().GetText().FindNoCase(text), 0)
                << testing::PrintToString(text);
            Click(Find(button));
        });
    }

    static void UseServer(const MScriptedServer& server)
    {
        ChangePluginConfiguration([&](MXMLElement& root) {
            root.SetAttribute("SupportServer", "127.0.0.1:" + MString::FromCStringCopy(server.GetPort().c_str()));
        });
    }

    void SetStyleSize(const char* text)
    {
        for (const char* name : { "resizex", "resizey" })
            Find<MTracker>(name).GetValue()->SetText(text);
        Settle();
    }

    MTexturedStyle& style = dynamic_cast<MTexturedStyle&>(GetWindows().GetStyle());
    const std::string success = "HTTP/1.0 200 OK\r\n\r\n";
};

} // namespace

TEST_F(SettingsMenu, CommandsWithoutAnAddressAreGrey)
{
    const auto getEnabled = [&] {
        ClickTitleButton(*this, "settings");
        auto& menu = dynamic_cast<MMenu&>(*GetWindows().GetWindows().back());
        std::string enabled;
        for (int row = int(SettingsRow::CheckForUpdates); row < menu.GetItemCount(); ++row)
            enabled += menu.GetItem(row).enabled ? '1' : '0';
        Press(MKey::Escape);
        return enabled;
    };
    EXPECT_EQ(getEnabled(), "00000");
    ChangePluginConfiguration([](MXMLElement& root) { root.SetAttribute("WebSite", "C:\\evil.exe"); });
    EXPECT_EQ(getEnabled(), "01100");
    EXPECT_EQ(MUserPreferences::GetWebSite(), "http://C:\\evil.exe") << "the shell would run it";
}

TEST_F(SettingsMenu, AnotherModeRebuildsTheEditorWithTheSameTitleButtons)
{
    Choose(SettingsRow::Buttons);
    EXPECT_EQ(MUserPreferences::GetEditorMode(), MEditorMode::Buttons);
    EXPECT_EQ(session.GetEditor().GetOwnedObjects<MCaptionButton>().size(), 7u);
    Choose(SettingsRow::Sliders);
    RightClick(Find("enable3"));
    EXPECT_EQ(GetWindows().GetWindows().back()->GetTopLevel().GetEditorMode(), MEditorMode::Sliders);
    EXPECT_TRUE(IsUpToDate(session.GetEditor()));
}

TEST_F(SettingsMenu, DefaultsAreKeptAndReset)
{
    plugin.SetParameter(0, 0.25);
    ExpectBox("Information", "Default settings have");
    Choose(SettingsRow::SetDefaultSettings);
    EXPECT_EQ(MEditorSession(*this).plugin.GetParameter(0), 0.25);

    ExpectBox("Information", "Default editor size has");
    Choose(SettingsRow::SetDefaultSize);
    EXPECT_EQ(MUserPreferences::GetDefaultSize("Valtrix"), session.GetEditor().GetSize());

    for (const bool hasStyleFile : { false, true }) {
        if (hasStyleFile) {
            InModalLoop([&] { Click(Find("ok")); });
            Choose(SettingsRow::Style);
        }
        ASSERT_EQ(MFile::Exists(MWindowsUser::GetStyleFilePath()), hasStyleFile);
        ExpectBox("Question", "Are you sure", "yes");
        ExpectBox("Information", "reverted");
        Choose(SettingsRow::ResetSizeAndStyle);
        EXPECT_FALSE(MFile::Exists(MWindowsUser::GetStyleFilePath()));
        EXPECT_EQ(MUserPreferences::GetDefaultSize("Valtrix"), MSize());
    }

    MUserPreferences::SetConfirmationEnabled(false);
    ExpectBox("Information", "reverted"); // without a question before
    Choose(SettingsRow::ResetSizeAndStyle);
}

TEST_F(SettingsMenu, SettingsActAtOnce)
{
    plugin.UpdateUpsamplingFactor(2);
    ASSERT_GT(plugin.GetLatency(), 0);
    Choose(SettingsRow::Settings);
    Click(Find("hqupsampling"));
    EXPECT_EQ(plugin.GetLatency(), 0);

    for (int twice = 0; twice < 2; ++twice)
        Click(Find("protection8"));
    EXPECT_EQ(session.SaveState().GetAttribute("MaxLFOBlockSize"), "8");
    EXPECT_TRUE(Find<MCheckBox>("protection8").IsChecked());
    EXPECT_FALSE(Find<MCheckBox>("protection32").IsChecked());

    ExpectBox("Information", "compatibility mode has been changed");
    Click(Find("automationcompatibilitymode"));
    EXPECT_FALSE(MEditorSession(*this).plugin.automationCompatibilityMode);
    Click(Find("showconfirmations"));
    EXPECT_FALSE(MUserPreferences::IsConfirmationEnabled());

    Click(Find("TabletMode"));
    EXPECT_FALSE(Find("TabletMode").SetCursorPosition({}));
    Click(Find("TabletMode"));
    EXPECT_EQ(MUserPreferences::GetTabletMode(), false);
}

TEST_F(SettingsMenu, SurroundIsOfferedOnceItIsActivated)
{
    Choose(SettingsRow::Settings);
    EXPECT_FALSE(Find("mode7").IsEnabled());
    ExpectBox("Information", "restart your host");
    Click(Find("SurroundActivated"));
    session.CloseEditor();

    MEditorSession surround(*this);
    surround.OpenEditor();
    Choose(SettingsRow::Settings);
    Click(Find("mode7"));
    InModalLoop([&] {
        Click(Find("check8"));
        Press(MKey::Escape);
    });
    Click(Find("SurroundSettings"));
    EXPECT_EQ(surround.SaveState().GetAttribute("SurroundChannelsEnable"), "11111110");
}

TEST_F(MLiveWindowTest, SettingsWindow)
{
    ExpectStaysLive([&] { ChooseSetting(*this, SettingsRow::Settings); });
}

TEST_F(SettingsMenu, AStyleSizeThatHasNoRoomOnThisMonitorIsKept)
{
    GetSystem().workAreas = { { 0, 0, 1366, 728 } };
    for (const bool changes : { true, false }) {
        InModalLoop([&] {
            if (changes)
                SetStyleSize("150%");
            Click(Find("ok"));
        });
        Choose(SettingsRow::Style);
        MXMLElement saved;
        MXMLParser::ParseFile(saved, MWindowsUser::GetStyleFilePath());
        EXPECT_EQ(saved.GetAttribute("ResizeY").ToDouble(), 1.5);
    }
}

TEST_F(SettingsMenu, StyleSizeReachesTheHostsFrameAndCancelTakesItBack)
{
    GetSystem().workAreas = { { 0, 0, 1920, 1200 } };
    MControl& editor = session.GetEditor();
    const MSize size = editor.GetSize();
    const MSize buttonSize = Find("AH").GetSize();
    MXMLElement fromAnotherHost("StyleConfiguration");
    fromAnotherHost.SetAttribute("ResizeY", "1.25");
    MXMLWriter::SaveFile(fromAnotherHost, MWindowsUser::GetStyleFilePath());
    for (const char* end : { "cancel", "ok" }) {
        InModalLoop([&] {
            const MSize own = Find("MBaseStyleConfiguration").GetSize();
            SetStyleSize("150%");
            EXPECT_EQ(session.GetFrameSize(), (MSize{ size.width * 3 / 2, size.height * 3 / 2 }));
            EXPECT_GT(Find("MBaseStyleConfiguration").GetSize().height, own.height * 5 / 4);
            EXPECT_LE(Find("cancel").GetScreenOrigin().y + Find("cancel").GetSize().height, 1200);
            EXPECT_TRUE(IsUpToDate(editor));
            Find<MColorButton>("maincoloreditor2").SetColor(MColor::FromRGB(0x102030));
            Click(Find(end));
        });
        Choose(SettingsRow::Style);

        const bool isKept = end == std::string("ok");
        MXMLElement file;
        MXMLParser::ParseFile(file, MWindowsUser::GetStyleFilePath());
        EXPECT_EQ(file.GetAttribute("ResizeY").ToDouble(), isKept ? 1.5 : 1.25);
        EXPECT_EQ(file.GetAttribute("maincolor2") == "102030FF", isKept);
        EXPECT_EQ(session.GetFrameSize() == size, !isKept);
        EXPECT_EQ(Find("AH").GetSize() == buttonSize, !isKept);
    }
}

TEST_F(SettingsMenu, TheGraphGivesWayBeforeALargeStyleIsShownSmaller)
{
    GetSystem().workAreas = { { 0, 0, 1920, 1040 } };
    InModalLoop([&] {
        SetStyleSize("150%");
        EXPECT_EQ(session.GetEditor().ScaleY(100), 150);
        Click(Find("cancel"));
    });
    Choose(SettingsRow::Style);
}

TEST_F(SettingsMenu, AnEditorThatIsShownSmallerReopensAsLargeAsItWas)
{
    GetSystem().workAreas = { { 0, 0, 1366, 728 } };
    const MSize size = session.GetEditor().GetSize();
    InModalLoop([&] {
        Find<MTracker>("resizey").GetValue()->SetText("140%");
        Settle();
        Click(Find("ok"));
    });
    Choose(SettingsRow::Style);
    EXPECT_EQ(session.GetEditor().GetSize(), size);
    session.CloseEditor();
    EXPECT_EQ(session.GetEditor().GetSize(), size);
}

TEST_F(SettingsMenu, WindowsThatGrowWithTheStyleStayInReach)
{
    GetSystem().workAreas = { { 0, 0, 1366, 728 } };
    Click(Find("type3"));
    MTopLevel& open = Find("EqBandSettingsDynamic").GetTopLevel();
    const MPoint place = { 1366 - open.GetRectangle().width, 100 };
    open.SetPosition(place);
    InModalLoop([&] {
        SetStyleSize("120%");
        EXPECT_LE(open.GetRectangle().Right(), 1366);
        Click(Find("cancel"));
    });
    Choose(SettingsRow::Style);
    EXPECT_EQ(open.GetRectangle().Position(), place);
}

TEST_F(SettingsMenu, StyleSizeStandsStillUnderASteadyHand)
{
    InModalLoop([&] {
        MouseDown(Find("resizex"));
        const double pressed = style.GetScale().x;
        EXPECT_NEAR(pressed, 1.4, 0.02);
        MoveBy({ 0, 1 });
        EXPECT_NEAR(style.GetScale().x, pressed, 1e-9);
        MouseUp();
        session.RemovePlugin();
    });
    Choose(SettingsRow::Style);
    EXPECT_EQ(style.GetScale().x, 1) << "a window that ends with its plugin counts as cancelled";
}

TEST_F(SettingsMenu, MainColorsKeepTheirTransparency)
{
    MXMLElement settings;
    settings.SetAttribute("maincolor0", "80201080");
    style.LoadColorsAndSize(settings);
    InModalLoop([&] {
        InModalLoop([&] {
            Find<MTracker>("Red").GetValue()->SetText("100");
            Click(Find("okbutton"));
        });
        Click(Find("maincoloreditor0"));
        Click(Find("ok"));
    });
    Choose(SettingsRow::Style);
    style.SaveSettings(settings);
    EXPECT_EQ(settings.GetAttribute("maincolor0"), "64201080");
}

TEST_F(SettingsMenu, AnInstalledStyleCanBeChosen)
{
    style.GetFiles().SetFolder(MString(user / u""));
    MStdFileStream file(MString(user / u"Zebra.mrf"), MFileMode::Create);
    style.SaveResources(file);
    file.Close();
    MStdFileStream(MString(user / u"Zoo.mrf"), MFileMode::Create).Close();
    InModalLoop([&] {
        auto& list = Find<MListControl>("styles");
        ASSERT_EQ(list.GetItemCount(), 3);
        list.SetFocus();
        Press(MKey::Down);
        EXPECT_EQ(style.GetStyleName(), "Zebra");

        // Older versions have stored these for it.
        Find<MColorButton>("maincoloreditor0").SetColor(MColor::FromHexString("F9A002B6"));
        Find<MColorButton>("maincoloreditor2").SetColor(MColor::FromHexString("E7DE81DC"));
        Settle();
        Press(MKey::Up);
        SetStyleSize("110%");
        MXMLElement saved;
        style.SaveSettings(saved);
        EXPECT_EQ(saved.GetAttribute("maincolor0"), "ECEAE600");
        Press(MKey::Down);

        ExpectBox("Error", "\"Zoo\" can't be read");
        Press(MKey::Down);
        EXPECT_EQ(style.GetStyleName(), "Zebra");
        EXPECT_EQ(list.GetCurrent(), 1);
        Press(MKey::Escape);
    });
    Choose(SettingsRow::Style);
    EXPECT_EQ(style.GetStyleName(), MStyleFiles::builtInName);
}

TEST_F(SettingsMenu, UpdateCheckUnderstandsTheServer)
{
    const struct {
        std::string reply;
        const char *title, *text, *button;
    } cases[] = {
        { success + "ok\r\n7.10\r\n", "Information", "No new updates", "ok" },
        { success + "UNKNOWN\n", "Information", "No new updates", "ok" },
        { success + "OK\n8.0 <b\n", "Question", "newer version 8.0 <b available", "no" },
        { success + "OK\n" + std::string(1 << 20, '8'), "Question", "newer version 88", "no" },
        { success + "OK", "Error", "Couldn't connect", "ok" },
        { "HTTP/1.0 404 Not Found\r\n\r\nNo such page\n", "Error", "Couldn't connect", "ok" },
    };
    for (const auto& c : cases) {
        MScriptedServer server({ c.reply });
        UseServer(server);
        ExpectBox(c.title, c.text, c.button);
        Choose(SettingsRow::CheckForUpdates);
        EXPECT_TRUE(
            server.GetRequests().at(0).starts_with("GET /updatecheck.php?cmd=check&product=Valtrix HTTP/1.0\r\n"));
    }
}

TEST_F(SettingsMenu, ANoteThatCouldNotBeSentComesBack)
{
    MScriptedServer server({ success + "Try later", success });
    UseServer(server);
    InModalLoop([&] { Click(Find("okbutton")); });
    ExpectBox("Error", "You did not specify any note.");
    InModalLoop([&] {
        Click(Find("text"));
        Type("Hello");
        Click(Find("okbutton"));
    });
    ExpectBox("Error", "Try later");
    InModalLoop([&] { Click(Find("okbutton")); });
    ExpectBox("Information", "successfully been posted");
    Choose(SettingsRow::ContactSupport);

    const std::string request = server.GetRequests().at(1);
    EXPECT_TRUE(request.starts_with("POST /submitnoteprog.php "));
    EXPECT_NE(request.find("text=Hello&subject=VALTRIX (PROG)"), request.npos) << request;
}

TEST_F(SettingsMenu, ASilentServerIsLeftWithoutAMessage)
{
    const MLoopbackServer silent;
    ChangePluginConfiguration([&](MXMLElement& root) {
        root.SetAttribute("SupportServer", "127.0.0.1:" + MString::FromInt64(silent.GetPort()));
    });
    const auto pressCancel = [&] {
        GetSystem().QueueKey(MSystemEvent::KeyDown, MKey::Enter);
        GetSystem().QueueKey(MSystemEvent::KeyUp, MKey::Enter);
    };

    session.GetEditor().Activate();
    pressCancel();
    ExpectBox("Question", "cancel the operation", "yes");
    Support::CheckForUpdates(session.GetEditor(), "Valtrix");

    InModalLoop([&] {
        Find<MEdit>("text").SetText("Hello");
        Click(Find("okbutton"));
        pressCancel();
    });
    ExpectBox("Question", "cancel the operation", "yes");
    InModalLoop([&] {
        EXPECT_EQ(Find<MEdit>("text").GetText(), "Hello");
        Press(MKey::Escape);
    });
    Support::SendNote(session.GetEditor(), "Valtrix");
}

TEST_F(SettingsMenu, APresetIsSubmittedWithItsAuthor)
{
    MScriptedServer server({ success });
    UseServer(server);
    InModalLoop([&] {
        Find<MEdit>("name").SetText("Bright");
        Click(Find("okbutton"));
    });
    ExpectBox("Information", "successfully been submitted");
    Support::SubmitPreset(session.GetEditor(), plugin);

    const std::string request = server.GetRequests().at(0);
    MMemoryStream bytes;
    const std::string field = "attachementhex=";
    MXMLElement({}, MString::FromCStringCopy(request.c_str() + request.find(field) + field.size()))
        .GetData(bytes, false);
    MXMLElement sent;
    ASSERT_TRUE(MXMLParser::ParseZLibOrPlain(sent, bytes));
    EXPECT_EQ(sent.FindSubItem("preset")->GetAttribute("name"), "TEST Bright");
    EXPECT_EQ(sent.FindSubItem("AUTHOR")->GetAttribute("Name"), "Bright");
    EXPECT_EQ(sent.FindSubItem("AUTHOR")->FindAttribute("Email"), nullptr);
}
