/*
 * Connects the control names used in XML descriptions with functions that add such a control to a
 * parent. The functions share one signature, so that a constant table can hold them, and return
 * the new control as an MControl. Controls that need no arguments beyond the parent use the Create
 * template; the others have functions of their own that pass arguments or adjust the layout.
 * InstallControlCreators hands the table to the windows' services.
 */
#include "editors/descriptions/InstallControlCreators.h"

#include "editors/shapes/MVector2DEditor.h"
#include "editors/shapes/color/MColorEditor.h"
#include "editors/shapes/color/MColorSelectButton.h"
#include "editors/shapes/generator/MSignalGeneratorEditor.h"
#include "gui/controls/MButton.h"
#include "gui/controls/MCheckBox.h"
#include "gui/controls/MRepeaterButton.h"
#include "gui/controls/MScrollBar.h"
#include "gui/controls/MSplitter.h"
#include "gui/controls/MStatic.h"
#include "gui/controls/MStaticMultiLine.h"
#include "gui/controls/MZoomer.h"
#include "gui/dialogs/files/MDirectoryTreeControl.h"
#include "gui/dialogs/files/MFileListBox.h"
#include "gui/dialogs/files/MFileSelector.h"
#include "gui/edits/MComboEdit.h"
#include "gui/edits/MMultiLineEdit.h"
#include "gui/graphs/MGraphEditor.h"
#include "gui/lists/MListBox.h"
#include "gui/lists/MMenuBar.h"
#include "gui/lists/MTabSet.h"
#include "gui/lists/MTreeControl.h"
#include "gui/values/MKnob.h"
#include "gui/values/MProgressBar.h"
#include "gui/values/MRotator.h"
#include "gui/values/MSwitcher.h"
#include "gui/values/MTracker.h"
#include "gui/window/MWindows.h"

namespace {

// This fits a control whose remaining constructor arguments have defaults. One that needs other
// values requires a function of its own.
template <typename Control>
MControl& Create(MControl& parent)
{
    return parent.Add<Control>();
}

template <typename Control>
MControl& CreateWithOneLine(MControl& parent)
{
    // The control starts with an empty text and differs from a default one in its alignment.
    MContentData content;
    content.textAlignment = MTextFlags::Caption;
    return parent.Add<Control>(MString(), std::move(content));
}

MControl& CreateStatic(MControl& parent)
{
    MControl& label = CreateWithOneLine<MStatic>(parent);
    // Just the X ratio changes here and Y keeps its default, whereas the progress bar does it the
    // other way round.
    label.layout.ratio.x = 0;
    return label;
}

MControl& CreateProgressBar(MControl& parent)
{
    MControl& bar = parent.Add<MProgressBar>();
    bar.layout.ratio.y = 0;
    return bar;
}

MControl& CreatePanel(MControl& parent)
{
    // Both this and CreateContainer make an MPanel, but this one asks for a visible frame.
    return parent.Add<MPanel>(MString(), MPanel::Frame::Shown);
}

MControl& CreateContainer(MControl& parent)
{
    MControl& container = parent.Add<MPanel>();
    // This flag sets a container apart from a plain MPanel, so the two names can't be exchanged in
    // descriptions.
    container.options.documentedChild = true;
    return container;
}

MControl& CreateEdit(MControl& parent)
{
    // The options that aren't named keep their defaults.
    return parent.Add<MEdit>(MString(), MString(), MEditOptions{ .keyboardButton = true });
}

// The strings are the names that descriptions refer to, so renaming one breaks the descriptions
// that use it. A new kind of control needs an entry here, its header above and a function with the
// signature of Create.
constexpr MXmlLoader::Creator creators[] = {
    { "control", Create<MControl> },
    { "panel", CreatePanel },
    { "container", CreateContainer },
    { "static", CreateStatic },
    { "multilinestatic", Create<MStaticMultiLine> },
    { "button", CreateWithOneLine<MButton> },
    { "repeaterbutton", CreateWithOneLine<MRepeaterButton> },
    { "checkbox", CreateWithOneLine<MCheckBox> },
    { "comboedit", Create<MComboEdit> },
    { "edit", CreateEdit },
    { "multilineedit", Create<MMultiLineEdit> },
    { "tabset", Create<MTabSet> },
    { "listbox", Create<MListBox> },
    { "treecontrol", Create<MTreeControl> },
    { "menubar", Create<MMenuBar> },
    { "progressbar", CreateProgressBar },
    { "scrollbar", Create<MScrollBar> },
    { "tracker", Create<MTracker> },
    { "rotator", Create<MRotator> },
    { "knob", Create<MKnob> },
    { "zoomer", Create<MZoomer> },
    { "splitter", Create<MSplitter> },
    { "switcher", Create<MSwitcher> },
    { "directorytree", Create<MDirectoryTreeControl> },
    { "coloreditor", Create<MColorEditor> },
    { "colorselectbutton", Create<MColorSelectButton> },
    { "filelistbox", Create<MFileListBox> },
    { "fileselector", Create<MFileSelector> },
    { "grapheditor", Create<MGraphEditor> },
    { "signalgeneratoreditor", Create<MSignalGeneratorEditor> },
    { "vector2deditor", Create<MVector2DEditor> },
};

} // namespace

void InstallControlCreators(MWindows& windows)
{
    // The table has static storage, so it stays valid for as long as the program runs, even if the
    // services merely refer to it.
    windows.services.controlCreators = creators;
}
