#pragma once

#include "gui/window/MModalValue.h"

class MControl;

// Shows a dialog modally, without the wait cursor of a long operation. The parent is any control, or null. When the
// host has closed the parent's editor, a dialog would wait where nobody expects it: it isn't shown then, and counts as
// cancelled.
MModalValue RunDialog(MControl& dialog, MControl* parent);

// The control's window or, where that has been closed, the nearest of its owners that hasn't. Null when there is none.
MControl* FindOpenWindow(const MControl& control);
