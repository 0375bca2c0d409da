/*
 * Fills the gallery with buttons, check boxes and bars, then works them with mouse and keys on a
 * desktop in memory. The second half finds controls of the first by name, so both have to change
 * together. Names are searched without spaces: "Switched on" is found as "Switchedon".
 */
#include "gui/controls/MButton.h"
#include "gui/controls/MCaptionButton.h"
#include "gui/controls/MCheckBoxWithInfo.h"
#include "gui/controls/MScrollBar.h"
#include "gui/controls/MZoomer.h"
#include "gui/window/memory/MMemoryDesktop.h"
#include "tools/gallery/Families.h"
#include "tools/gallery/MGalleryWindow.h"

namespace {

// The field of a group of buttons.
struct MChoice : MObject {
    int index = 0;
};

void AddStates(MGalleryWindow& gallery)
{
    gallery.AddStates<MButton>("Button", MString("Load"));
    for (MButton* button : gallery.AddStates<MButton>("Switched on", MString("AGC")))
        button->SetSwitchedVariable(true);
    for (MButton* button : gallery.AddStates<MButton>("Default button", MButton::Kind::OK)) {
        button->modalValue = MModalValue::None;
        button->SetDefaultControl();
    }
    for (MButton* button : gallery.AddStates<MButton>("Flat button", MString("Reset")))
        button->SetControlType(MControlType::NoBackground);
    for (MButton* button : gallery.AddStates<MButton>("Flat and on", MString("Solo"))) {
        button->SetControlType(MControlType::NoBackground);
        button->SetSwitchedVariable(true);
    }

    // All are made checked; the first and the fourth are then changed, so that the row shows three
    // different marks.
    const auto boxes = gallery.AddStates<MCheckBox>("Check box", MString("Linear"), true);
    boxes[0]->SetChecked(false);
    boxes[3]->SetState(MCheckBoxState::Grayed);
    // Each box is a group of its own, so all can stay checked; in a common group only one could.
    for (MCheckBox* box : gallery.AddStates<MCheckBox>("Radio button", MString("Left"), true))
        MCheckBox::MakeGroup({ box });
    // Positions 0 to 99 are 100 in all, so a page of 100 leaves a disabled bar nothing to scroll.
    for (MScrollBar* bar : gallery.AddStates<MScrollBar>("Scroll bar", MAxis::Horizontal))
        bar->SetRange({ .maximum = 99, .position = 20, .pageSize = bar->IsEnabled() ? 30 : 100 });
}

void AddChoices(MGalleryWindow& gallery)
{
    MLayout& row = gallery.AddRow("Choices");
    std::vector<MButton*> channels;
    for (const char* name : { "Left", "Both", "Right" }) {
        channels.push_back(&row.Add<MButton>(name, MString(name)));
        channels.back()->layout.ratio = { 40, 0 };
    }
    // The gallery owns the object with the index, so that it lives as long as the buttons that use
    // it.
    MButton::MakeGroup(channels, gallery.AddOwnedObject(std::make_unique<MChoice>()).index);

    std::vector<MCheckBox*> slopes
        = { &row.Add<MCheckBox>("Gentle", MString("Gentle"), true), &row.Add<MCheckBox>("Steep", MString("Steep")) };
    MCheckBox::MakeGroup(slopes);
    // Kept out of the group, so that choosing a slope doesn't change it.
    MCheckBox& threeStates = row.Add<MCheckBox>("ThreeStates", MString("All bands"));
    threeStates.threeState = true;
    for (MCheckBox* box : { slopes[0], slopes[1], &threeStates })
        box->layout.ratio.x = 0;
    row.Add<MCheckBoxWithInfo>("WithInfo", "Smart bypass", "Fades, so that switching never clicks.").layout.ratio.x
        = 150;
}

void AddButtons(MGalleryWindow& gallery)
{
    AddCaptionButton(gallery, "Presets", MContentData::FromTextAndImage("Presets", MStdIcon::Process));
    MCaptionButton& bypass = AddCaptionButton(gallery, "Bypass", MContentData::FromText("Bypass"));
    bypass.SetSwitchedVariable(false);
    bypass.separator = true;

    AddStates(gallery);
    AddChoices(gallery);
    gallery.AddRow("Zoomer").Add<MZoomer>("Zoomer", MAxis::Horizontal);
}

void PlayButtons(MMemoryDesktop& desktop)
{
    // Takes the last caption button, so mind the order in AddButtons.
    desktop.Click(*desktop.Find("Gallery").GetOwnedObjects<MCaptionButton>().back()->GetShownButton());
    desktop.DoubleClick(desktop.Find("Switchedon"));

    desktop.Click(desktop.Find("Both"));
    // Key presses name no control and depend on the click before them, so the order of these lines
    // matters.
    desktop.Press(MKey::Tab);
    desktop.Press(MKey::Enter);
    desktop.Click(desktop.Find("Steep"));
    desktop.Press(MKey::Right);
    desktop.Press(MKey::Enter);
    desktop.Press(MKey::Enter);

    MControl& zoomer = desktop.Find("Zoomer");
    // Zoomed in before the drag, as the bar has nowhere to go while everything is shown.
    for (int step = 0; step < 4; ++step)
        desktop.Click(*zoomer.FindControl("ZoomIn"));
    desktop.Drag(*zoomer.FindControl("ScrollBar"), { zoomer.ScaleX(100), 0 });
    desktop.Wheel(desktop.Find("Scrollbar"), 30);
}

} // namespace

const MGalleryFamily buttonFamily = { AddButtons, PlayButtons };
