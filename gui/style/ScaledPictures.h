#pragma once

#include "gui/raster/MBitmap.h"

class MResourceTable;
class MString;
class MStyle;

// Loads a picture at up to twice its size, from "NAME@2x" where there is one. Raises when the resources lack the name.
MBitmap LoadScaledPicture(const MResourceTable& resources, const MString& id, double zoomX, double zoomY);

// One of the library's own pictures ("eqpeak", "eqeqpoint1"), in proportion to the style's icons.
MBitmap LoadBuiltInPicture(const MString& id, const MStyle& style);
