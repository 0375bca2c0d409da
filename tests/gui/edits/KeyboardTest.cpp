/*
 * Tests the on-screen keyboard, both as the window that an edit opens and as MEditTextDialog,
 * which asks for a text. Tap clicks keys by name, while Press and Type stand for the ordinary
 * keyboard, and both may be mixed. The keyboard of an edit hands its text back however it is
 * closed; the dialog reports one only when it is confirmed.
 */
#include "gui/edits/MEditTextDialog.h"
#include "tests/gui/edits/MEditTest.h"

namespace {

class Keyboard : public MEditTest {
protected:
    void Tap(std::initializer_list<const char*> keys)
    {
        for (const char* key : keys)
            Click(Find(key));
    }
};

using EditTextDialog = Keyboard;

} // namespace

TEST_F(Keyboard, HasTheKeysThatItsEditTakes)
{
    const struct {
        const MCharFilter& filter;
        bool multiLine;
        const char* keys; // disabled ones in brackets
    } cases[] = {
        { MCharFilter::IntegerFilter, false, "7 (.) - Delete " },
        { MCharFilter::FloatFilter, false, "7 . - Delete " },
        { MCharFilter::IntegerHexaFilter, false, "F (G) 7 (.) (-) Delete " },
        { MCharFilter::LettersFilter, false, "F G Delete " },
        { MCharFilter::AllFilter, true, "F G 7 . - @ Delete Enter " },
    };
    for (const auto& c : cases) {
        // The dialog is never shown: its keys and their state are settled on construction.
        const MEditTextDialog dialog({ .filter = &c.filter, .multiLine = c.multiLine });
        MString found;
        for (const MString name : { "F", "G", "7", ".", "-", "@", "Delete", "Enter" })
            if (const MControl* key = dialog.FindControl(name))
                found += key->IsEnabled() ? name + " " : "(" + name + ") ";
        EXPECT_EQ(found, c.keys);
    }
}

TEST_F(Keyboard, ChoosesCapitals)
{
    MEditTextDialog dialog({ .multiLine = true });
    dialog.ShowModeless(nullptr);
    // Capitals come at the start and after "! ", but not after a comma. A new line alone doesn't
    // bring one either, hence the small c.
    Tap({ "H", "I", ",", "A", "!", "Spacebar", "B", "Enter", "Tab", "C", "C", "BackSpace" });
    EXPECT_EQ(dialog.GetText(), "Hi,a! B\n\tc");
    EXPECT_TRUE(dialog.GetEditor().IsFocusedControl());

    // The ends are given in reverse. X replaces everything from 6 on and is a capital, as it
    // follows "! ".
    dialog.GetEditor().SetSelection(10, 6);
    Tap({ "X", "CapsLock", "Y", ".", "NoCapsLock", "Z" });
    EXPECT_EQ(dialog.GetText(), "Hi,a! XY.z");
}

TEST_F(Keyboard, ItsWindowHandsTheTextBackHoweverItIsClosed)
{
    OpenEdit("Air", { .maxLength = 4, .keyboardButton = true }).SetSelection(0, 1);
    window->GetTopLevel().SetPosition({});
    MEventSpy changes(edit->onNotify);
    Tap({ "Key", "NoCapsLock", "A" });
    EXPECT_TRUE(window->GetTopLevel().GetWorkArea().Contains(Find("Keyboard").GetTopLevel().GetRectangle()));
    // Must neither start over nor hand back the text typed so far.
    edit->ShowKeyboard(); // a second time
    // With "asir" the limit of 4 is reached, so the second S is refused.
    Tap({ "S", "S" });
    EXPECT_EQ(edit->GetText(), "Air");
    Tap({ "Close" });
    EXPECT_EQ(Describe(), "as|ir");

    edit->ShowKeyboard();
    Press(MKey::Delete);
    Press(MKey::Escape);
    EXPECT_EQ(Describe(), "as|r");
    EXPECT_EQ(changes.Count(), 2);

    edit->ShowKeyboard();
    window.reset(); // with the keyboard open
    Settle();
}

TEST_F(EditTextDialog, GivesItsTextOnlyForOk)
{
    OpenEdit("");
    auto dialog = std::make_unique<MEditTextDialog>(MEditTextDialog::Setup{ .owner = edit, .text = "1250" });
    // The answer destroys the dialog from within its own event, so after Enter only the spy may be
    // used.
    MEventSpy answers(dialog->onText, [&] { dialog.reset(); });
    dialog->ShowModeless(edit);
    Tap({ "Cancel" });
    dialog->ShowModeless(edit);
    Press(MKey::Escape);
    EXPECT_EQ(answers.Count(), 0);

    dialog->GetEditor().SetFocus();
    dialog->ShowModeless(edit);
    // Replaces the whole "1250", so the text must be selected when the dialog opens.
    Type("80");
    Press(MKey::Enter);
    ASSERT_EQ(answers.Count(), 1);
    EXPECT_EQ(answers.received[0].text, "80");
}

TEST_F(EditTextDialog, RunsModal)
{
    MEditTextDialog dialog({ .info = MContentData::FromText("Name?"), .withCancel = false });
    EXPECT_EQ(dialog.FindControl("Cancel"), nullptr);
    // Has to be set up first, as ShowModal returns only after the dialog has closed.
    InModalLoop([&] {
        Type("Warm");
        Press(MKey::Enter);
    });
    EXPECT_EQ(dialog.ShowModal(nullptr), MModalValue::OK);
    EXPECT_EQ(dialog.GetText(), "Warm");
}

TEST_F(EditTextDialog, EnterIsALineFeedInSeveralLines)
{
    struct Listener : MEventTarget {
        void OnText(const MOnStringParams& params) { text = params.text; }
        MString text;
    } listener;
    const auto dialog = AskMultiLineText({ .text = "b" }, { &listener, &Listener::OnText });
    // Nothing is selected here and the cursor is at the start, so the a goes before the b.
    Type("a");
    Press(MKey::Enter);
    Tap({ "Ok" });
    EXPECT_EQ(listener.text, "a\nb");
}
