#pragma once

#include "gui/draw/MFont.h"

#include <vector>

// The faces of the font files in a folder, by name.
class MSystemFonts {
public:
    // Looks into subfolders too. What is no font, or has no name, is passed over.
    explicit MSystemFonts(const MString& folder);
    // The system's fonts folder, read at the first call: that can take seconds.
    static const MSystemFonts& GetInstalled();

    // Without regard to case. Failing the exact style, AnyStyle gives the plainest face of the name. Raises without
    // one.
    const MFontDescriptor& Find(const MString& faceName, MFontStyle style, MFont::Match match) const;

private:
    std::vector<MFontDescriptor> faces; // the plainest first
};
