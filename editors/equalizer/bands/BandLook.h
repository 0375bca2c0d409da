#pragma once

#include "gui/raster/MBitmap.h"

class MStyle;

// A band has one hue wherever it is shown. Bands count from 0.
MColor GetBandColor(int band);
// Its numbered disc, in the style's size. Raises when the resources lack it.
MBitmap LoadBandImage(int band, const MStyle& style);
