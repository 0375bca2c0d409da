#pragma once

#include "core/text/MString.h"

#include <optional>

// Paths are plain texts with '/' between the names; nothing here looks at the disk. A path that came with backslashes
// goes through MakeAbsolute first.
class MFilePath {
public:
    // Resolves a relative path against the current folder. The result has '/' throughout and none at the end.
    static MString MakeAbsolute(const MString& path);

    static MString GetFileName(const MString& path);
    // The extension: "gz" for "x.tar.gz".
    static MString GetExtension(const MString& path);
    // The name without folder and extension: "x.tar" for "C:/a/x.tar.gz".
    static MString GetFileTitle(const MString& path);
    static MString StripExtension(const MString& path);
    static MString SetExtension(const MString& path, const MString& extension);
};

// Appends a relative path: "a/b" and "../c" give "a/c".
MString JoinPath(const MString& base, const MString& relative);
// The folder that a path lies in.
MString ExtractFilePath(const MString& path);
// The path relative to the base folder, or the path itself when the two have nothing in common.
MString MakeRelativePath(const MString& path, const MString& base);
// The path relative to a folder that it lies in; nothing when it isn't in that folder.
std::optional<MString> GetPathBelow(const MString& path, const MString& folder);
// The root of a path: "C:" for "C:/a", "//server/share" for "//server/share/a", "/" for "/a".
MString GetVolumeRoot(const MString& path);
// Normalizes a path that the user has typed or pasted: without quotes, with '/', and without "." and "..". A relative
// path is resolved against `base`.
MString ResolveTypedPath(MString typed, const MString& base);
// Replaces the characters that file names may not contain by '_'.
MString MakeFileName(MString text);
