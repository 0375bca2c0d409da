/*
 * Lists the kinds of control and hands out one static table of their names, matched by position.
 */
#pragma once

#include "values/MEnumNames.h"

// What a style paints a control as.
enum class MControlType {
    Empty,
    NoBackground,
    Window,
    Panel,
    Control,
    Static,
    Button,
    CaptionButton,
    CheckBox,
    Tracker,
    Rotator,
    Knob,
    HorizontalScrollBar,
    VerticalScrollBar,
    Edit,
    Switcher,
    ProgressBar,
    ListBox,
    TreeControl,
    TabSet,
    Menu,
    MenuBar
};

template <>
inline const MEnumNames& GetEnumNames<MControlType>()
{
    // Some names are shorter than their enumerators, so only the place links them:
    // HorizontalScrollBar is 12, and "hscrollbar" is the item at 12.
    static constexpr const char* items[] = { "empty", "nobackground", "window", "panel", "control", "static", "button",
        "captionbutton", "checkbox", "tracker", "rotator", "knob", "hscrollbar", "vscrollbar", "edit", "switcher",
        "progressbar", "listbox", "treecontrol", "tabset", "menu", "menubar" };
    static constexpr MEnumNames names(items);
    return names;
}
