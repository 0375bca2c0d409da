#pragma once

#include "gui/lists/MStringListBoxWithTree.h"
#include "gui/window/MWindow.h"

// A dialog that asks for one of many entries. It ends with OK only while one is selected; a double click is enough.
class MStringListBoxWithTreeWindow : public MWindow {
public:
    MStringListBoxWithTreeWindow(MString name, const MWindowSetup& setup, MString rootText);

    MStringListBoxWithTree& entries;
};
