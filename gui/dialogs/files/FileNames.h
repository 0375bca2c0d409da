#pragma once

#include "core/text/MString.h"

#include <optional>

class MControl;

// Names for new files and folders.

// Raises unless `name` is a single file name that Windows stores unchanged, so that it can't lead into another folder.
void CheckFileName(const MString& name);

// Asks for a name, trimmed and checked. Nothing when the user cancels or leaves it empty, or the parent has gone.
std::optional<MString> AskFileName(const MString& prompt, const MString& proposal, MControl& parent);
