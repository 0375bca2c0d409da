#pragma once

class MControl;

enum class MDialogDefault { OK, None }; // what Enter presses where nothing else has a use for it

// The row of "buttonok" and "buttoncancel" at the very bottom of a window, whatever layouts it has already.
void AddDialogButtons(MControl& window, MDialogDefault onEnter = MDialogDefault::OK);
