/*
 * Feeds an edit with keys, mouse, clipboard and context menu, and compares the resulting text, in
 * which Describe marks the cursor or selection. Tables of keystrokes go through Check, which opens
 * a new edit for each case; other tests drive one edit through steps that build on each other.
 * Column and row arithmetic rests on the edit showing 15 characters in a row and, with several
 * lines, three rows.
 */
#include "gui/lists/MMenu.h"
#include "tests/gui/edits/MEditTest.h"

namespace {

class EditInput : public MEditTest {
protected:
    struct Stroke {
        MKey key;
        MInputState modifiers = {};
    };

    struct Case {
        const char* why;
        MString before; // the cursor is at its end
        std::vector<Stroke> strokes;
        MString after;
        MEditOptions options = {};
    };

    // The spy is set after the cursor has been placed, so only the strokes count. A notification
    // is expected exactly when the text differs in the end, so a case must not change the text and
    // then restore it.
    void Check(std::initializer_list<Case> cases)
    {
        for (const Case& c : cases) {
            OpenEdit(c.before, c.options).SetCursorPos(INT32_MAX);
            MEventSpy changes(edit->onNotify);
            for (const Stroke& stroke : c.strokes)
                Press(stroke.key, stroke.modifiers);
            EXPECT_EQ(Describe(), c.after) << c.why;
            EXPECT_EQ(changes.Count() > 0, edit->GetText() != c.before) << c.why;
            EXPECT_TRUE(IsUpToDate(*window)) << c.why;
        }
    }

    // Relies on the menu being the foreground control right after the click; with another control
    // there the cast throws std::bad_cast.
    MMenu& OpenMenu()
    {
        RightClick(*edit);
        return dynamic_cast<MMenu&>(*GetSystem().GetForegroundControl());
    }

    // Entries count from 0: copy, paste, cut and clear.
    void Choose(int index)
    {
        MMenu& menu = OpenMenu();
        Click({ menu, menu.GetItemRectangle(index).Center() });
    }
};

using enum MKey;

} // namespace

TEST_F(EditInput, KeysEditASingleLine)
{
    // Positions count UTF-16 units, and a pair takes two: in its case the cursor goes from 4 to 3,
    // 1 and 3, and Backspace removes both units.
    Check({
        { "Shift selects", "air", { { Left, shift }, { Left, shift } }, "a[ir]" },
        { "Left ends a selection at its start", "air", { { Left, shift }, { Left, shift }, { Left } }, "a|ir" },
        { "Right at its end", "air", { { Left }, { Home, shift }, { Right } }, "ai|r" },
        { "typing replaces it", "air", { { MKey('A'), ctrl }, { MKey('X') }, { Space } }, "x |" },
        { "one that has shrunk to nothing is none", "air", { { Left, shift }, { Right, shift }, { Backspace } },
            "ai|" },
        { "Delete", "air", { { Home }, { Delete } }, "|ir" },
        { "nothing to delete", "air", { { Delete }, { Home }, { Backspace } }, "|air" },
        { "only Ctrl+Tab is a tab", "a", { { Tab, ctrl }, { Tab } }, "a\t|" },
        { "AltGr is not Ctrl", "air", { { MKey('A'), { .control = true, .alt = true } } }, "air|" },
        { "a pair is one character", u"a\U0001F3B8b", { { Left }, { Left }, { Right }, { Backspace } }, "a|b" },
        { "the filter", "", { { MKey('1') }, { MKey('X') }, { MKey('5') } }, "15|",
            { .filter = &MCharFilter::IntegerFilter } },
        { "a full one takes nothing", "air", { { MKey('X') }, { Tab, ctrl } }, "air|", { .maxLength = 3 } },
        { "except in place of the selection", "air", { { Left, shift }, { MKey('M') } }, "aim|", { .maxLength = 3 } },
        { "read-only", "air", { { MKey('X') }, { Backspace }, { MKey('A'), ctrl }, { Delete } }, "[air]",
            { .readOnly = true } },
    });
}

TEST_F(EditInput, KeysMoveThroughLines)
{
    const MEditOptions lines = { .multiLine = true };
    const MString word = "abcdefghijklmnopqrstuvwxyz0123456789"; // wrapped after the o and the 3
    // Position 30 of the long word is both the end of the second row and the start of the third.
    // After Up and End the cursor belongs to the second, so another End stays and Home goes to 15.
    // Taken for the third row's, it would go to 36 and 30 instead.
    Check({
        { "Enter", "a", { { Enter }, { MKey('B') } }, "a\nb|", lines },
        { "Up keeps the column", "Vocal\nair", { { Up } }, "Voc|al\nair", lines },
        { "as far as the line reaches", "a\nVocal", { { Up, shift }, { Up, shift } }, "a[\nVocal]", lines },
        { "End stays before the blank", "Vocal air for two", { { Up }, { End } }, "Vocal air for| two", lines },
        { "a page is what is in view", "1\n2\n3\n4\n5", { { PageUp } }, "1\n2|\n3\n4\n5", lines },
        { "Down gets through a wrapped word", word, { { PageUp }, { Home }, { Down }, { Down } },
            word.Mid(0, 30) + "|456789", lines },
        { "End doesn't leave its line there", word, { { Up }, { End }, { End }, { Home } },
            word.Mid(0, 15) + "|" + word.Mid(15), lines },
    });
}

TEST_F(EditInput, OnlyWholeCharactersAreTyped)
{
    OpenEdit("", { .maxLength = 3 });
    // The first pair takes 2 of the 3 units. The second would make it 4 and is dropped whole,
    // which leaves room for the exclamation mark. The delete character is not text.
    Type(u"\x7F\U0001F3B8\U0001F3B8!");
    EXPECT_EQ(Describe(), u"\U0001F3B8!|");
}

TEST_F(EditInput, KeysThatItHasNoUseForGoOn)
{
    OpenEdit("air");
    struct Listener : MEventTarget {
        void OnKey(const MOnKeyboardShortcutParams&) { ++count; }
        int count = 0;
    } listener;
    for (const MKey key : { MKey('S'), Enter })
        window->shortcuts.ConnectHandler({ &listener, &Listener::OnKey, { .key = key } });

    Press(MKey('S'));
    EXPECT_EQ(listener.count, 0) << "typing is no shortcut";
    Press(Enter);
    EXPECT_EQ(listener.count, 1);

    MEventSpy entered(edit->onEnter);
    // With a handler on onEnter the edit uses the key itself, so the shortcut isn't reached.
    Press(Enter);
    EXPECT_EQ(entered.Count(), 1);
    EXPECT_EQ(listener.count, 1);

    // A read-only edit can't use the S, which now goes on to the shortcut.
    edit->SetEditOptions({ .readOnly = true });
    Press(MKey('S'));
    EXPECT_EQ(listener.count, 2);
}

TEST_F(EditInput, TheMouseSelects)
{
    OpenEdit(u"a caf\u00E9 au lait");
    // At aims just left of a character's middle, so a click puts the cursor before it.
    Click(At(3));
    EXPECT_EQ(Describe(), u"a c|af\u00E9 au lait");
    Click(At(8), shift);
    EXPECT_EQ(Describe(), u"a c[af\u00E9 a]u lait");
    Drag(At(9), { -14, 40 });
    EXPECT_EQ(Describe(), u"a caf\u00E9 [au] lait");

    // The hand moves a little before the button is up again.
    const MPoint point = At(4).point - window->GetScreenOrigin();
    // The move is a drag of no length; if it began a new selection, the word would be lost.
    for (const auto type : { MSystemEvent::LeftDoubleClick, MSystemEvent::MouseMove, MSystemEvent::LeftUp })
        GetSystem().OnMouse(window.get(), { .type = type, .position = point });
    EXPECT_EQ(Describe(), u"a [caf\u00E9] au lait");

    OpenEdit("air", { .centerText = true });
    // Centred, the 21 pixels of text start near column 6, so column 7 is the i.
    Click(At(7));
    EXPECT_EQ(Describe(), "a|ir");
}

TEST_F(EditInput, PastedTextIsMadeToFit)
{
    const struct {
        const char* why;
        MString pasted;
        MEditOptions options;
        MString after;
    } cases[] = {
        { "a single line", "a\tb\r\nc", {}, "1a b c|3" },
        { "several lines", "a\tb\r\nc", { .multiLine = true }, "1a\tb\nc|3" },
        { "filtered before it is cut", "-x4.56", { .filter = &MCharFilter::IntegerFilter, .maxLength = 5 }, "1-45|3" },
        { "a decimal comma", "4,5", { .filter = &MCharFilter::FloatFilter }, "14.5|3" },
        { "never half a character", u"a\U0001F3B8", { .maxLength = 4 }, "1a|3" },
        { "read-only", "a", { .readOnly = true }, "1[2]3" },
        { "no clipboard", "a", { .clipboardEnabled = false }, "1[2]3" },
    };
    // Filtering "-x4.56" leaves "-456", and beside the 1 and 3 there is room for three characters:
    // "-45". Cut first, only "-4" would arrive.
    for (const auto& c : cases) {
        OpenEdit("123", c.options).SetSelection(1, 2);
        GetClipboard().SetText(c.pasted);
        Press(MKey('V'), ctrl);
        EXPECT_EQ(Describe(), c.after) << c.why;
    }
}

TEST_F(EditInput, TheMenuCutsPastesAndClears)
{
    OpenEdit("Vocal air").SetSelection(5, 9);
    MEventSpy changes(edit->onNotify);
    Choose(2);
    EXPECT_EQ(Describe(), "Vocal|");
    EXPECT_EQ(GetClipboard().GetText(), " air");
    Choose(3);
    EXPECT_EQ(Describe(), "|");
    Choose(1);
    Type("y");
    EXPECT_EQ(Describe(), " airy|");
    // One each for cutting, clearing, pasting and the typed y.
    EXPECT_EQ(changes.Count(), 4);

    edit->SetEditOptions({ .readOnly = true });
    edit->SetSelection(1, 3);
    const MMenu& menu = OpenMenu();
    for (int index = 0; index < 4; ++index)
        EXPECT_EQ(menu.GetItem(index).enabled, index == 0) << index;
    Press(Down);
    Press(Enter);
    EXPECT_EQ(GetClipboard().GetText(), "ai");
}

TEST_F(EditInput, AFailureOfTheClipboardIsShownAndChangesNothing)
{
    OpenEdit("air").SelectAll();
    MString shown;
    GetWindows().services.showError = [&](MControl&, const MString& message) { shown = message; };
    Press(MKey('V'), ctrl);
    EXPECT_EQ(shown, "No data present in clipboard. ");
    EXPECT_EQ(Describe(), "[air]");

    // Destroys the edit while it is still handling the key, so the test must not touch it
    // afterwards.
    GetWindows().services.showError = [&](MControl&, const MString&) { window.reset(); };
    Press(MKey('V'), ctrl); // the host may close the editor while the message is open
}
