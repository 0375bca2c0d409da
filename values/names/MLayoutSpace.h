#pragma once

#include "values/MNameTable.h"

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

inline constexpr const char* layoutSpaceNames[] = { "deflayoutspace", "scrollerlayoutspace", "xspaceinmcontent",
    "yspaceinmcontent", "xborderinmcontent", "yborderinmcontent", "defaultlistboxitemheight", "listboxitemcheckboxsize",
    "defaulttreeitemheight", "treeitemcheckboxsize", "alphaenabled", "alphadisabled", "tabsetleftsize",
    "tabsetrightsize", "tabsetoverlapsize", "menubarleftsize", "menubarrightsize", "menubaroverlapsize",
    "checkboxiconsize", "maxstdiconsizex", "maxstdiconsizey", "maxstdbitmapsizex", "maxstdbitmapsizey", "hsplittersize",
    "vsplittersize", "windowbordersizex", "windowbordersizey" };
template <>
inline constexpr MNameTable nameTable<MLayoutSpace>{ .names = layoutSpaceNames };
