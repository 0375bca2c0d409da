#pragma once

#include "gui/draw/MFont.h"

#include <vector>

// The faces of the font files in a folder, by name.
class MSystemFonts {
public:
    // Scans the folder and its subfolders. Files that are no fonts, or have no name, are skipped.
    explicit MSystemFonts(const MString& folder);
    // The system's fonts folder, read at the first call: that can take seconds.
    static const MSystemFonts& GetInstalled();

    // Finds a face by name, without regard to case. Failing the exact style, AnyStyle gives the plainest face of that
    // name. Raises when there is none.
    const MFontDescriptor& Find(const MString& faceName, MFontStyle style, MFont::Match match) const;

private:
    std::vector<MFontDescriptor> faces; // the plainest first
};
