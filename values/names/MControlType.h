#pragma once

#include "values/MNameTable.h"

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

inline constexpr const char* controlTypeNames[] = { "empty", "nobackground", "window", "panel", "control", "static",
    "button", "captionbutton", "checkbox", "tracker", "rotator", "knob", "hscrollbar", "vscrollbar", "edit", "switcher",
    "progressbar", "listbox", "treecontrol", "tabset", "menu", "menubar" };
template <>
inline constexpr MNameTable nameTable<MControlType>{ .names = controlTypeNames };
