#pragma once

#include "gui/edits/MEditTextDialog.h"

// Asks for a line of text, modally. Nothing when the user cancels.
//
//     if (const auto name = AskText(Translate("Enter new name"), oldName, this))
std::optional<MString> AskText(const MString& prompt, const MString& proposal, MControl* parent);
// With a title, markup, a filter or hidden characters.
std::optional<MString> AskText(const MEditTextDialog::Setup& setup);
