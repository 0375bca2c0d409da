/*
 * Loads the images of all control types from the sections of a style's root element and finds them
 * again by type. Read comes first; ExtendControlSizes then measures the normal images and passes
 * their sizes to the base definition. FindBody relies on FindPanel for the types with captions, so
 * several types can share one set of images.
 */
#include "gui/style/images/MControlImages.h"

#include "core/MGuard.h"
#include "gui/style/definition/MBaseDefinition.h"

void MControlImages::Read(const MStyleSource& source)
{
    const MXMLElement& root = source.GetRoot();
    // Both the missing section and whatever its reader requires raise from here, and end the whole
    // Read unless a guard is around the call.
    const auto read = [&](auto& images, const char* section) { images.Read(root.GetRequiredSubItem(section), source); };
    read(window, "window");
    read(panel, "panel");
    read(control, "control");
    read(edit, "edit");
    read(menu, "menu");
    read(button, "button");
    // An optional section is replaced as a whole: without "defaultbutton", the "button" section is
    // read a second time.
    read(defaultButton, root.FindSubItem("defaultbutton") ? "defaultbutton" : "button");
    read(captionButton, "captionbutton");
    read(flatButton, root.FindSubItem("flatbutton") ? "flatbutton" : "captionbutton");
    read(checkBox, "checkbox");
    read(radioButton, root.FindSubItem("radiobutton") ? "radiobutton" : "checkbox");
    read(tracker, "tracker");
    read(progressBar, "progressbar");
    // A style can do without dials.
    MGuard("Load rotator", [&] { read(rotator, "rotator"); });
    // Each dial has its own guard, so that a failure in the rotator doesn't keep the knob from
    // being read.
    MGuard("Load knob", [&] { read(knob, "knob"); });
    read(horizontalScrollBar, "hscrollbar");
    read(verticalScrollBar, "vscrollbar");
    read(tabSet, "tabset");
    read(menuBar, "menubar");
    read(itemChecks, "controlcheckbox");
    read(listItems, "listcontrol");
    // The same section as for the menu panel above; this reads its selector and selected item.
    read(menuItems, "menu");
    read(tree, "treecontrol");
    verticalSplitter = MImageStates(root.GetRequiredSubItem("splitter"), "vimage", source);
    horizontalSplitter = MImageStates(root.GetRequiredSubItem("splitter"), "himage", source);
}

void MControlImages::ExtendControlSizes(MBaseDefinition& base) const
{
    using enum MControlType;
    // FindBody's result is dereferenced at once, so a type may be listed here only if it has a
    // body there.
    for (const MControlType type : { Panel, Control, Edit, Menu, Button, CaptionButton, Tracker, ProgressBar,
             HorizontalScrollBar, VerticalScrollBar, TabSet, MenuBar })
        base.ExtendControlSizes(type, FindBody(type)->GetNormal().GetNaturalSize());
    base.ExtendControlSizes(TabSet, tabSet.item.GetNormal().GetNaturalSize());
    base.ExtendControlSizes(MenuBar, menuBar.item.GetNormal().GetNaturalSize());

    // A knob holds two lines of text, so its height goes with the font's, whatever became of the picture.
    MSize plate = knob.plate.GetNormal().GetPictureSize();
    // With a picture 40 high, a vertical scale of 1.5 and a picture zoom of 2, this gives 40 *
    // 0.75 = 30.
    plate.height = int(plate.height * (base.scale.y / base.scale.GetPictureZoom()));
    // Set outright and not extended, so this replaces sizes that the definition gave the knob.
    base.types[Knob].defaultSize = base.types[Knob].minimalSize = plate;
}

const MPanelImages* MControlImages::FindPanel(MControlType type) const
{
    using enum MControlType;
    switch (type) {
    case Window:
        return &window;
    case Panel:
        return &panel;
    case Control:
    case ListBox:
    case TreeControl:
        return &control;
    case Edit:
    case Switcher:
        return &edit;
    case Menu:
        return &menu;
    default:
        return nullptr;
    }
}

const MImageStates* MControlImages::FindBody(MControlType type) const
{
    using enum MControlType;
    switch (type) {
    case Button:
        return &button.body;
    case CaptionButton:
        return &captionButton.body;
    case CheckBox:
        return &checkBox.body;
    case Tracker:
        return &tracker.body;
    case ProgressBar:
        return &progressBar.body;
    case Rotator:
        return &rotator.body;
    case Knob:
        return &knob.body;
    case HorizontalScrollBar:
    case VerticalScrollBar:
        return &GetScrollBar(type).body;
    case TabSet:
        return &tabSet.body;
    case MenuBar:
        return &menuBar.body;
    // Whatever has no case above is looked up as a panel, so a new panel type needs a case only in
    // FindPanel.
    default:
        const MPanelImages* images = FindPanel(type);
        return images ? &images->body : nullptr;
    }
}

const MScrollBarImages& MControlImages::GetScrollBar(MControlType type) const
{
    // Every type but the horizontal one gets the vertical images.
    return type == MControlType::HorizontalScrollBar ? horizontalScrollBar : verticalScrollBar;
}
