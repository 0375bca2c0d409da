/*
 * Tests how an edit shows its text: breaking into lines, scrolling by cursor, mouse, wheel and
 * bars, and painting the selection and caret. MEditLines is checked on its own; the rest goes
 * through an open edit with room for 15 characters in a row. The last test throws random changes
 * and input at one edit and checks after each step that cursor and selection stay inside the text.
 */
#include "gui/controls/MScrollBar.h"
#include "tests/gui/edits/MEditTest.h"

#include <random>

using EditView = MEditTest;

TEST(EditLines, LoseNoCharacter)
{
    // A slash follows each line. A blank or line feed at which a line is broken is in no line's
    // length, so "ef" starts at 6, behind "ab cd". Even the narrowest line takes one character, or
    // breaking would never end.
    const struct {
        const char* why;
        const char* text;
        std::optional<int> width;
        const char* lines;
    } cases[] = {
        { "nothing is one line", "", 35, "/" },
        { "at blanks", "ab cd ef", 35, "ab cd/ef/" },
        { "in a word that is too long", "abcdefg h", 35, "abcde/fg h/" },
        { "the cursor can stand behind the last line feed", "a\n\n", 35, "a///" },
        { "and behind a blank that doesn't fit", "abcde ", 35, "abcde//" },
        { "one that fits stays", "abc ", 35, "abc /" },
        { "narrower than a character", "ab", 3, "a/b/" },
        { "without wrapping", "ab cd ef\n", {}, "ab cd ef//" },
    };
    const MFont font = LoadFixedFont();
    for (const auto& c : cases) {
        MEditLines lines;
        lines.Break(c.text, font, c.width);
        MString found;
        for (int i = 0; i < lines.Count(); ++i)
            found += MString(c.text).Mid(lines[i].start, lines[i].Length()) + "/";
        EXPECT_EQ(found, c.lines) << c.why;
    }
}

TEST_F(EditView, ASingleLineScrollsWithTheCursorAndLeavesNoRoomEmpty)
{
    OpenEdit("abcdefghijklmnopqrstuvwxyz");
    Press(MKey::End);
    // 26 characters less the 15 in view. Without the last one it is 25 - 15 = 10.
    EXPECT_EQ(edit->GetView().GetFirstCharacter(), 11);
    Press(MKey::Backspace);
    EXPECT_EQ(edit->GetView().GetFirstCharacter(), 10);
    Click(At(0));
    EXPECT_EQ(edit->GetCursorPos(), 10);

    MouseDown(At(1));
    // Two columns left of a view that starts at 10, so the selection reaches back to 8 and the
    // view follows.
    MoveTo(At(-2));
    MouseUp();
    EXPECT_EQ(Describe(), "abcdefgh[ijk]lmnopqrstuvwxy");
    EXPECT_EQ(edit->GetView().GetFirstCharacter(), 8);
}

TEST_F(EditView, LinesScrollWithWheelBarsAndCursor)
{
    OpenEdit("0\n1\n2\n3\n4 is a line that is not wrapped\n5", { .multiLine = true, .wrapLines = false });
    Wheel(At(0), -2);
    Click(At(0, 2));
    EXPECT_EQ(edit->GetCursorPos(), 8);
    Press(MKey::End);
    // Across, the scroll is in pixels, for the 16 characters that don't fit; down, it is in lines.
    EXPECT_EQ(edit->GetView().GetScroll(), (MPoint{ 7 * (31 - 15), 2 }));
    EXPECT_EQ(Find<MScrollBar>("HScrollBar").GetPosition(), 7 * (31 - 15));

    Find<MScrollBar>("VScrollBar").GoToMinimum();
    Wait(1000);
    EXPECT_EQ(edit->GetView().GetScroll().y, 0) << "the view may leave the cursor";
    EXPECT_TRUE(IsUpToDate(*window));

    edit->SetText("short");
    EXPECT_EQ(edit->GetView().GetScroll(), MPoint{});
    EXPECT_FALSE(Find("VScrollBar").IsEnabled());
}

TEST_F(EditView, ShowsTheSelectionAndABlinkingCaret)
{
    // The blanks keep letters out of the pixels that are looked at.
    OpenEdit("a      b");
    const auto colorAt = [&](MPoint point) { return TakePicture(MRect::At(point, { 1, 1 })).At(0, 0); };
    edit->SetSelection(2, 4);
    EXPECT_EQ(colorAt(At(1).point), MFlatStyle::controlColor);
    EXPECT_EQ(colorAt(At(3).point), MFlatStyle::activeColor);
    EXPECT_EQ(colorAt(At(4).point), MFlatStyle::controlColor);

    // At aims 3 pixels into a character; taking them off gives its left edge, where the caret
    // stands.
    const auto showsCaret = [&](int column) { return colorAt(At(column).point - MPoint{ 3, 0 }).red < 10; };
    Click(At(5));
    EXPECT_TRUE(showsCaret(5));
    Wait(200);
    EXPECT_FALSE(showsCaret(5));
    Press(MKey::Left);
    EXPECT_TRUE(showsCaret(4)) << "it is never dark while it moves";

    window->Close(MModalValue::OK);
    Open(*window);
    EXPECT_TRUE(showsCaret(4));
    Wait(200);
    EXPECT_FALSE(showsCaret(4));
}

// Whatever happens in whatever order: nothing is read outside the text, and keys bring the caret into view.
TEST_F(EditView, SurvivesAnybody)
{
    using enum MKey;
    const MKey keys[]
        = { Left, Right, Up, Down, Home, End, PageUp, PageDown, Backspace, Delete, Enter, Space, MKey('V') };
    // The seed is fixed, so the step that a failure names can be reached again with the same
    // build.
    std::minstd_rand generator(1);
    const auto draw = [&](int count) { return static_cast<int>(generator() % count); };
    GetClipboard().SetText(u"a wordlongerthanalineis \x01\U0001F3B8\n\n  b");
    OpenEdit("", { .multiLine = true, .wrapLines = false });
    edit->layout.styleSized = false;
    for (int step = 0; step < 1500; ++step) {
        switch (draw(12)) {
        case 0:
            edit->SetEditOptions({ .maxLength = draw(200) - 5,
                .multiLine = draw(3) > 0,
                .wrapLines = draw(2) > 0,
                .centerText = draw(4) == 0,
                .maskChar = draw(4) == 0 ? u'*' : u'\0' });
            break;
        case 1:
            edit->SetSize({ draw(200), draw(100) });
            break;
        case 2:
            edit->SetSelection(draw(80) - 10, draw(80) - 10);
            edit->SetFont(draw(2) ? MStdFont::Normal : MStdFont::Large1);
            break;
        case 3:
            // Sizes go down to 0, so the spot may lie outside the visible part, and then the press
            // wouldn't reach the edit.
            if (edit->GetVisibleRect().Contains(edit->FromWindow(At(0).point - window->GetScreenOrigin())))
                Drag(At(0), { draw(400) - 200, draw(200) - 100 });
            break;
        default:
            const MKey key = keys[draw(std::size(keys))];
            // Only V comes with Ctrl, to paste; about a third of the strokes have Shift.
            Press(key, { .control = key == MKey('V'), .shift = draw(3) == 0 });
            const MRect area = edit->GetView().GetArea();
            // A very small area may have no room for the whole caret, and without the focus the
            // edit doesn't get the key.
            if (key == End && area.width > 20 && area.height >= 19 && edit->IsFocusedControl()) {
                ASSERT_TRUE(area.Contains(edit->GetView().GetCaretRectangle())) << step;
            }
        }
        ASSERT_LE(std::max(edit->GetCursorPos(), edit->GetSelection().end), edit->GetText().Length()) << step;
    }
}
