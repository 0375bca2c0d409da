#include "gui/controls/MScrollBar.h"
#include "gui/lists/MMenu.h"
#include "gui/style/MDrawerUsingStyle.h"
#include "plugin/MUserPreferences.h"
#include "tests/editors/presets/MPresetWindowTest.h"
#include "tests/presets/ExchangeServer.h"
#include "tests/support/gui/MLiveWindowTest.h"

class PresetWindow : public MPresetWindowTest {
protected:
    // Does what a step says: "-F" closes a folder by its box, "F>G" is another instance that renames a folder, "reopen"
    // closes the window and opens it again; any other is a click on a preset's button, on a preset or on a folder.
    // Questions are answered with "yes". Presets are stored as "N" with the value "new".
    void Do(const std::string& step)
    {
        const MString name = MString::FromCStringCopy(step.substr(step[0] == '-' ? 1 : 0));
        const int folder = FindRow(Tree(), name);
        if (const int arrow = name.Find(u'>'); arrow > 0) {
            for (const MPresetFolder& renamed : other.library.Read().GetFolders())
                if (renamed.GetName() == name.Mid(0, arrow))
                    other.library.RenameFolder(renamed, name.Mid(arrow + 1));
        } else if (step[0] == '-') {
            constexpr int indent = 14;
            const MPoint corner = Tree().GetItemRectangle(folder).Position();
            Click({ Tree(), corner + MPoint{ indent * Tree().GetItem(folder).GetLevel() + 9, 5 } });
        } else if (step == "reopen") {
            ClickIn(Tree().GetWindow(), "closebutton");
            ClickBar("presetbutton");
        } else if (const MControl* button = List().FindControl(name)) {
            value.Set(step == "load" ? *value : "new");
            if (button->IsEnabled() && step == "add")
                Enter("N");
            else if (button->IsEnabled() && step != "load")
                Answer("yes");
            ClickIn(List(), step.c_str());
        } else {
            const int preset = FindRow(List(), name);
            Click(preset >= 0 ? Row(List(), preset) : Row(Tree(), folder));
        }
    }

private:
    static int FindRow(const MRowsControl& rows, const MString& name)
    {
        for (int row = 0; row < rows.GetRows().GetSetup().itemCount; ++row)
            if (rows.GetItem(row).GetText() == name)
                return row;
        return -1;
    }
};

TEST_F(PresetWindow, TakesANewUserFromNothingToAFirstPreset)
{
    AddBar();
    ClickBar("presetnext");
    ClickBar("presetbutton");
    EXPECT_EQ(DescribeWindow(), ":");
    EXPECT_FALSE(MFile::Exists(path));
    for (MControl* button : { Tree().FindControl("rename"), Tree().FindControl("delete"), List().FindControl("load"),
             List().FindControl("replace"), List().FindControl("delete") })
        EXPECT_FALSE(button->IsEnabled());

    Enter("<b>Drums & more");
    ClickIn(Tree(), "add");
    Enter("Kick <");
    ClickIn(List(), "add");
    EXPECT_FALSE(IsWindowOpen());
    EXPECT_EQ(other.Describe(), "<b>Drums & more(Kick <=own)");
    ClickBar("presetbutton");
    EXPECT_EQ(DescribeWindow(), "<b>Drums & more: [Kick <]");
}

TEST_F(PresetWindow, LoadsReplacesAndDeletes)
{
    Fill(Preset("A", "a") + R"(<preset value="nameless"/>)" + Preset("B", "b")
        + Folder("F", Preset("C", "c") + Preset("D", "d") + Preset("E", "e")));
    AddBar();
    presets->GetManager().LoadPresetByIndex(2);
    ClickBar("presetbutton");
    EXPECT_EQ(DescribeWindow(), ": A [B]") << "a preset without a row doesn't shift the selection";
    Press(MKey::Up);
    Press(MKey::Enter);
    EXPECT_EQ(*value, "a");
    Click(Row(Tree(), 1));
    EXPECT_EQ(DescribeWindow(), "F: C D E");
    DoubleClick(List().GetScrollBar());
    DoubleClick({ List(), { 10, 10 } });
    EXPECT_EQ(*value, "a") << "scroll bar and caption load nothing";
    DoubleClick(Row(List(), 0));
    EXPECT_EQ(*value, "c");
    ClickBar("presetnext");
    EXPECT_EQ(*value, "d") << "the editor stays usable, and steps go on from the loaded preset";

    ClickBar("presetbutton");
    EXPECT_EQ(DescribeWindow(), "F: C [D] E");
    for (const char* left : { "F: C [E]", "F: [C]" }) {
        Answer("yes");
        ClickIn(List(), "delete");
        EXPECT_EQ(DescribeWindow(), left);
        Press(MKey::Enter);
        EXPECT_EQ(*value, "d") << "the user hasn't chosen that row";
    }
    Click(Row(List(), 0));
    Press(MKey::Enter);
    EXPECT_EQ(*value, "c");
    value.Set("d");
    Answer("no");
    ClickIn(List(), "replace");
    Answer("yes");
    ClickIn(List(), "replace");
    EXPECT_FALSE(IsWindowOpen());
    EXPECT_EQ(other.Describe(), "A=a =nameless B=b F(C=d)");
}

TEST_F(PresetWindow, DestroysNothingThatTheUserHasNotChosen)
{
    const std::string four = Preset("Old", "o") + Preset("Vocal", "v") + Preset("Bass", "b") + Preset("Drums", "d");
    const std::string equal = Preset("A") + Preset("B") + Preset("C") + Preset("A") + Preset("D");
    AddBar();
    const std::string folders = Preset("Top") + Folder("F", Preset("In F") + Folder("G", Preset("In G")));
    struct Case {
        const char* why;
        std::string library;
        std::vector<std::string> steps;
        const char* left;
    };
    for (const Case& c : {
             Case{ "the loaded preset has moved", four, { "Bass", "load", "Old", "delete", "reopen", "replace" },
                 "Vocal=v Bass=new Drums=d" },
             Case{ "the loaded preset has gone", four, { "Bass", "load", "delete", "reopen", "replace", "delete" },
                 "Old=o Vocal=v Drums=d" },
             Case{ "nothing was loaded", four, { "replace", "delete", "load" }, "Old=o Vocal=v Bass=b Drums=d" },
             Case{ "the next one after the last", four, { "Drums", "delete", "delete" }, "Old=o Vocal=v" },
             Case{ "the next one, not the equal one", equal, { "A", "delete", "delete" }, "C=1 A=1 D=1" },
             Case{ "the second of two equal ones", equal, { "D", "delete", "delete" }, "A=1 B=1 C=1" },
             Case{ "a folder that holds the selected one is closed", folders, { "F", "G", "In G", "-F", "delete" },
                 "Top=1 F(In F=1 G(In G=1))" },
             Case{ "and presets go where the window shows it", folders, { "F", "G", "-F", "add" },
                 "Top=1 F(In F=1 N=new G(In G=1))" },
             Case{ "another folder takes the selected one's name", Folder("F") + Folder("G"), { "G", "F>G", "add" },
                 "G() G(N=new)" },
             Case{ "and the selected one has another", Folder("F", Preset("A")) + Folder("G", Preset("B")),
                 { "G", "G>H", "F>G", "add" }, "G(A=1) H(B=1)" },
         }) {
        Fill(c.library);
        GetWindows().stateFolder += "-"; // the window opens as if for the first time
        presets->GetManager().current = MPresetMark();
        ClickBar("presetbutton");
        for (const std::string& step : c.steps)
            Do(step);
        EXPECT_EQ(other.Describe(), c.left) << c.why;
    }
}

TEST_F(PresetWindow, KeepsItsSelectionInViewWhenTheLastPresetIsDeleted)
{
    std::string many;
    for (int index = 0; index < 300; ++index)
        many += Preset("Preset " + std::to_string(index));
    Fill(many);
    AddBar();
    ClickBar("presetbutton");
    Press(MKey::End);
    Answer("yes");
    ClickIn(List(), "delete");
    EXPECT_FALSE(List().GetItemRectangle(List().GetCurrent()).IsEmpty());
}

TEST_F(PresetWindow, FindsItsSelectionAmongTheChangesOfOthers)
{
    Fill(Folder("Closed", Folder("In")) + Folder("F", Preset("A") + Preset("B")));
    AddBar();
    ClickBar("presetbutton");
    DoubleClick(Row(Tree(), 1));
    Click(Row(Tree(), 2));
    Click(Row(List(), 1));
    other.manager.AddPreset(other.GetFolder(1), "Theirs");
    Enter("G");
    ClickIn(Tree(), "rename");
    EXPECT_EQ(other.Describe(), "Closed(In()) G(A=1 B=1 Theirs=)");
    EXPECT_EQ(DescribeWindow(), "G: A B Theirs");
    EXPECT_EQ(Tree().CountItems(), 3) << "what was closed stays closed";

    other.library.Delete(other.GetPreset(0));
    Click(Row(List(), 1));
    ClickIn(List(), "load");
    EXPECT_EQ(DescribeWindow(), "G: [B] Theirs");

    other.library.DeleteFolder(other.GetFolder(1));
    Answer("ok");
    ClickIn(List(), "load");
    EXPECT_EQ(DescribeWindow(), ":") << "a command that fails shows the library anew as well";
    EXPECT_TRUE(IsUpToDate(Tree().GetWindow()));
}

TEST_F(PresetWindow, TakesTheNewsOfTheWeeklyExchangeWhileTheUserWorks)
{
    std::string many;
    for (int index = 0; index < 300; ++index)
        many += Preset("Preset " + std::to_string(index));
    Fill(many);
    MUserPreferences::SetOnlinePresetExchangeEnabled(true);
    AddBar();
    ExchangeServer server({ ExchangeServer::Offer(Preset("Theirs", "t", R"(ExchangeIndex="1")")) });
    ClickBar("presetbutton");
    EXPECT_TRUE(IsWindowOpen()) << "nobody waits for the server";
    Click(Row(List(), 2));
    Wheel(List(), -100);
    const int firstRow = List().GetFirstVisibleRow();
    EXPECT_GT(firstRow, 2);
    presets->GetManager().weeklyExchange.Wait();
    Settle();
    EXPECT_EQ(List().GetItemCount(), 301);
    EXPECT_EQ(List().GetCurrentPreset()->GetName(), "Preset 2");
    EXPECT_EQ(List().GetFirstVisibleRow(), firstRow);
}

TEST_F(PresetWindow, CarriesAFolderThroughAFile)
{
    Fill(Folder("F", Preset("A")) + Folder("G", Preset("Goes")));
    AddBar();
    ClickBar("presetbutton");
    Click(Row(Tree(), 1));
    const MString file(user / u"f.mpresets");
    InModalLoop([&] {
        for (const auto& [edit, text] : { std::pair{ "path", ExtractFilePath(file) }, { "filename", "f" } }) {
            Find(edit).SetFocus();
            Press(MKey('A'), { .control = true });
            Type(text);
            Press(MKey::Enter);
        }
    });
    ClickIn(Tree(), "export");
    ASSERT_TRUE(MFile::Exists(file));

    Click(Row(Tree(), 2));
    for (int repeated = 0; repeated < 2; ++repeated) {
        InModalLoop([&] {
            Answer("yes");
            Press(MKey::Enter); // the dialog remembers the file
        });
        ClickIn(Tree(), "import");
        EXPECT_EQ(other.Describe(), "F(A=1) G(A=1)");
        EXPECT_EQ(DescribeWindow(), "G: A");
        EXPECT_GT(messages.back().FindNoCase("\"G\""), 0);
    }
}

TEST_F(PresetWindow, StaysWholeWhenItsFirstVisibleFolderCannotBeDeleted)
{
    std::string folders;
    for (int i = 0; i < 100; ++i)
        folders += Folder("F" + std::to_string(i), Preset("A"));
    Fill(folders);
    AddBar();
    ClickBar("presetbutton");
    Tree().SetFirstVisibleRow(31);
    Click(Row(Tree(), 31));

    // A folder in the file's place makes it unreadable, without the long wait for a lock.
    InModalLoop([&] {
        MFile::Rename(path, path + ".away");
        MFile::CreateDirectory(path);
        Answer("ok");
        Wait(200);
        Click(Find("yes"));
    });
    ClickIn(Tree(), "delete");
    Click(Row(Tree(), 32));
    Click(Row(Tree(), 31));
    EXPECT_EQ(DescribeWindow(), "F30: A");

    MFile::RemoveDirectory(path);
    MFile::Rename(path + ".away", path);
    Answer("yes");
    ClickIn(Tree(), "delete");
    EXPECT_EQ(DescribeWindow(), ":");
    Click(Row(Tree(), 1));
    EXPECT_EQ(Tree().CountItems(), 100);
}

TEST_F(PresetWindow, OpensAtTheCurrentPresetOrElseWhereItWasLeft)
{
    Fill(Preset("A") + Folder("F", Preset("B") + Preset("C")));
    AddBar();
    ClickBar("presetbutton");
    Click(Row(Tree(), 1));
    Click(Row(List(), 1));
    ClickIn(Tree().GetWindow(), "closebutton");
    ClickBar("presetbutton");
    EXPECT_EQ(DescribeWindow(), "F: B C");
    Press(MKey::Enter);
    EXPECT_EQ(*value, "own") << "nothing is selected";
    presets->GetManager().LoadPresetByIndex(0);
    ClickBar("presetbutton");
    EXPECT_EQ(DescribeWindow(), ": [A]");
}

TEST_F(PresetWindow, HasAsManyColumnsAsFit)
{
    Fill(Preset("short") + Preset("the widest") + Preset("between"));
    MWindow window;
    MPresetList& list = window.AddClient<MPresetList>("list", MPresetPreview());
    list.ShowFolder(other.library.Read());
    Open(window);
    const int column = list.GetItem(1).content.Measure(list.CreateDrawer()).width + 10;
    for (const auto& [width, count] : { std::pair{ 7 * column + 26, 7 }, { 50, 1 } }) {
        window.SetSize({ window.GetSize().width - list.GetClientRect().width + width, 200 });
        EXPECT_EQ(list.GetRows().GetSetup().columnWidth, column);
        EXPECT_EQ(list.GetRows().GetSetup().columnCount, count);
    }
}

TEST_F(PresetWindow, ShowsPicturesOfThePresetsThatFit)
{
    Fill(R"(<preset value="a"/><preset value="hidden"/><preset compressed="1">78</preset><preset value="b"/>)");
    std::set<std::u16string> painted;
    const auto read = [](const MXMLDocument& preset) { return preset.GetElement().GetAttribute("value"); };
    AddBar({ .preview = { .size = { 40, 20 },
                 .paint = [&](MDrawer&, const MRect&, const MXMLDocument& of) { painted.insert(read(of).ToU16()); },
                 .isShown = [=](const MXMLDocument& preset) { return read(preset) != "hidden"; } } });
    ClickBar("presetbutton");
    EXPECT_THAT(painted, testing::ElementsAre(u"a", u"b"));
    DoubleClick(Row(List(), 2));
    EXPECT_EQ(*value, "b") << "the damaged one has a row, so that it can be deleted";
    editor.reset();
}

TEST_F(PresetWindow, TellsOfADamagedLibraryAndShowsWhatIsLeft)
{
    WriteFile(path, "<presets>" + Preset("A") + Preset("B") + "<preset na");
    AddBar();
    Answer("ok");
    ClickBar("presetbutton");
    EXPECT_EQ(DescribeWindow(), ": A B");
    EXPECT_GT(messages.at(0).FindNoCase("damaged"), 0);
}

TEST_F(PresetWindow, MenuLoadsAddsAndLeadsToTheWindow)
{
    const auto choose = [&](int row) {
        InModalLoop([=, this] { Click(Row(dynamic_cast<MMenu&>(*GetSystem().GetInnermostModal()), row)); });
    };
    AddBar({ .hasMenu = true });
    ClickBar("presetbutton");
    EXPECT_TRUE(IsWindowOpen()) << "without a library there is no menu";

    Fill(R"(<preset value="nameless"/>)" + Folder("F", Preset("Inside")) + Preset("A", "a") + Preset("B", "b"));
    choose(1);
    ClickBar("presetbutton");
    EXPECT_EQ(*value, "b");

    choose(2);
    Enter("C");
    ClickBar("presetbutton");
    for (const auto& [row, opens] : { std::pair{ 5, false }, { 4, true } }) {
        choose(row);
        ClickBar("presetbutton");
        EXPECT_EQ(IsWindowOpen(), opens) << row;
    }
    EXPECT_EQ(DescribeWindow(), ": A B [C]") << "it was added last";
}

TEST_F(PresetWindow, BarLoadsAtRandomWithoutAWindow)
{
    AddBar({ .hasRandom = true });
    InModalLoop([&] {
        EXPECT_EQ(GetSystem().GetInnermostModal()->GetCaption(), "Information") << "there is nothing to mix yet";
        Press(MKey::Enter);
    });
    ClickBar("Random");
    Fill(Preset("A", "x") + Preset("B", "x"));
    ClickBar("Random");
    EXPECT_EQ(*value, "x");
    value.Set("own");
    ClickBar("presetbutton", { .control = true });
    EXPECT_EQ(*value, "x");
    EXPECT_FALSE(IsWindowOpen());
}

TEST_F(PresetWindow, MayLoseItsEditorInsideAnyDialog)
{
    Fill(Preset("A") + Folder("F"));
    for (const std::string_view dialog : { "add", "replace", "menu", "quick add" }) {
        editor = std::make_unique<MWindow>();
        editor->layout.minimalClientSize = { 300, 200 };
        Open(*editor);
        const bool isInWindow = dialog == "add" || dialog == "replace";
        AddBar({ .hasMenu = !isInWindow });
        if (isInWindow) {
            ClickBar("presetbutton");
            Press(MKey::End);
        }
        if (dialog == "quick add")
            InModalLoop([&] { Click(Row(dynamic_cast<MMenu&>(*GetSystem().GetInnermostModal()), 1)); });
        InModalLoop([&] { editor.reset(); });
        isInWindow ? ClickIn(List(), dialog.data()) : ClickBar("presetbutton");
        EXPECT_EQ(other.Describe(), "A=1 F()") << dialog;
        EXPECT_THAT(GetWindows().GetWindows(), testing::IsEmpty()) << dialog;
    }
}

TEST_F(MLiveWindowTest, PresetWindow)
{
    plugin.presets.AddPreset(plugin.presets.library.Read(), "Flat");
    MPresetUI& presets = AddPresetBar(session.GetEditor(), plugin.presets);
    ExpectStaysLive([&] { presets.OpenPresetWindow(); });
}
