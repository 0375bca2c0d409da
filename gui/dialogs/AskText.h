#pragma once

#include "gui/edits/MEditTextDialog.h"

// Asks for a line of text, modally. Nothing when the user cancels.
//
//     if (const auto name = AskText(Translate("Enter new name"), oldName, this))
std::optional<MString> AskText(const MString& prompt, const MString& proposal, MControl* parent);
// Like the overload above, with all options: title, markup, a character filter or hidden characters.
std::optional<MString> AskText(const MEditTextDialog::Setup& setup);
