/*
 * Numbers the layout values of a style and hands out one static table with their names. The number
 * of an enumerator is the place of its name, so both lists have to grow and be reordered together.
 */
#pragma once

#include "values/MEnumNames.h"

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

template <>
inline const MEnumNames& GetEnumNames<MLayoutSpace>()
{
    // Several names are worded differently from their enumerators, so a slip in the order is easy
    // to miss. ContentSpaceX is 2 and belongs to "xspaceinmcontent", MaximalIconSizeX is 19 and
    // belongs to "maxstdiconsizex".
    static constexpr const char* items[] = { "deflayoutspace", "scrollerlayoutspace", "xspaceinmcontent",
        "yspaceinmcontent", "xborderinmcontent", "yborderinmcontent", "defaultlistboxitemheight",
        "listboxitemcheckboxsize", "defaulttreeitemheight", "treeitemcheckboxsize", "alphaenabled", "alphadisabled",
        "tabsetleftsize", "tabsetrightsize", "tabsetoverlapsize", "menubarleftsize", "menubarrightsize",
        "menubaroverlapsize", "checkboxiconsize", "maxstdiconsizex", "maxstdiconsizey", "maxstdbitmapsizex",
        "maxstdbitmapsizey", "hsplittersize", "vsplittersize", "windowbordersizex", "windowbordersizey" };
    static constexpr MEnumNames names(items);
    return names;
}
