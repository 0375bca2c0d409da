#pragma once

#include "gui/window/MWindows.h"

// Shows the wait cursor over all windows for as long as it lives.
class MWaitCursor {
public:
    MWaitCursor() { MWindows::Get().SetForcedCursor(MStdCursor::Wait); }
    ~MWaitCursor() { MWindows::Get().ResetForcedCursor(); }
    MWaitCursor(const MWaitCursor&) = delete;
    MWaitCursor& operator=(const MWaitCursor&) = delete;
};
