#pragma once

#include "gui/window/MModalValue.h"

class MControl;

// Shows a dialog modally, without the wait cursor of a long operation, and whatever the user has chosen for popups: a
// click elsewhere doesn't close it.
//
// Its owner is the parent's window or, where that has been closed, the nearest one above that hasn't. When there is
// none the host has closed the editor, and a dialog would wait where nobody expects it: it then counts as cancelled.
MModalValue RunDialog(MControl& dialog, MControl* parent);
