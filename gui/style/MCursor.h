#pragma once

#include "gui/raster/MBitmap.h"

// A mouse pointer.
struct MCursor {
    MBitmap image;
    MPoint hotSpot;
    std::uint8_t minimalAlpha = 50; // pixels with a lower alpha aren't shown
};
