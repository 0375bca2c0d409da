/*
 * Lists the mouse pointers and hands out one static table of their names, matched by position.
 */
#pragma once

#include "values/MEnumNames.h"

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

template <>
inline const MEnumNames& GetEnumNames<MStdCursor>()
{
    // Two names are abbreviated: ArrowUpDown, number 11, is "arrowud", and ArrowLeftRight, number
    // 12, is "arrowlr".
    static constexpr const char* items[] = { "arrow", "wait", "cross", "ibeam", "link", "no", "pen", "eraser",
        "selection", "move", "size", "arrowud", "arrowlr", "hollow" };
    static constexpr MEnumNames names(items);
    return names;
}
