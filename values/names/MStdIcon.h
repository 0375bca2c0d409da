/*
 * Numbers the standard icons and hands out one static table of their names. An icon's number is
 * the place of its name, and the end of the list is reserved for what can't be chosen, so new
 * icons belong before ControlName in both lists.
 */
#pragma once

#include "values/MEnumNames.h"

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

template <>
inline const MEnumNames& GetEnumNames<MStdIcon>()
{
    // An entry left out here would shift all names after it by one. Delete, number 5, and
    // DeleteFile, number 25, are different icons with similar names.
    static constexpr const char* items[] = { "left", "right", "up", "down", "add", "delete", "moveup", "movedown",
        "duplicate", "report", "list", "eye", "plus", "minus", "mul", "div", "close", "maximize", "unmaximize",
        "minimize", "help", "collapse", "load", "save", "saveas", "deletefile", "directory", "directoryup", "cancel",
        "ok", "default", "enable", "pencil", "selector", "eraser", "arrow", "clipboardcopy", "clipboardpaste",
        "process", "play", "pause", "zoomin", "zoomout", "zoomdefault", "bullet1", "bullet2", "bullet3", "checkboxoff",
        "checkboxon", "checkboxgrayed", "www", "mail", "phone", "controlname" };
    // Counts from the end of the items, so it covers "controlname" as long as that stays last.
    static constexpr MEnumNames names{ .names = items, .unchoosable = 1 };
    return names;
}
