#pragma once

#include "core/text/MString.h"

#include <optional>

class MControl;

// Raises unless `name` is a single file name that Windows stores unchanged, so that it can't lead into another folder.
void CheckFileName(const MString& name);
// Replaces the characters that file names may not contain by '_'.
MString MakeFileName(MString text);

// Asks for a name, trimmed and checked. Nothing when the user cancels or leaves it empty, or the parent has gone.
std::optional<MString> AskFileName(const MString& prompt, const MString& proposal, MControl& parent);

// Normalizes a path that the user has typed or pasted: without quotes, with '/', and without "." and "..". A relative
// path is resolved against `base`.
MString ResolveTypedPath(MString typed, const MString& base);
// The path relative to a folder that it lies in; nothing when it isn't in that folder.
std::optional<MString> GetPathBelow(const MString& path, const MString& folder);
// "C:" of "C:/a", "//server/share" of "//server/share/a", "/" of "/a".
MString GetVolumeRoot(const MString& path);
