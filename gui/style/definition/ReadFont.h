#pragma once

#include "gui/draw/MFont.h"
#include "gui/style/StyleNames.h"

class MStyleSource;

// Reads a font from the definition's element "fonts": the first of the font's faces that is installed, else its
// resource.
MFont ReadFont(const MStyleSource& source, MStdFont id);
