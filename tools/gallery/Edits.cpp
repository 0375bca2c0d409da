#include "core/text/MStringList.h"
#include "gui/edits/MComboEdit.h"
#include "gui/edits/MMultiLineEdit.h"
#include "gui/window/memory/MMemoryDesktop.h"
#include "tools/gallery/Families.h"
#include "tools/gallery/MGalleryWindow.h"

namespace {

void AddEdits(MGalleryWindow& gallery)
{
    const auto fields
        = gallery.AddStates<MEdit>("Text field", MString("Vocal air"), MEditOptions{ .hintText = "Name" });
    fields[2]->SetSelection(6, 9);
    fields[2]->SetCursorPos(9);
    fields[3]->SetText({});

    MLayout& row = gallery.AddRow("Edits");
    row.Add<MEdit>("Count", "12", MEditOptions{ .filter = &MCharFilter::IntegerFilter, .keyboardButton = true });
    row.Add<MEdit>("Secret", "Open sesame", MEditOptions{ .maskChar = u'\u25CF' });
    row.Add<MEdit>("Centered", "Read only", MEditOptions{ .readOnly = true, .centerText = true });
    row.Add<MComboEdit>("Genre", "Jazz").SetItems({ "Blues", "Drum & bass", "Jazz", "Rock" });

    MLayout& texts = gallery.AddRow("Texts");
    texts.Add<MMultiLineEdit>("Notes",
        "Takes the boxiness out of a close microphone, and lifts the air above 10 kHz only while the singer is "
        "quiet.\nLower the threshold for whispers.\n\nMade for the second verse.",
        MEditOptions{ .preferredRows = 4, .keyboardButton = true });
    texts.Add<MMultiLineEdit>("Unwrapped",
        "Band 1\t80 Hz\tA line that is not wrapped, however long it gets, scrolls sideways under the cursor.\n"
        "Band 2\t400 Hz",
        MEditOptions{ .wrapLines = false });
}

void PlayEdits(MMemoryDesktop& desktop)
{
    MControl& field = desktop.Find("Textfield");
    desktop.DoubleClick({ field, { field.ScaleX(15), field.ScaleY(10) } });
    desktop.Press(MKey('C'), { .control = true });
    desktop.Press(MKey::End);
    desktop.Type(" for the backing ");
    desktop.Press(MKey('V'), { .control = true });

    desktop.Click(desktop.Find("Count"));
    desktop.Type("8 bars");

    desktop.Click(*desktop.Find("Genre").FindControl("Menu"));
    desktop.Press(MKey::Down);
    desktop.Press(MKey::Enter);

    desktop.Click(desktop.Find("Unwrapped"));
    desktop.Press(MKey::Up);
    desktop.Press(MKey::End);

    MControl& notes = desktop.Find("Notes");
    desktop.Drag({ notes, { notes.ScaleX(120), notes.ScaleY(25) } }, { notes.ScaleX(-60), notes.ScaleY(15) });
}

} // namespace

const MGalleryFamily editFamily = { AddEdits, PlayEdits };
