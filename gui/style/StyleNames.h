#pragma once

#include "values/descriptions/MEnumNames.h"

// The kinds of control that a style can paint.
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

// The size of a control's caption.
enum class MCaptionType { None, Small, Normal, Large };

// The mark in a check box.
enum class MCheckBoxState { Off, On, Grayed };

// The sizes that every style has, in pixels where nothing else is said.
enum class MLayoutSpace {
    Default,
    Scroller,
    ContentSpaceX,
    ContentSpaceY,
    ContentBorderX,
    ContentBorderY,
    ListBoxItemHeight,
    ListBoxItemCheckBoxSize,
    TreeItemHeight,
    TreeItemCheckBoxSize,
    AlphaEnabled,
    AlphaDisabled,
    TabSetLeftSize,
    TabSetRightSize,
    TabSetOverlapSize,
    MenuBarLeftSize,
    MenuBarRightSize,
    MenuBarOverlapSize,
    CheckBoxIconSize,
    MaximalIconSizeX,
    MaximalIconSizeY,
    MaximalBitmapSizeX,
    MaximalBitmapSizeY,
    HorizontalSplitterSize,
    VerticalSplitterSize,
    WindowBorderSizeX,
    WindowBorderSizeY
};

// The colours that every style has. The last four depend on the control that is painted, and can't be chosen.
enum class MStdColor { Text, Shape, Highlight, Light, Dark, Red, Green, Blue, Control, ControlItem, Info, Shortcut };

// The fonts that every style has.
enum class MStdFont { Normal, Bold, Italic, Small, Large1, Large2, Large3, Large4 };

// The mouse pointers that every style has.
enum class MStdCursor {
    Arrow,
    Wait,
    Cross,
    IBeam,
    Link,
    No,
    Pen,
    Eraser,
    Selection,
    Move,
    Size,
    ArrowUpDown,
    ArrowLeftRight,
    Hollow
};

// The small pictures that every style has. The last one is a name without a picture.
enum class MStdIcon {
    Left,
    Right,
    Up,
    Down,
    Add,
    Delete,
    MoveUp,
    MoveDown,
    Duplicate,
    Report,
    List,
    Eye,
    Plus,
    Minus,
    Mul,
    Div,
    Close,
    Maximize,
    Unmaximize,
    Minimize,
    Help,
    Collapse,
    Load,
    Save,
    SaveAs,
    DeleteFile,
    Directory,
    DirectoryUp,
    Cancel,
    OK,
    Default,
    Enable,
    Pencil,
    Selector,
    Eraser,
    Arrow,
    ClipboardCopy,
    ClipboardPaste,
    Process,
    Play,
    Pause,
    ZoomIn,
    ZoomOut,
    ZoomDefault,
    Bullet1,
    Bullet2,
    Bullet3,
    CheckBoxOff,
    CheckBoxOn,
    CheckBoxGrayed,
    WWW,
    Mail,
    Phone,
    ControlName
};

// The pictures of message windows, which every style has.
enum class MStdBitmap { Yes, No, Notice, Question, Exclamation };

template <>
const MEnumNames& GetEnumNames<MControlType>();
template <>
const MEnumNames& GetEnumNames<MCaptionType>();
template <>
const MEnumNames& GetEnumNames<MCheckBoxState>();
template <>
const MEnumNames& GetEnumNames<MLayoutSpace>();
template <>
const MEnumNames& GetEnumNames<MStdColor>();
template <>
const MEnumNames& GetEnumNames<MStdFont>();
template <>
const MEnumNames& GetEnumNames<MStdCursor>();
template <>
const MEnumNames& GetEnumNames<MStdIcon>();
template <>
const MEnumNames& GetEnumNames<MStdBitmap>();
