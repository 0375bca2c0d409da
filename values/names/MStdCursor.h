#pragma once

#include "values/MNameTable.h"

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

inline constexpr const char* stdCursorNames[] = { "arrow", "wait", "cross", "ibeam", "link", "no", "pen", "eraser",
    "selection", "move", "size", "arrowud", "arrowlr", "hollow" };
template <>
inline constexpr MNameTable nameTable<MStdCursor>{ .names = stdCursorNames };
