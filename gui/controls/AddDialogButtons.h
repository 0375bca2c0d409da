#pragma once

#include "gui/controls/MButton.h"

struct MDialogButton {
    const char* name;
    MButton::Kind kind; // gives it its modal value, text and icon
    std::optional<MContentData> content = {}; // in place of that text and icon
};

struct MDialogButtons {
    MLayout& layout; // takes further buttons
    MButton& first;
    MButton* second; // null in a row of one
};

// Makes the row of buttons at the very bottom of a window, whatever layouts it has already. The default button is bold,
// and Enter presses it where nothing else has a use for that key; any index outside the row names none.
MDialogButtons AddDialogButtons(MControl& window, const std::vector<MDialogButton>& buttons, int defaultButton = 0);

// The usual rows.

enum class MDialogDefault { OK, None };
enum class MDialogCancel { With, Without };

// "buttonok" and "buttoncancel", with icons only.
MDialogButtons AddDialogButtons(MControl& window, MDialogDefault onEnter = MDialogDefault::OK);
// "okbutton" and "cancelbutton", with icons and words.
MDialogButtons AddOkCancelButtons(MControl& window, MDialogCancel cancel = MDialogCancel::With);
// "closebutton", which cancels.
MDialogButtons AddCloseButton(MControl& window);
