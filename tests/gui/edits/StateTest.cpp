/*
 * Checks what becomes of an edit's text, selection and notifications when code, a stored state or
 * an XML description changes it. A masked edit must keep its text out of the picture, the
 * clipboard and the state. Combo edits read their entries from a description too, and take over
 * the one chosen from their list.
 */
#include "gui/edits/MComboEdit.h"
#include "gui/lists/MMenu.h"
#include "io/xml/MXMLElement.h"
#include "tests/gui/edits/MEditTest.h"

using EditState = MEditTest;
using ComboEdit = MEditTest;

TEST_F(EditState, TextsFromCodeAreTakenExactlyAndLeaveNothingBeyondTheirEnd)
{
    OpenEdit("vocal air", { .multiLine = true }).SelectAll();
    MEventSpy changes(edit->onNotify);
    // The same text again leaves the selection alone; one that differs only in a capital, below,
    // replaces text and selection.
    edit->SetText("vocal air");
    EXPECT_EQ(Describe(), "[vocal air]");
    edit->SetMaxLength(7);
    EXPECT_EQ(Describe(), "[vocal a]");
    edit->SetText("Vocal a");
    EXPECT_EQ(Describe(), "Vocal a|");
    Settle();
    EXPECT_EQ(changes.Count(), 0);

    MXMLElement state("edit");
    edit->SaveState(state);
    edit->SetText("one\ntwo\nthree\nfour\nfive");
    edit->SelectAll();
    edit->LoadState(state);
    // LoadState notifies, unlike SetText and SetMaxLength.
    EXPECT_EQ(changes.Count(), 1);
    EXPECT_EQ(Describe(), "Vocal a|");
    EXPECT_EQ(edit->GetView().GetLines().Count(), 1);
}

TEST_F(EditState, ASecretIsNeitherShownNorCopiedNorStored)
{
    for (const bool multiLine : { false, true }) {
        const MBitmap stars = TakePicture(OpenEdit("***", { .multiLine = multiLine }));
        const MBitmap secret = TakePicture(OpenEdit("air", { .multiLine = multiLine, .maskChar = u'*' }));
        EXPECT_TRUE(std::ranges::equal(stars.GetPixels(), secret.GetPixels()));
    }
    // From here on edit is the masked one with several lines, opened last.
    GetClipboard().SetText("before");
    edit->SelectAll();
    edit->Copy();
    EXPECT_EQ(GetClipboard().GetText(), "before");
    MXMLElement state("edit");
    edit->SaveState(state);
    EXPECT_EQ(state.FindAttribute("text"), nullptr);
}

TEST_F(EditState, ReadsItsDescription)
{
    MXMLElement description("edit");
    for (const auto& [name, value] : { std::pair("maxlength", "6"), { "text", "1x3456" }, { "filter", "Float" },
             { "selectionstart", "1" }, { "selectionend", "3" }, { "cursorpos", "99" } })
        description.SetAttribute(name, value);
    OpenEdit("", { .keyboardButton = true }).LoadFromXml(description);
    // The x stays, though the filter wouldn't let it be typed, and a cursor position beyond the
    // end doesn't undo the selection.
    EXPECT_EQ(Describe(), "1[x3]456");
    // The filter refuses the a, the point replaces "x3", the 7 fills the limit of 6, and the 8
    // finds no room.
    Type("a.78");
    EXPECT_EQ(Describe(), "1.7|456");

    EXPECT_TRUE(edit->FindControl("Key")->IsVisible());
    description.SetAttribute("readonly", "1");
    edit->LoadFromXml(description);
    EXPECT_FALSE(edit->FindControl("Key")->IsVisible());
}

TEST_F(ComboEdit, TakesTheChosenTextAndNoOther)
{
    MXMLElement description("comboedit");
    // Names of entries match in upper or lower case, and "other" is skipped.
    MXMLElement& items = description.AddSubItem("items");
    items.AddSubItem("Item").SetAttribute("text", "<b>");
    items.AddSubItem("other");
    items.AddSubItem("item").SetAttribute("text", "Jazz");
    OpenEdit<MComboEdit>("jazz").LoadFromXml(description);
    const MEventSpy changes(edit->onNotify);

    Press(MKey::Down);
    Press(MKey::Down);
    Press(MKey::Escape);
    // Moving through the open list changes nothing until Enter.
    EXPECT_EQ(Describe(), "|jazz");
    Press(MKey::Up);
    Press(MKey::End);
    Press(MKey::Enter);
    EXPECT_EQ(Describe(), "|Jazz");
    EXPECT_EQ(changes.Count(), 1);

    Click(Find("Menu"));
    const auto& menu = dynamic_cast<MMenu&>(*GetSystem().GetForegroundControl());
    Click({ menu, menu.GetItemRectangle(0).Center() });
    Type("a");
    EXPECT_EQ(Describe(), "a|<b>");

    // An entry without a text is an error, while an element of another name is not.
    items.AddSubItem("item");
    EXPECT_THROW(edit->LoadFromXml(description), MException);
}

TEST_F(ComboEdit, AddsItsHelpToThatOfTheEdit)
{
    MXMLElement help("help");
    OpenEdit<MComboEdit>("").WriteHelp(help);
    EXPECT_EQ(help.GetAttribute("controlname"), "Combo-edit");
    EXPECT_EQ(help.GetSubItemCount(), 6);
}
