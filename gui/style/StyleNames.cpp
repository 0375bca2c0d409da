#include "gui/style/StyleNames.h"

template <>
const MEnumNames& GetEnumNames<MControlType>()
{
    static constexpr const char* items[] = { "empty", "nobackground", "window", "panel", "control", "static", "button",
        "captionbutton", "checkbox", "tracker", "rotator", "knob", "hscrollbar", "vscrollbar", "edit", "switcher",
        "progressbar", "listbox", "treecontrol", "tabset", "menu", "menubar" };
    static constexpr MEnumNames names{ items };
    return names;
}

template <>
const MEnumNames& GetEnumNames<MCaptionType>()
{
    static constexpr const char* items[] = { "none", "small", "normal", "large" };
    static constexpr MEnumNames names{ items };
    return names;
}

template <>
const MEnumNames& GetEnumNames<MCheckBoxState>()
{
    static constexpr const char* items[] = { "off", "on", "grayed" };
    static constexpr MEnumNames names{ items };
    return names;
}

template <>
const MEnumNames& GetEnumNames<MLayoutSpace>()
{
    static constexpr const char* items[] = { "deflayoutspace", "scrollerlayoutspace", "xspaceinmcontent",
        "yspaceinmcontent", "xborderinmcontent", "yborderinmcontent", "defaultlistboxitemheight",
        "listboxitemcheckboxsize", "defaulttreeitemheight", "treeitemcheckboxsize", "alphaenabled", "alphadisabled",
        "tabsetleftsize", "tabsetrightsize", "tabsetoverlapsize", "menubarleftsize", "menubarrightsize",
        "menubaroverlapsize", "checkboxiconsize", "maxstdiconsizex", "maxstdiconsizey", "maxstdbitmapsizex",
        "maxstdbitmapsizey", "hsplittersize", "vsplittersize", "windowbordersizex", "windowbordersizey" };
    static constexpr MEnumNames names{ items };
    return names;
}

template <>
const MEnumNames& GetEnumNames<MStdColor>()
{
    static constexpr const char* items[] = { "text", "shape", "highlight", "light", "dark", "red", "green", "blue",
        "control", "controlitem", "info", "shortcut" };
    static constexpr MEnumNames names{ .names = items, .unchoosable = 4 };
    return names;
}

template <>
const MEnumNames& GetEnumNames<MStdFont>()
{
    static constexpr const char* items[]
        = { "normal", "bold", "italic", "small", "large1", "large2", "large3", "large4" };
    static constexpr MEnumNames names{ items };
    return names;
}

template <>
const MEnumNames& GetEnumNames<MStdCursor>()
{
    static constexpr const char* items[] = { "arrow", "wait", "cross", "ibeam", "link", "no", "pen", "eraser",
        "selection", "move", "size", "arrowud", "arrowlr", "hollow" };
    static constexpr MEnumNames names{ items };
    return names;
}

template <>
const MEnumNames& GetEnumNames<MStdIcon>()
{
    static constexpr const char* items[] = { "left", "right", "up", "down", "add", "delete", "moveup", "movedown",
        "duplicate", "report", "list", "eye", "plus", "minus", "mul", "div", "close", "maximize", "unmaximize",
        "minimize", "help", "collapse", "load", "save", "saveas", "deletefile", "directory", "directoryup", "cancel",
        "ok", "default", "enable", "pencil", "selector", "eraser", "arrow", "clipboardcopy", "clipboardpaste",
        "process", "play", "pause", "zoomin", "zoomout", "zoomdefault", "bullet1", "bullet2", "bullet3", "checkboxoff",
        "checkboxon", "checkboxgrayed", "www", "mail", "phone", "controlname" };
    static constexpr MEnumNames names{ .names = items, .unchoosable = 1 };
    return names;
}

template <>
const MEnumNames& GetEnumNames<MStdBitmap>()
{
    static constexpr const char* items[] = { "yes", "no", "notice", "question", "exclamation" };
    static constexpr MEnumNames names{ items };
    return names;
}
