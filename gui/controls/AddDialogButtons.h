#pragma once

#include "gui/controls/MButton.h"

struct MDialogButton {
    const char* name;
    MButton::Kind kind; // gives the button its modal value, text and icon
    std::optional<MContentData> content = {}; // replaces the kind's text and icon
};

struct MDialogButtons {
    MLayout& layout; // further buttons can be added to it
    MButton& first;
    MButton* second; // null in a row of one
};

// Makes the row of buttons at the very bottom of a window, whatever layouts it has already. The default button is bold,
// and Enter presses it unless another control uses that key; an index outside the row means no default button.
MDialogButtons AddDialogButtons(MControl& window, const std::vector<MDialogButton>& buttons, int defaultButton = 0);

// Options of the standard rows below.

enum class MDialogDefault { OK, None };
enum class MDialogCancel { With, Without };

// Adds "buttonok" and "buttoncancel".
MDialogButtons AddDialogButtons(MControl& window, MDialogDefault onEnter = MDialogDefault::OK);
// Adds "okbutton" and "cancelbutton".
MDialogButtons AddOkCancelButtons(MControl& window, MDialogCancel cancel = MDialogCancel::With);
// Adds "closebutton", which closes the window as cancelled.
MDialogButtons AddCloseButton(MControl& window);
