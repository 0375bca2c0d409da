#pragma once

#include "core/text/MString.h"

#include <optional>

class MControl;

// Raises unless it is one name that Windows stores as it stands: nothing that would lead into another folder.
void CheckFileName(const MString& name);
// With '_' for the characters that no name may have.
MString MakeFileName(MString text);

// Asks for a name, trimmed and checked. Nothing when the user cancels or leaves it empty, or the parent has gone.
std::optional<MString> AskFileName(const MString& prompt, const MString& proposal, MControl& parent);

// A path as users type or paste it, in the system's own form: without quotes, with '/', and without "." and "..".
// One that isn't a full path is taken from the base.
MString ResolveTypedPath(MString typed, const MString& base);
// The names that lead from a folder down to a path, with '/' between them. Nothing when the path isn't in that folder.
std::optional<MString> GetPathBelow(const MString& path, const MString& folder);
// "C:" of "C:/a", "//server/share" of "//server/share/a", "/" of "/a".
MString GetVolumeRoot(const MString& path);
