/*
 * Runs the preset commands as a user would, with scripted answers to their dialogs, and then
 * compares the library on disk with a short text such as "A=2 F(B=1 C=2)". The commands write to a
 * real file, so a second Instance on the same file can stand for another running plugin. A change
 * made by that instance while a question is open shows whether a command still acts on the preset
 * or folder that the user was asked about.
 */
#include "tests/presets/Support.h"

TEST_F(Presets, AreAddedReplacedAndDeleted)
{
    Fill(Preset("A", "1", R"(ExchangeIndex="4" stale="1")") + Folder("F", Preset("B")));
    value = "2";
    // Only Add takes from these answers; Replace asks a plain question, which the user agrees to.
    user.answers = { "", "C" };
    EXPECT_TRUE(commands.Replace(GetPreset(0)));
    EXPECT_TRUE(commands.Add(GetFolder(0)));
    EXPECT_THAT(user.proposals, testing::ElementsAre("Preset 2", "")) << "an empty name is asked for again";
    EXPECT_EQ(Describe(), "A=2 F(B=1 C=2)");
    EXPECT_EQ(GetCurrent(), "C");
    // Replacing writes fresh contents, so "stale" is gone. ExchangeIndex belongs to the element
    // around the contents and is kept, as the file shows below.
    EXPECT_EQ(Write(GetPreset(0).GetContents()), R"(<preset name="A" value="2"/>)");
    EXPECT_THAT(
        ReadFile(path), testing::HasSubstr("\t<preset compressed=\"1\" ExchangeIndex=\"4\" name=\"A\">\n\t\t78DA"));

    // Positions count the presets of a folder before those of its subfolders: A is 0, B is 1 and C
    // is 2. Loading B sets the value to 1, which the next Replace stores in A.
    EXPECT_TRUE(commands.Load(GetPreset(1)));
    EXPECT_EQ(GetCurrent(), "B");
    EXPECT_TRUE(commands.Replace(GetPreset(0)));
    EXPECT_EQ(GetPreset(0).GetElement().GetAttribute("ExchangeIndex"), "4");
    EXPECT_EQ(commands.Delete(GetPreset(1))->GetName(), "F");
    EXPECT_EQ(Describe(), "A=1 F(C=2)");
}

TEST_F(Presets, StayAsTheyAreWhenACommandIsCancelledOrFails)
{
    Fill(Preset("A") + Folder("F"));
    const std::string before = ReadFile(path);
    const MPresetFolder root = library.Read(), folder = GetFolder(0);
    // The root can't be deleted or renamed, even by a user who agrees to everything. Each command
    // here has to return false for the next one to run, so a single expectation covers them all.
    EXPECT_FALSE(commands.DeleteFolder(root) || commands.RenameFolder(root));
    user.agrees = false;
    EXPECT_FALSE(commands.Add(root) || commands.QuickAdd() || commands.Replace(GetPreset(0))
        || commands.Delete(GetPreset(0)) || commands.NewFolder(root) || commands.RenameFolder(folder)
        || commands.DeleteFolder(folder) || commands.ExportPresetDirectory(root));
    user.answers = { path };
    EXPECT_FALSE(commands.ImportPresetDirectory(folder));
    EXPECT_EQ(user.error, "");

    user.agrees = fails = true;
    // Add takes the name from here and Replace has its question agreed to, so both get as far as
    // StorePreset, which throws.
    user.answers = { "B" };
    EXPECT_FALSE(commands.Add(root) || commands.Replace(GetPreset(0)));
    EXPECT_EQ(user.error, "Failed.");

    user.questions = 0;
    // Nothing, a root that is never closed, a web page, and a preset without the setting of this
    // kind: each has to be refused before the user is asked whether to replace anything, hence the
    // count of 0 questions.
    const MString file(*this / u"bad.mpresets");
    for (const char* bytes : { "", "<x><preset/>", "<html><body>Not found</body></html>",
             R"(<x><preset name="Of another kind" other="1"/></x>)" }) {
        WriteFile(file, bytes);
        user.answers = { file };
        EXPECT_FALSE(commands.ImportPresetDirectory(root));
    }
    EXPECT_EQ(user.questions, 0);
    EXPECT_EQ(ReadFile(path), before);
}

TEST_F(Presets, TravelInFolders)
{
    Fill(Folder("F", Preset("A") + "<Directory>" + Preset("B") + "</Directory>"));
    const MPresetFolder root = *commands.Open();
    EXPECT_THAT(ReadFile(path), testing::Not(testing::HasSubstr("value"))) << "opening compresses";

    const MString file(*this / u"f.mpresets");
    // The dialogs take these in order: the file to export to, the name of the new folder, its name
    // after renaming, and the file to import.
    user.answers = { file, "G", "H", file };
    EXPECT_TRUE(commands.ExportPresetDirectory(root.GetFolders()[0]));
    const MPresetFolder added = *commands.RenameFolder(*commands.NewFolder(root));
    manager.AddPreset(added, "goes");
    // An import replaces what the folder holds, so "goes" is no longer there afterwards. The inner
    // folder has no name and is described as "(B=1)".
    EXPECT_TRUE(commands.ImportPresetDirectory(GetFolder(1)));
    EXPECT_EQ(Describe(), "F(A=1 (B=1)) H(A=1 (B=1))");
    EXPECT_EQ(commands.DeleteFolder(GetFolder(0).GetFolders()[0])->GetName(), "F");
    EXPECT_EQ(Describe(), "F(A=1) H(A=1 (B=1))");
}

// The user has chosen the second "A", or the second "F". While the question is up, another instance gets busy.
TEST_F(Presets, ThatTheUserHasNotSeenAreNeverDestroyed)
{
    Instance other;
    const auto deletePreset = [&] { return commands.Delete(GetPreset(1)).has_value(); };
    const auto replacePreset = [&] { return commands.Replace(GetPreset(1)).has_value(); };
    const auto deleteFolder = [&] { return commands.DeleteFolder(GetFolder(1)).has_value(); };
    // The position is captured by value because the inner function runs during the question, long
    // after the call to deleteAt has returned.
    const auto deleteAt
        = [&](int position) { return [&, position] { other.library.Delete(other.GetPreset(position)); }; };
    const auto replaceSecond = [&] { other.manager.ReplacePreset(other.GetPreset(1)); };
    const auto addTo
        = [&](int folder) { return [&, folder] { other.manager.AddPreset(other.GetFolder(folder), "N"); }; };
    struct Case {
        const char* why;
        std::function<bool()> command;
        std::function<void()> meanwhile;
        bool isDone;
        const char* library;
    };
    for (const Case& c : {
             // With the first A deleted, the chosen A=2 stands at position 0. Deleting by the old
             // position 1 would destroy A=3 instead.
             Case{ "it has moved up", deletePreset, deleteAt(0), true, "A=3 F() F(B=1)" },
             Case{ "it has gone", deletePreset, deleteAt(1), false, "A=1 A=3 F() F(B=1)" },
             Case{ "it is new now", deletePreset, replaceSecond, false, "A=1 A=other A=3 F() F(B=1)" },
             Case{ "two replace it", replacePreset, replaceSecond, false, "A=1 A=other A=3 F() F(B=1)" },
             Case{ "news elsewhere", replacePreset, addTo(0), true, "A=1 A=own A=3 F(N=other) F(B=1)" },
             Case{ "news in another folder", deleteFolder, addTo(0), true, "A=1 A=2 A=3 F(N=other)" },
             Case{ "news in the folder", deleteFolder, addTo(1), false, "A=1 A=2 A=3 F() F(B=1 N=other)" },
             Case{ "the other F has gone", deleteFolder, [&] { other.library.DeleteFolder(other.GetFolder(0)); }, true,
                 "A=1 A=2 A=3" },
             Case{ "it has gone, and the other F is left", deleteFolder,
                 [&] { other.library.DeleteFolder(other.GetFolder(1)); }, false, "A=1 A=2 A=3 F()" },
         }) {
        // Each case starts from a new file with three presets of the same name and two folders of
        // the same name, so a name alone can't tell which one was chosen.
        Fill(Preset("A", "1") + Preset("A", "2") + Preset("A", "3") + Folder("F") + Folder("F", Preset("B")));
        value = "own";
        other.value = "other";
        user.whileAsked = c.meanwhile;
        EXPECT_EQ(c.command(), c.isDone) << c.why;
        // A command that gives up has to say so, and one that succeeds must not report an error.
        // The exchange clears the message for the next case.
        EXPECT_EQ(std::exchange(user.error, {}).IsEmpty(), c.isDone) << c.why;
        EXPECT_EQ(Describe(), c.library) << c.why;
    }
}

TEST_F(Presets, AreLoadedAsTheyAreNow)
{
    Add("A", "1");
    const MPreset seen = Add("B", "1");
    Instance other;
    other.value = "2";
    // B moves from position 1 to 0 and its value changes to 2. Unlike deleting, loading goes on in
    // spite of new contents, because nothing can be lost by it.
    other.library.Delete(other.GetPreset(0));
    other.manager.ReplacePreset(other.GetPreset(0));
    EXPECT_TRUE(commands.Load(seen));
    EXPECT_EQ(value, "2");
    EXPECT_EQ(GetCurrent(), "B");
}
