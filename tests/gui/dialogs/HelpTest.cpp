#include "core/text/UTF8.h"
#include "gui/controls/MButton.h"
#include "gui/controls/MCaptionButton.h"
#include "gui/controls/MPanel.h"
#include "gui/edits/MEdit.h"
#include "tests/gui/dialogs/MDialogTest.h"
#include "tests/support/MTestFolder.h"

#include <gmock/gmock.h>

using Help = MDialogTest;
using testing::ContainsRegex;
using testing::HasSubstr;
using testing::Not;

TEST_F(Help, GathersWhatTheUserSeesInAPanel)
{
    MPanel& panel = editor->AddClient<MPanel>("panel", "General");
    panel.SetHelpText("PANEL");
    AddCaptionButton(panel, "random", MContentData()).SetHelpText("CAPTION");
    MEdit& edit = panel.Add<MPanel>("row").Add<MEdit>("edit");
    edit.SetHelpText("EDIT");
    MButton& hidden = panel.Add<MButton>("hidden");
    hidden.SetHelpText("HIDDEN");
    hidden.SetVisible(false);

    const std::string ofPanel = ToUTF8(ComposeHelp(panel));
    EXPECT_THAT(ofPanel, ContainsRegex("PANEL.*CAPTION.*EDIT.*press F1"));
    EXPECT_THAT(ofPanel, Not(HasSubstr("HIDDEN")));
    EXPECT_THAT(ofPanel, Not(HasSubstr("General control usage")));
    EXPECT_THAT(ToUTF8(ComposeHelp(edit)), ContainsRegex("Control meaning.*EDIT.*General control usage.*<li>"));

    MButton& part = edit.Add<MButton>("part");
    part.options.useParentHelp = true;
    EXPECT_EQ(ComposeHelp(part), ComposeHelp(edit));

    panel.options.collectsHelp = false;
    EXPECT_THAT(ToUTF8(ComposeHelp(panel)), Not(AnyOf(HasSubstr("CAPTION"), HasSubstr("EDIT"))));
}

TEST_F(Help, F1PassesInSilenceWhereTheButtonApologises)
{
    MoveTo(*editor);
    Press(MKey::F1);
    InModalLoop([&] {
        const MSize size = Find("viewer").GetWindow().GetSize();
        EXPECT_EQ(size.AtLeast({ 400, 300 }), size);
        Click(Find("closebutton"));
    });
    editor->ShowHelp(MHelpRequest::Explicit);
}

TEST_F(Help, F1OverAControlWithoutHelpExplainsWhatItIsPartOf)
{
    MButton& button = editor->AddClient<MButton>("plain");
    editor->SetHelpText("Around.");
    editor->GetTopLevel().Redraw();
    MoveTo(button);
    bool isShown = false;
    InModalLoop([&] {
        isShown = true;
        Click(Find("closebutton"));
    });
    Press(MKey::F1);
    EXPECT_TRUE(isShown);
}

TEST_F(Help, LeadsToTheGeneratorOfPages)
{
    const MTestFolder folder;
    MString generated;
    const auto generate = [&](MControl&, const MString& path) {
        generated = path;
        throw MException("No browser in a test.");
    };
    InstallDialogs(GetWindows(), { .generate = generate, .getPageFolder = [&] { return MString(folder / u"pages"); } });
    MButton& button = editor->AddClient<MButton>("Corvane In/Out");
    button.SetHelpText("Swaps.");
    editor->GetTopLevel().Redraw();
    MoveTo(button);
    InModalLoop([&] { Click(Find("Generate")); });
    Answer("ok");
    Press(MKey::F1);
    EXPECT_EQ(generated, MString(folder / u"pages/In_Out_documentation.htm"));
}
