#pragma once

#include "core/text/MCharFilter.h"
#include "core/text/MString.h"

// The kind of text that an edit takes, and how it is shown.
struct MEditOptions {
    // These limit typing and pasting, but not texts that code sets.
    const MCharFilter* filter = &MCharFilter::AllFilter;
    int maxLength = INT32_MAX;
    bool readOnly = false;
    bool clipboardEnabled = true;

    bool multiLine = false;
    bool wrapLines = true; // otherwise long lines scroll
    int preferredRows = 1;
    bool centerText = false;
    char16_t maskChar = 0; // shown for each character of a secret, which is then neither copied nor stored
    MString hintText = {}; // shown while it is empty and hasn't the focus
    bool keyboardButton = false; // opens a keyboard on the screen
};
