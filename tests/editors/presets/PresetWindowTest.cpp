#include "gui/controls/MScrollBar.h"
#include "gui/lists/MMenu.h"
#include "gui/style/MDrawerUsingStyle.h"
#include "tests/editors/presets/MPresetWindowTest.h"
#include "tests/support/gui/MLiveWindowTest.h"

using PresetWindow = MPresetWindowTest;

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
    presets->GetManager().currentIndex = 2;
    ClickBar("presetbutton");
    EXPECT_EQ(DescribeWindow(), ": A [B]") << "a preset without a row doesn't shift the selection";
    Press(MKey::Enter);
    EXPECT_EQ(*value, "b");
    Click(Row(Tree(), 1));
    EXPECT_EQ(DescribeWindow(), "F: C [D] E");
    DoubleClick(List().GetScrollBar());
    DoubleClick({ List(), { 10, 10 } });
    EXPECT_EQ(*value, "b") << "scroll bar and caption load nothing";
    DoubleClick(Row(List(), 0));
    EXPECT_EQ(*value, "c");
    ClickBar("presetnext");
    EXPECT_EQ(*value, "d") << "the editor stays usable, and steps go on from the loaded preset";

    ClickBar("presetbutton");
    for (const char* left : { "F: C [E]", "F: [C]" }) {
        Answer("yes");
        ClickIn(List(), "delete");
        EXPECT_EQ(DescribeWindow(), left);
    }
    Answer("no");
    ClickIn(List(), "replace");
    Answer("yes");
    ClickIn(List(), "replace");
    EXPECT_FALSE(IsWindowOpen());
    EXPECT_EQ(other.Describe(), "A=a =nameless B=b F(C=d)");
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
    EXPECT_EQ(DescribeWindow(), "G: A [B] Theirs");
    EXPECT_EQ(Tree().CountItems(), 3) << "what was closed stays closed";

    other.library.Delete(other.GetPreset(0));
    ClickIn(List(), "load");
    EXPECT_EQ(DescribeWindow(), "G: [B] Theirs");

    other.library.DeleteFolder(other.GetFolder(1));
    Answer("ok");
    ClickIn(List(), "load");
    EXPECT_EQ(DescribeWindow(), ":") << "a command that fails shows the library anew as well";
    EXPECT_TRUE(IsUpToDate(Tree().GetWindow()));
}

TEST_F(PresetWindow, CarriesAFolderThroughAFile)
{
    Fill(Folder("F", Preset("A")) + Folder("G", Preset("Goes")));
    AddBar();
    ClickBar("presetbutton");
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
    InModalLoop([&] {
        Answer("yes");
        Press(MKey::Enter); // the dialog remembers the file
    });
    ClickIn(Tree(), "import");
    EXPECT_EQ(other.Describe(), "F(A=1) G(A=1)");
    EXPECT_EQ(DescribeWindow(), ":");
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
    EXPECT_EQ(DescribeWindow(), "F30: [A]");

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
    presets->GetManager().currentIndex = -1;
    ClickBar("presetbutton");
    Click(Row(Tree(), 1));
    Click(Row(List(), 1));
    ClickIn(Tree().GetWindow(), "closebutton");
    ClickBar("presetbutton");
    EXPECT_EQ(DescribeWindow(), "F: B [C]");
    presets->GetManager().currentIndex = 0;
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
    EXPECT_EQ(DescribeWindow(), ": [A] B");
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
    EXPECT_EQ(presets->GetManager().currentIndex, 0);

    choose(2);
    Enter("C");
    ClickBar("presetbutton");
    for (const auto& [row, opens] : { std::pair{ 5, false }, { 4, true } }) {
        choose(row);
        ClickBar("presetbutton");
        EXPECT_EQ(IsWindowOpen(), opens) << row;
    }
    EXPECT_EQ(DescribeWindow(), ": [A] B C");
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
        if (isInWindow)
            ClickBar("presetbutton");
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
