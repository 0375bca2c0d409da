#pragma once

#include "core/text/MString.h"
#include "gui/raster/MBitmap.h"
#include "gui/text/MImageSource.h"

constexpr int fileIconSize = 16; // in rows and menus, at 100 %

// The icon of a file or folder, no larger than `size`. For a folder it is the PNG file ".directoryicon" in it or in the
// nearest folder above that has one; otherwise the system's icon. Empty when there is neither. It may take a
// millisecond, so rows ask when they are first drawn.
MBitmap GetFileIcon(const MString& path, int size);

// The same for a row, where a folder always has a picture. A network drive has a plain one, and isn't touched.
MImageSource GetRowIcon(const MString& path, bool isFolder, int size);
