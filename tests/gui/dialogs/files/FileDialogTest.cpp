#include "core/files/MFile.h"
#include "core/files/MFilePath.h"
#include "gui/dialogs/files/FileNames.h"
#include "gui/dialogs/files/GetFileIcon.h"
#include "gui/dialogs/files/MFileDialog.h"
#include "gui/draw/ImageFiles.h"
#include "gui/edits/MEdit.h"
#include "gui/lists/MMenu.h"
#include "io/MStdFileStream.h"
#include "io/xml/MXMLParser.h"
#include "io/xml/MXMLWriter.h"
#include "tests/gui/dialogs/MDialogTest.h"
#include "tests/support/MTestFolder.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;

class FileDialog : public MDialogTest {
protected:
    using Purpose = MFileDialog::Purpose;

    FileDialog()
    {
        for (const char* name : { "t/kick.wav", "t/Bass.WAV", "t/notes.txt", "t/sub/deep/hat.wav" })
            Write(name);
    }

    MString At(const MString& name) const { return JoinPath(MString(folder.GetPath()), name); }
    void Write(const MString& name, const MXMLElement& content = MXMLElement("file"))
    {
        MFile::CreatePath(ExtractFilePath(At(name)));
        MXMLWriter::SaveFile(content, At(name), MXMLWriter::Form::Compact);
    }

    // The script runs inside the dialog, which is cancelled unless the script has closed it.
    std::optional<MString> Run(Purpose purpose, const std::function<void()>& script)
    {
        InModalLoop([&] {
            dialog = &Find<MFileDialog>("Files");
            script();
            dialog->Close(MModalValue::Cancel);
        });
        setup.purpose = purpose;
        return MFileDialog::Choose(setup);
    }
    void Enter(const char* edit, const MString& text)
    {
        Find(edit).SetFocus();
        Find<MEdit>(edit).SetText(text);
        Press(MKey::Enter);
    }
    void AnswerText(const MString& text)
    {
        InModalLoop([=, this] { Enter("Editor", text); });
    }
    MDirectoryTreeControl& Tree() const { return dialog->GetSelector().GetTree(); }
    MFileListBox& List() const { return dialog->GetSelector().GetList(); }
    Spot Row(int index) const { return { List(), List().GetItemRectangle(index).Position() + MPoint{ 5, 5 } }; }
    MString Rows() const
    {
        MStringList texts;
        for (int i = 0; i < List().GetItemCount(); ++i)
            texts.Add(List().GetItem(i).displayText);
        return texts.Join(" ");
    }

    const MTestFolder folder;
    MFileDialog::Setup setup = { .owner = editor.get(), .name = "Files", .types = { { "Sounds", "wav" } } };
    MFileDialog* dialog = nullptr;
};

} // namespace

TEST(FileNames, ResolveWhatUsersType)
{
    struct Case {
        const char *typed, *base, *path;
    };
    for (const Case& c : { Case{ " \"C:\\t\\\" ", "", "C:/t" }, Case{ "C:\\", "", "C:" }, Case{ "C:/..", "", "C:" },
             Case{ "\\\\server\\share\\a\\..\\..", "C:/t", "//server/share" }, Case{ "a/./b/../c", "/t", "/t/a/c" },
             Case{ "", "/t", "/t" } })
        EXPECT_EQ(ResolveTypedPath(c.typed, c.base), c.path) << c.typed;
    EXPECT_FALSE(GetPathBelow("C:/tx", "C:/t"));
    for (const char* name : { "..", "a/b", "a\\b", "a:b", "a.", "nul.wav" })
        EXPECT_THROW(CheckFileName(name), MException) << name;
    EXPECT_NO_THROW(CheckFileName("a..b"));
}

TEST_F(FileDialog, OpensAFileOfATypedFolderAndOfTheChosenType)
{
    setup.types.Add({ "All", "" });
    const auto path = Run(Purpose::Open, [&] {
        Answer("ok");
        Click(Find("ok"));
        Answer("ok");
        Enter("path", At("missing"));
        MString typed = At("t");
        typed.ReplaceChar(u'/', "\\");
        Enter("path", typed);
        EXPECT_EQ(Rows(), "Bass kick");
        Click(Row(1));
        Click(Find("filter"));
        Press(MKey::End);
        Press(MKey::Enter);
        EXPECT_EQ(Rows(), "Bass.WAV kick.wav notes.txt");
        EXPECT_EQ(dialog->GetFileName(), "kick.wav");
        Wait(200);
        DoubleClick(Row(2));
    });
    EXPECT_EQ(path, At("t/notes.txt"));
    EXPECT_THAT(messages, ElementsAre("You have to select a file.", "Sorry, this directory is not accessible."));
}

TEST_F(FileDialog, SavesOnlyIntoAChosenFolderAndAsksBeforeItOverwrites)
{
    const auto path = Run(Purpose::Save, [&] {
        Answer("ok");
        Enter("filename", "a");
        Enter("path", At("t"));
        Answer("ok");
        Enter("filename", "../a");
        Wait(200);
        Click(Row(1));
        EXPECT_EQ(Find<MEdit>("filename").GetText(), "kick");
        Press(MKey::Up);
        EXPECT_EQ(Find<MEdit>("filename").GetText(), "Bass");
        Press(MKey::Down);
        Answer("no");
        Click(Find("ok"));
        Enter("filename", "a");
    });
    EXPECT_EQ(path, At("t/a.wav"));
    EXPECT_THAT(messages,
        ElementsAre("You have to select a file.", "\"../a.wav\" is not a valid name.",
            "Are you sure you want to overwrite the file \"" + At("t/kick.wav") + "\"?"));
}

TEST_F(FileDialog, CreatesRenamesAndDeletesButNeverItsRoot)
{
    setup.root = At("t");
    Run(Purpose::Open, [&] {
        const auto press = [&](MControl& holder, const char* name) {
            Wait(200);
            Click(*holder.FindControl(name));
        };
        Tree().DeleteFolder();
        Tree().RenameFolder();
        Answer("ok");
        Enter("path", At("t/.."));

        AnswerText(" snare ");
        press(List(), "rename");
        EXPECT_EQ(List().GetSelectedPath(), At("t/snare.WAV"));
        AnswerText("kick/../../out");
        Answer("ok");
        press(List(), "rename");
        Answer("yes");
        press(List(), "delete");
        EXPECT_EQ(Rows(), "kick");

        AnswerText("<new>");
        Answer("ok");
        press(Tree(), "create");
        AnswerText("new");
        press(Tree(), "create");
        AnswerText("newer");
        press(Tree(), "rename");
        EXPECT_EQ(Find<MEdit>("path").GetText(), At("t/newer"));
        Enter("path", "sub");
        Answer("yes");
        press(Tree(), "delete");
        EXPECT_EQ(dialog->GetSelectedPath(), At("t/newer"));
    });
    EXPECT_EQ(
        MFile::FindFiles(At(""), { .folders = true, .recursive = true }).Join(" "), "t t/kick.wav t/newer t/notes.txt");
}

TEST_F(FileDialog, NeitherRenamesNorDeletesTheFoldersOfTheSystemAndTheUser)
{
    const MString documents = MFile::GetSystemPath(MFile::UserDocuments);
    MFile::CreatePath(documents);
    Run(Purpose::Save, [&] {
        const auto canChange = [&](const MString& path) {
            Enter("path", path);
            EXPECT_EQ(dialog->GetSelectedPath(), path);
            EXPECT_EQ(Tree().FindControl("rename")->IsEnabled(), Tree().FindControl("delete")->IsEnabled());
            return Tree().FindControl("delete")->IsEnabled();
        };
        EXPECT_FALSE(canChange(documents));
        EXPECT_FALSE(canChange(ExtractFilePath(documents))) << "it holds the documents";
        EXPECT_FALSE(canChange(MFile::GetSystemPath(MFile::System)));
        EXPECT_TRUE(canChange(At("t")));
    });
}

TEST_F(FileDialog, FollowsAFolderThatIsClosedAndReadsItAgain)
{
    setup.root = At("t");
    Run(Purpose::Open, [&] {
        Enter("path", "sub/deep");
        EXPECT_EQ(Rows(), "hat");
        MTreeItem& sub = *Tree().GetCurrentItem()->GetParent();
        Tree().ToggleOpen(sub);
        Settle();
        EXPECT_EQ(List().GetDirectory(), At("t/sub"));
        Write("t/sub/late/a.wav");
        Tree().ToggleOpen(sub);
        EXPECT_EQ(sub.GetChildren().Count(), 2);
        Write("t/later/b.wav");
        Enter("path", "later");
        EXPECT_EQ(Rows(), "b");
    });

    setup.root = {};
    Run(Purpose::Open, [&] {
        Tree().SetRootPath(At("t")); // as the buttons for the user's folders do
        Write("t/latest/c.wav");
        Enter("path", At("t/latest"));
        EXPECT_EQ(Rows(), "c");
        EXPECT_EQ(Tree().GetRootPath(), At("t"));
    });
}

TEST_F(FileDialog, RemembersFolderFileAndTypeAndSurvivesTheirLoss)
{
    GetWindows().stateFolder = At("state");
    setup.types.Add({ "Texts", "txt" });
    Run(Purpose::Open, [&] {
        Enter("path", At("t"));
        Click(Row(1));
        Press(MKey::Enter);
    });
    Run(Purpose::Open, [&] { Enter("path", At("t/sub")); }); // and cancel
    EXPECT_EQ(Run(Purpose::Open, [&] { Press(MKey::Enter); }), At("t/kick.wav"));

    MXMLElement state;
    MXMLParser::ParseFile(state, At("state/Files.winstate"));
    state.SetAttribute("filterindex", "99");
    Write("state/Files.winstate", state);
    Run(Purpose::Open, [&] { EXPECT_EQ(Rows(), "notes"); });
    MFile::DeleteTree(At("t"));
    Run(Purpose::Open, [&] { EXPECT_EQ(Rows(), ""); });
}

TEST_F(FileDialog, ChangesNothingWhenItsEditorGoesInsideAQuestion)
{
    setup.root = At("t");
    const auto path = Run(Purpose::Open, [&] {
        InModalLoop([&] { editor.reset(); });
        Click(*List().FindControl("delete"));
    });
    EXPECT_FALSE(path);
    EXPECT_TRUE(MFile::Exists(At("t/Bass.WAV")));
}

TEST_F(FileDialog, FoldersHaveTheirOwnPicturesAndFonts)
{
    {
        MStdFileStream stream(At("t/.directoryicon"), MFileMode::Create);
        SaveToPNG(MBitmap({ 200, 100 }), stream);
        stream.Close();
    }
    Write("t/sub/.directoryicon"); // no picture
    EXPECT_EQ(GetFileIcon(At("t/sub/deep"), 16).GetSize(), (MSize{ 16, 8 }));

    MXMLElement settings("settings");
    settings.SetAttribute("font", "bold");
    Write("t/sub/.dirsettings", settings);
    MDirectoryTreeDynamic root(At("t"), { .iconSize = 16 });
    EXPECT_EQ(root.FindChild("SUB")->GetContent(false).font, MStdFont::Bold);
}
