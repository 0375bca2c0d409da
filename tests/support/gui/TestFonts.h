#pragma once

#include "gui/draw/MFont.h"

// Debian's fonts-dejavu-core. Wine finds the folder too, on its drive for the whole machine.
inline const MString testFontFolder = "/usr/share/fonts/truetype/dejavu";

inline MFont LoadTestFont(const char* name, double size = 12)
{
    MFont font;
    font.LoadFromFile(testFontFolder + "/" + name + ".ttf");
    font.SetSize(size);
    return font;
}

// Every character is 7 wide, and a line 15 high.
inline MFont LoadFixedFont()
{
    return LoadTestFont("DejaVuSansMono");
}
