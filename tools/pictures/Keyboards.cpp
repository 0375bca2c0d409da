/*
 * Opens three text dialogs and a small form on one simulated desktop and takes a single picture of
 * them together. OpenAt shows each window without blocking, so the next can open beside it. The
 * windows are locals of Draw and stay open until the picture is taken.
 */
#include "gui/controls/MCaptionPanel.h"
#include "gui/edits/MComboEdit.h"
#include "gui/edits/MEditTextDialog.h"
#include "gui/window/layouts/MLayoutSide.h"
#include "gui/window/memory/MMemoryDesktop.h"
#include "tools/pictures/LoadScaledStyle.h"
#include "tools/pictures/MPicture.h"

// The windows that edits open, and the dialogs that ask for a text.
namespace {

// The position is meant for 100 % and scaled by the window itself, so 20, 270 becomes 40, 540 at
// 200 %.
void OpenAt(MMemoryDesktop& desktop, MControl& window, MPoint designed)
{
    window.ShowModeless(nullptr);
    window.GetTopLevel().SetPosition({ window.ScaleX(designed.x), window.ScaleY(designed.y) });
    desktop.Settle();
}

MBitmap Draw(double scale)
{
    MMemoryDesktop desktop(LoadScaledStyle(scale));
    MCaptionPanel::Install(desktop.GetWindows());
    desktop.GetSystem().workAreas = { { 0, 0, 1920, 2400 } };

    MEditTextDialog name(
        { .info = MContentData::FromText("Please enter the name of the preset."), .text = "Vocal air" });
    OpenAt(desktop, name, { 20, 20 });
    MEditTextDialog notes({ .title = "Specify multiparameter information",
        .text = "Opens the top end.\nUse with care.",
        .multiLine = true });
    OpenAt(desktop, notes, { 20, 270 });
    MEditTextDialog number({ .info = MContentData::FromStml("Enter the <b>frequency</b>."),
        .text = "1250",
        .filter = &MCharFilter::FloatFilter });
    OpenAt(desktop, number, { 20, 695 });

    MWindow form({}, { .title = "Colour", .size = { 300, 1 } });
    MEdit& color = form.AddLayout<MLayoutTop>().Add<MEdit>(
        "Color", "F8D08A", MEditOptions{ .filter = &MCharFilter::IntegerHexaFilter, .keyboardButton = true });
    MComboEdit& combo = form.AddLayout<MLayoutTop>().Add<MComboEdit>("Combo", "Amber");
    OpenAt(desktop, form, { 200, 930 });
    // The Key button is there because keyboardButton is set above.
    desktop.Click(*color.FindControl("Key"));
    // Moved between the two clicks, so that the right click on the combo happens at another place
    // than the click on Key.
    form.GetTopLevel().SetPosition({ form.ScaleX(520), form.ScaleY(695) });
    desktop.RightClick(combo);
    return desktop.TakePicture();
}

const MPicture normal("keyboards-100", [] { return Draw(1); });
const MPicture large("keyboards-200", [] { return Draw(2); });

} // namespace
