/*
 * Runs the colour editor, the button that opens it as a dialog and the editor for a map of colours
 * against a record that stands for the host's. Edits reach the record at once, even while a dialog
 * is open, so the tests read the record as well as the controls. A dialog's steps are handed to
 * InModalLoop before the click that opens it, because that click returns only when the dialog has
 * closed.
 */
#include "editors/shapes/color/MColorEditor.h"
#include "editors/shapes/color/MColorMapEditor.h"
#include "editors/shapes/color/MColorSelectButton.h"
#include "gui/edits/MEdit.h"
#include "gui/values/MTracker.h"
#include "tests/editors/shapes/MShapesTest.h"

namespace {

// Starts each test with opaque red in an open window. The base class comes first, so `window` and
// `live` exist when the editor member is made from them.
class ColorEditor : public MShapesTest<MColor> {
protected:
    ColorEditor()
    {
        editor.SetCaption("Color");
        Load(MColor::FromRGB(0xFF0000));
        Open(window);
    }

    // Reads the text of the tracker's value, which can hold more than the record does, such as the
    // hue of a grey.
    MString Shown(const char* component) { return Find<MTracker>(component).GetValue()->GetText(); }

    MColorEditor& editor = window.AddClient<MColorEditor>("editor", live);
};

TEST_F(ColorEditor, EveryStepOfTheHueCounts)
{
    Find("Hue").SetFocus();
    for (int i = 0; i < 100; ++i)
        Press(MKey::Right);
    // The string has the alpha last: red 00, green FF, blue 58, which is the 88 expected below,
    // and alpha FF.
    EXPECT_EQ(record.ToHexString(), "00FF58FF");
    EXPECT_EQ(Find<MEdit>("hex").GetText(), "00FF58FF");
    EXPECT_EQ(Shown("Blue"), "88");
    EXPECT_TRUE(IsUpToDate(window));
}

TEST_F(ColorEditor, TypedTextStaysAsItIsTyped)
{
    Find("hex").SetFocus();
    Find<MEdit>("hex").SelectAll();
    Type("ff8000");
    EXPECT_EQ(record, MColor::FromRGB(0xFF8000));
    // The editor must not rewrite the text in its own form, eight capital digits, while someone is
    // typing.
    EXPECT_EQ(Find<MEdit>("hex").GetText(), "ff8000");
}

TEST_F(ColorEditor, BlackAndGreyKeepWhatTheyDoNotSay)
{
    // Blue sets the hue to 170 and the saturation to 255. Black tells neither, so both stay; grey
    // tells its saturation, 0, but no hue, so only the 170 stays.
    Load(MColor::FromRGB(0x0000FF));
    Load(MColor::FromRGB(0));
    EXPECT_EQ(Shown("Hue") + " " + Shown("Saturation") + " " + Shown("Value"), "170 255 0");
    Load(MColor::FromRGB(0x808080));
    EXPECT_EQ(Shown("Hue") + " " + Shown("Saturation") + " " + Shown("Value"), "170 0 128");
}

TEST_F(ColorEditor, TheFieldPicksAllButTheAlpha)
{
    Load(MColor::FromARGB(0x40FF0000));
    MControl& field = Find("field");
    // This click sets the hue to the one of cyan. The drag then ends far beyond the upper right
    // corner, which must count as full saturation and value. The alpha of 40 comes from the load
    // and must survive both.
    Click({ field, { 280, 255 - 128 } });
    Drag({ field, { 100, 100 } }, { 400, -400 });
    EXPECT_EQ(record.ToHexString(), "00FFFF40");
}

TEST_F(ColorEditor, CopiesAndPastes)
{
    ClickCaptionButton(editor, "paste");
    EXPECT_EQ(record, MColor::FromRGB(0xFF0000)) << "an empty clipboard changes nothing, and shows no message";
    Load(MColor::FromARGB(0x40FF8000));
    ClickCaptionButton(editor, "copy");
    // Empties the record, so that the colour can only come back from the clipboard.
    Load({});
    ClickCaptionButton(editor, "paste");
    EXPECT_EQ(record.ToHexString(), "FF800040");
}

using ColorSelectButton = MShapesTest<MColor>;

TEST_F(ColorSelectButton, ShowsChangesAtOnceAndCancelTakesOnlyThoseBack)
{
    struct Case {
        const char* button;
        bool isLoadedMeanwhile;
        const char* result;
    };
    MControl& button = window.AddClient<MColorSelectButton>("color", live);
    Open(window);
    // Red goes to FF in each case. OK keeps that, Cancel returns to 102030, and after a load
    // Cancel returns to the loaded 445566 instead.
    for (const Case& c : { Case{ "okbutton", false, "FF2030FF" }, Case{ "cancelbutton", false, "102030FF" },
             Case{ "cancelbutton", true, "445566FF" } }) {
        Load(MColor::FromRGB(0x102030));
        InModalLoop([&] {
            if (c.isLoadedMeanwhile)
                Load(MColor::FromRGB(0x445566));
            Find("Red").SetFocus();
            Press(MKey::End);
            // The record has the change before any button closes the dialog.
            EXPECT_EQ(record.red, 255);
            Click(Find(c.button));
        });
        Click(button);
        EXPECT_EQ(record.ToHexString(), c.result);
        EXPECT_TRUE(IsUpToDate(window));
    }
}

TEST_F(ColorSelectButton, EnterAcceptsTheColourAsItIs)
{
    MControl& button = window.AddClient<MColorSelectButton>("color", live);
    Open(window);
    InModalLoop([&] { Press(MKey::Enter); });
    Click(button);
    EXPECT_EQ(record, MColor());

    MColor chosen;
    InModalLoop([&] {
        const std::vector<MControl*>& controls = Find("colorEditor").GetSubcontrols();
        const auto isSwatch = [](const MControl* control) { return dynamic_cast<const MColorButton*>(control); };
        // The first star gives the control pointer from the iterator, the second the control.
        Click(**std::ranges::find_if(controls, isSwatch));
        chosen = record;
        Press(MKey::Enter);
    });
    Click(button);
    EXPECT_EQ(record, chosen);

    InModalLoop([&] {
        const MFocus& focus = Find("colorEditor").GetTopLevel().focus;
        // The limit of 50 ends the search if no swatch can get the focus.
        for (int tabs = 0; tabs < 50 && !dynamic_cast<MColorButton*>(focus.GetControl()); ++tabs)
            Press(MKey::Tab);
        // Goes on from the first swatch reached, since that may be the one already chosen, and
        // picking it again would change nothing.
        Press(MKey::Tab);
        Press(MKey::Enter);
        EXPECT_NE(record, chosen) << "the palette can't be reached with keys";
        Press(MKey::Escape);
    });
    Click(button);
}

TEST_F(ColorSelectButton, MayGoWhileItsDialogIsOpen)
{
    MControl& button = window.AddClient<MColorSelectButton>("color", live);
    Open(window);
    InModalLoop([&] {
        // Deletes the colour button while its own click is still waiting for the dialog, so
        // `button` must not be used after this.
        window.DeleteChildren();
        Click(Find("Red"));
        Click(Find("cancelbutton"));
    });
    Click(button);
    EXPECT_EQ(record, MColor());
}

TEST(ColorMap, SpansFourFifths)
{
    // The alpha is made opaque so that only the colours are compared.
    const auto at = [](int column) { return MapToColor(defaultColorMap, column / 100.0).WithAlpha(255); };
    EXPECT_EQ(at(10), (MColor{ .blue = 127, .green = 25, .red = 51, .alpha = 255 }));
    EXPECT_EQ(at(50), (MColor{ .blue = 25, .green = 127, .red = 50, .alpha = 255 }));
    EXPECT_EQ(at(80), MColor::FromRGB(0x7F0000));
    // The last colour is reached at 0.8 and holds from there on.
    EXPECT_EQ(at(99), MColor::FromRGB(0x7F0000));
}

using ColorMapEditor = MShapesTest<MValueToColor>;

TEST_F(ColorMapEditor, EachButtonChangesItsOwnColour)
{
    window.AddClient<MColorMapEditor>("Colors", live);
    Open(window);
    InModalLoop([&] {
        Find("Alpha").SetFocus();
        Press(MKey::End);
        Click(Find("okbutton"));
    });
    Click(Find("3"));
    // The names count from zero, so "3" is the fourth colour: it becomes opaque black and the
    // other four stay.
    EXPECT_EQ(record, (MValueToColor{ { {}, {}, {}, MColor::FromRGB(0), {} } }));
    EXPECT_TRUE(IsUpToDate(window));
}

} // namespace
