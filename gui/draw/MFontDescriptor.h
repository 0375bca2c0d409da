#pragma once

#include "core/text/MString.h"

struct MFontStyle {
    bool bold = false;
    bool italic = false;

    bool operator==(const MFontStyle&) const = default;
};

// One face of one font file.
struct MFontDescriptor {
    MString path; // empty for a face in memory
    MString faceName; // the family, followed by the style unless that is just regular, bold or italic
    MFontStyle style;
};
