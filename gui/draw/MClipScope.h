#pragma once

#include "gui/draw/MDrawer.h"

// Narrows a drawer's clip rectangle for as long as it lives.
class MClipScope {
public:
    MClipScope(MDrawer& drawer, const MRect& area)
        : drawer(drawer)
        , before(drawer.GetClipRect())
    {
        drawer.SetClipRect(before.Intersected(area));
    }
    MClipScope(const MClipScope&) = delete;
    MClipScope& operator=(const MClipScope&) = delete;
    ~MClipScope() { drawer.SetClipRect(before); }

    bool IsEmpty() const { return drawer.GetClipRect().IsEmpty(); }

private:
    MDrawer& drawer;
    MRect before;
};
